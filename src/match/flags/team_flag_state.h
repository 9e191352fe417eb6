#pragma once

#include <cstdint>

namespace game {

// Where one team's flag is: at its base, on somebody's back, or dropped.
struct TeamFlagState {
    static constexpr int32_t NoPlayer = -1;

    // There is no flag: the fight has not begun.
    static constexpr int32_t StateNone = 0;
    static constexpr int32_t StateAtBase = 1;
    static constexpr int32_t StateDropped = 2;
    static constexpr int32_t StateTaken = 3;

    // Whether the flag lies somewhere.
    bool IsPickable() const { return PlayerId == NoPlayer && State != StateNone; }
    void SetTaken(int playerId) {
        PlayerId = playerId;
        State = StateTaken;
    }
    bool IsAway() const { return State == StateDropped || State == StateTaken; }

    // The view id of the player who carries it.
    int32_t PlayerId = NoPlayer;
    int32_t State = StateNone;
};

}  // namespace game
