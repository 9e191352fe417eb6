#include "match/end/video_bonus.h"

#include "backend/services/matchmaking/orvex_matchmaking_service.h"
#include "backend/services/settings/orvex_settings_service.h"
#include "core/log/analytics_events.h"
#include "core/routine_await_bridge.h"
#include "engine/maths/random.h"
#include "engine/widgets/control.h"
#include "hud/final/reward_view.h"
#include "inventory/inventory_manager.h"
#include "match/end/match_earnings.h"
#include "net/delay.h"
#include "room/room_client.h"

namespace game {

void VideoBonus::Init(const Ref<Button>& newButton, const Ref<RewardView>& newRewardView) {
    button = newButton;
    rewardView = newRewardView;
    button->Clicked.Add(this, &VideoBonus::OnGetBonusClicked);
    Refresh();
}

void VideoBonus::Offer(bool hasNextSession) {
    if (!VideoAdsManager::IsInitialized()) return;
    const Ref<VideoAdsManager>& ads = VideoAdsManager::Instance();
    if (!ads->IsAdAvailable()) ads->RequestAd();
    ads->SetListener(this);
    const Ref<OrvexSettingsService> settings = OrvexSettingsService::Instance();
    const int chance = settings ? settings->GetIntSetting("videoads_bonus_prob", 100) : 100;
    const Ref<OrvexMatchmakingService> lobbies = OrvexMatchmakingService::Instance();
    isOffered = Random::Range(0, 100) <= chance && (hasNextSession || !lobbies || !lobbies->IsInLobby());
    Refresh();
}

void VideoBonus::Withdraw() {
    isOffered = false;
    Refresh();
}

void VideoBonus::Refresh() {
    button->GetObject().SetActive(isOffered && !isWatchingAd && VideoAdsManager::Instance()->IsAdAvailable());
}

void VideoBonus::OnGetBonusClicked() {
    VideoAdsManager::Instance()->Show();
    button->GetObject().SetActive(false);
}

Task<> VideoBonus::GrantBonus() {
    try {
        const auto result = co_await InventoryManager::Instance()->DropOnBonus();
        AnalyticsEvents::ReportBonusDrop(result);
        RewardMessage reward = MatchEarnings::GetReward(*result);
        if (IsMissing()) co_return;
        reward.IsBonus = true;
        rewardView->AddReward(reward, RoomClient::Current().LocalPlayer());
        VideoAdsManager::Instance()->SetListener(nullptr);
    } catch (...) {
        isWatchingAd = false;
        throw;
    }
    // Time to see it before the next match is looked for.
    co_await Delay(rewardView->AnimationInvervalSec() + 2);
    isWatchingAd = false;
}

void VideoBonus::OnRemoved() {
    if (VideoAdsManager::IsInitialized()) VideoAdsManager::Instance()->SetListener(nullptr);
}

}  // namespace game
