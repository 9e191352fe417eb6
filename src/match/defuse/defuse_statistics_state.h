#pragma once

#include "match/game_finished_state.h"

namespace game {

// A team has won the match: leaves the final result in the room, and takes everybody out of the level.
class DefuseStatisticsState : public GameFinishedState {
public:
    using GameFinishedState::GameFinishedState;

    RoomTable Init() override;
    void Enter() override;
};

}  // namespace game
