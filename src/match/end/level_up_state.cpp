#include "match/end/level_up_state.h"

#include "match/end/final_hud.h"
#include "match/end/level_up_view.h"
#include "match/end/match_earnings.h"
#include "match/game_controller.h"
#include "matchdata/game_state_id.h"

namespace game {

uint8_t LevelUpState::GetId() const {
    return GameStateId::LevelUp;
}

void LevelUpState::Setup(GameController& newController) {
    FinalPhaseState::Setup(newController);
    controller = &newController;
    levelUpView = FinalHud()->GetView<LevelUpView>();
    levelUpView->Hide();
}

void LevelUpState::Enter() {
    FinalPhaseState::Enter();
    // The view shows what is added to what the player has now.
    if (!Earnings()->IsExperienceAdded()) levelUpView->Show(controller->GetEarnedXp());
    Earnings()->AddExperience();
}

}  // namespace game
