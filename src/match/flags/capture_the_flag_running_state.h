#pragma once

#include "match/playing_state.h"

namespace game {

// The fight for the flags, which appear with its beginning.
class CaptureTheFlagRunningState : public PlayingState {
public:
    using PlayingState::PlayingState;

    RoomTable Init() override;
    void Exit() override;

protected:
    // The flag music goes on.
    void On10SecondsLeft() override;
};

}  // namespace game
