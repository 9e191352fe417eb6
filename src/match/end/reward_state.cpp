#include "match/end/reward_state.h"

#include "hud/final/reward_view.h"
#include "match/end/final_hud.h"
#include "match/end/match_earnings.h"
#include "matchdata/game_rpc_helper.h"
#include "matchdata/game_state_id.h"

namespace game {

uint8_t RewardState::GetId() const {
    return GameStateId::Reward;
}

void RewardState::Setup(GameController& controller) {
    FinalPhaseState::Setup(controller);
    rewardView = FinalHud()->GetView<RewardView>();
    rewardView->Hide();
    Earnings()->SetRules(minPlayTime, goodGamePlaces);
}

void RewardState::Enter() {
    GameRpcHelper::Instance()->OnRewardHandler = {rewardView.Kept(), &RewardView::AddReward};
    FinalPhaseState::Enter();
    rewardView->Show();
}

void RewardState::Exit() {
    FinalPhaseState::Exit();
    GameRpcHelper::Instance()->OnRewardHandler = nullptr;
}

}  // namespace game
