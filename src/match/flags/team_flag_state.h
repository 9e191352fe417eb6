#pragma once

#include <cstdint>

namespace game {

// How one team's flag stands.
struct TeamFlagState {
    static constexpr int32_t NoPlayer = -1;

    // Before the fight there are no flags.
    static constexpr int32_t StateNone = 0;
    static constexpr int32_t StateAtBase = 1;
    static constexpr int32_t StateDropped = 2;
    static constexpr int32_t StateTaken = 3;

    // It lies somewhere.
    bool IsPickable() const { return PlayerId == NoPlayer && State != StateNone; }
    void SetTaken(int playerId) {
        PlayerId = playerId;
        State = StateTaken;
    }
    bool IsAway() const { return State == StateDropped || State == StateTaken; }

    // The object of the player who carries it.
    int32_t PlayerId = NoPlayer;
    int32_t State = StateNone;
};

}  // namespace game
