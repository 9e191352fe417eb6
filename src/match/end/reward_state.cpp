#include "match/end/reward_state.h"

#include "backend/rpc/orvex_player_api.h"
#include "hud/final/reward_view.h"
#include "match/end/final_hud.h"
#include "match/end/match_earnings.h"
#include "match/seasonal/event_score_up_view.h"
#include "matchdata/game_rpc_helper.h"
#include "matchdata/game_state_id.h"
#include "profile/event_score_helper.h"

namespace game {

uint8_t RewardState::GetId() const {
    return GameStateId::Reward;
}

void RewardState::Setup(GameController& controller) {
    FinalPhaseState::Setup(controller);
    rewardView = FinalHud()->GetView<RewardView>();
    rewardView->Hide();
    scoreUpView = FinalHud()->GetView<EventScoreUpView>();
    scoreUpView->Hide();
    Earnings()->SetRules(minPlayTime, goodGamePlaces);
}

void RewardState::Enter() {
    GameRpcHelper::Instance()->OnRewardHandler = {rewardView.Kept(), &RewardView::AddReward};
    FinalPhaseState::Enter();
    rewardView->Show();
    if (!OrvexPlayerApi::IsInitialized()) return;
    EventScoreHelper::Instance()->SaveScore(
        [view = scoreUpView](const std::string& error) { view->Show(error); },
        [view = scoreUpView](int score) { view->Show(score); });
}

void RewardState::Exit() {
    FinalPhaseState::Exit();
    GameRpcHelper::Instance()->OnRewardHandler = nullptr;
}

}  // namespace game
