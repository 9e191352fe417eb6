#include "match/end/match_earnings.h"

#include <algorithm>

#include "backend/rpc/orvex_player_api.h"
#include "backend/rpc/rpc_error.h"
#include "backend/services/inventory/orvex_inventory_item.h"
#include "backend/services/player/orvex_player_service.h"
#include "core/log/analytics_events.h"
#include "core/log/tagged_logger.h"
#include "core/routine_await_bridge.h"
#include "engine/objects/loop.h"
#include "inventory/currency_type.h"
#include "inventory/inventory_manager.h"
#include "match/end/reward_state.h"
#include "match/game_controller.h"
#include "matchdata/game_rpc_helper.h"
#include "matchdata/room_properties_extensions.h"
#include "net/delay.h"
#include "profile/profile_manager.h"
#include "room/room_client.h"

namespace game {

// Seconds in which others bring a lost connection back, if at all.
static constexpr float reconnectTimeout = 45;
// Seconds in all from which on players are given something else for playing.
static constexpr int proTimeInGame = 36000;

Ref<MatchEarnings> MatchEarnings::Of(GameController& controller) {
    Ref<MatchEarnings> earnings = controller.GetObject().Find<MatchEarnings>();
    if (earnings) return earnings;
    earnings = controller.GetObject().Add<MatchEarnings>();
    earnings->controller = &controller;
    earnings->comparer = controller.GetPlayerComparer();
    earnings->levelId = ProfileManager::Instance()->GetLevelId();
    return earnings;
}

void MatchEarnings::SetRules(float newMinPlayTime, int newGoodGamePlaces) {
    minPlayTime = newMinPlayTime;
    goodGamePlaces = newGoodGamePlaces;
}

void MatchEarnings::AddExperience() {
    if (std::exchange(isExperienceAdded, true)) return;
    ProfileManager::Instance()->AddLevelXp(controller->GetEarnedXp());
    controller->OnGameFinished();
}

bool MatchEarnings::IsLevelUp() const {
    return levelId != ProfileManager::Instance()->GetLevelId();
}

int MatchEarnings::GetGoodGamePlace() const {
    const Room& room = *RoomClient::Current().CurrentRoom();
    const auto ranking = comparer->Order(RoomPropertiesExtensions::GetFinalPlayers(room));
    for (int i = 0; i < std::min(int(ranking.size()), goodGamePlaces); ++i) {
        if (ranking[i].IsLocal()) return i + 1;
    }
    return -1;
}

bool MatchEarnings::IsDropInGame() const {
    return controller->GetPlayInGameTime() >= minPlayTime;
}

void MatchEarnings::ClaimRewards() {
    if (isClaimed) return;
    const bool isLevelUp = IsLevelUp();
    const int place = GetGoodGamePlace();
    const bool isDropInGame = IsDropInGame();
    isClaimed = true;
    ClaimAsync(isLevelUp, place, isDropInGame);
}

MatchEarnings::Grant MatchEarnings::GrantLevelUpReward() {
    return InventoryManager::Instance()->DropOnLevelUp();
}

MatchEarnings::Grant MatchEarnings::GrantGoodGameReward(int place) {
    return InventoryManager::Instance()->DropOnGoodGame(place);
}

MatchEarnings::Grant MatchEarnings::GrantDropInGameReward() {
    const bool isPro = OrvexPlayerService::Instance()->Player.Get()->TimeInGame > proTimeInGame;
    return isPro ? InventoryManager::Instance()->DropInGamePro() : InventoryManager::Instance()->DropInGame();
}

RewardMessage MatchEarnings::GetReward(const OrvexInventoryResult& result) {
    const auto amount = [&](CurrencyType currency) {
        const int32_t id = int32_t(currency);
        return result.Currencies.HasCurrency(id) ? int32_t(result.Currencies.GetAmount(id)) : 0;
    };
    RewardMessage reward{.Coins = amount(CurrencyType::Coins), .Gold = amount(CurrencyType::Gold)};
    if (result.HasItems() && result.InventoryItems.front()->Definition)
        reward.ItemDefinitionId = result.InventoryItems.front()->Definition->Id;
    return reward;
}

void MatchEarnings::SendReward(const OrvexInventoryResult& result, RewardType type) {
    RewardMessage reward = GetReward(result);
    reward.Type = type;
    const bool isAnything = reward.ItemDefinitionId != 0 || reward.Gold > 0 || reward.Coins >= 1;
    // The player may have left.
    if (isAnything && GameRpcHelper::IsInitialized()) GameRpcHelper::Instance()->OnReward(reward);
}

// False when the same was granted only a moment ago, and without a back end.
static Task<bool> Claim(std::function<InventoryManager::Exchange()> grant, RewardType type,
                        void (*report)(const AnalyticsEvents::Drop&)) {
    if (!OrvexPlayerApi::IsInitialized()) co_return false;
    // A request that was lost on its way can't be repeated, for the back end may have carried it out. So none
    // is sent without a connection, as long as there is hope for one.
    const float end = Time::UnscaledNow() + reconnectTimeout;
    while (OrvexPlayerApi::IsInitialized() && !OrvexPlayerApi::Instance().IsConnectedAndReady() &&
           Time::UnscaledNow() < end)
        co_await Delay(1);
    try {
        const auto result = co_await grant();
        report(result);
        MatchEarnings::SendReward(*result, type);
        co_return true;
    } catch (const RecipeExecutionIntervalRpcException& tooSoon) {
        LoggerOf<RewardState>().Info(DescribeFailure(tooSoon));
        co_return false;
    }
}

// Goes on when the player leaves the match.
Task<> MatchEarnings::ClaimAsync(bool isLevelUp, int goodGamePlace, bool isDropInGame) {
    const TaggedLogger& log = LoggerOf<RewardState>();
    log.Info(FormatText("IsLevelUp ={0}", isLevelUp));
    if (isLevelUp &&
        co_await Claim(&GrantLevelUpReward, RewardType::LevelUp, &AnalyticsEvents::ReportLevelUpDrop))
        co_return;
    log.Info(FormatText("GoodGamePlace ={0}", goodGamePlace));
    if (goodGamePlace >= 1)
        co_await Claim([=] { return GrantGoodGameReward(goodGamePlace); }, RewardType::GoodGame,
                       &AnalyticsEvents::ReportGoodGameDrop);
    log.Info(FormatText("IsDropInGame ={0}", isDropInGame));
    if (isDropInGame)
        co_await Claim(&GrantDropInGameReward, RewardType::DropInGame, &AnalyticsEvents::ReportInGameDrop);
}

}  // namespace game
