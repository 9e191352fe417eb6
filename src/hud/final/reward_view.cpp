#include "hud/final/reward_view.h"

#include "backend/rpc/orvex_player_api.h"
#include "core/coroutine_runner.h"
#include "core/log/tagged_logger.h"
#include "inventory/inventory_manager.h"
#include "matchdata/game_audio_manager.h"

namespace game {

REGISTER_CLASS(RewardView);

ViewPool<RewardItemView>& RewardView::Rows() {
    // The view may be filled before it was ever seen.
    if (!rows) rows = std::make_unique<ViewPool<RewardItemView>>(_itemPrefab, _poolSize);
    return *rows;
}

void RewardView::Show() {
    Rows().HideAll();
    View::Show();
    StartDisplay();
}

void RewardView::AddReward(const RewardMessage& rewardMessage, const RoomPlayer& player) {
    if (!player) throw ArgumentNullException("player");
    queue.emplace_back(rewardMessage, player);
    StartDisplay();
}

void RewardView::StartDisplay() {
    if (isDisplaying || queue.empty() || !GetObject().IsActive()) return;
    isDisplaying = true;
    // Not here: it goes on when the player looks at another tab.
    CoroutineRunner::Instance()->StartRoutine(DisplayRoutine());
}

Routine RewardView::DisplayRoutine() {
    while (!queue.empty()) {
        const auto [reward, player] = queue.front();
        queue.pop_front();
        if (!Rows().HasFree()) continue;
        const Ref<RewardItemView> row = Rows().Get();
        if (reward.IsBonus) row->GetObject().SetAsFirstSibling();
        try {
            Fill(*row, reward, player);
            GameAudioManager::Instance()->PlayRewardTick();
        } catch (const std::exception& failure) {
            // Such as an item that this client doesn't know.
            LoggerOf<RewardView>().Error(failure);
            row->Hide();
        }
        co_yield Wait::Seconds(_animationInvervalSec);
    }
    isDisplaying = false;
}

void RewardView::Fill(RewardItemView& row, const RewardMessage& reward, const RoomPlayer& player) {
    row.SetPlayer(player);
    row.SetRewardType(reward.Type);
    if (reward.Coins >= 1) {
        row.SetCoins(reward.Coins);
    } else if (reward.Gold >= 1) {
        row.SetGold(reward.Gold);
    } else {
        InventoryManager& inventory = *InventoryManager::Instance();
        const int32_t id = reward.ItemDefinitionId;
        // Names come from the back end; those who play by themselves have none.
        const std::string name = OrvexPlayerApi::IsInitialized() ? inventory.GetDisplayName(id) : "";
        row.SetInventory(inventory.GetPreviewImage(id), name, inventory.GetItemColor(id));
    }
}

void RewardView::VisitFields(FieldVisitor& visit) {
    View::VisitFields(visit);
    visit(FIELD(_itemPrefab));
    visit(FIELD(_poolSize));
    visit(FIELD(_animationInvervalSec));
}

}  // namespace game
