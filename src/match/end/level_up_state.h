#pragma once

#include "match/end/final_phase_state.h"

namespace game {

class LevelUpView;

// The player sees how far the experience of the match brings them.
class LevelUpState : public FinalPhaseState {
public:
    using FinalPhaseState::FinalPhaseState;

    uint8_t GetId() const override;
    void Setup(GameController& newController) override;
    void Enter() override;

private:
    Ref<GameController> controller;
    Ref<LevelUpView> levelUpView;
};

}  // namespace game
