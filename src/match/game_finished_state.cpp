#include "match/game_finished_state.h"

#include "match/game_controller.h"
#include "matchdata/game_state_id.h"

namespace game {

uint8_t GameFinishedState::GetId() const {
    return GameStateId::GameFinished;
}

void GameFinishedState::Setup(game::GameController& controller) {
    gameController = &controller;
}

}  // namespace game
