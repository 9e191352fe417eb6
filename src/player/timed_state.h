#pragma once

#include "engine/objects/loop.h"

namespace game {

// A phase, and since when it lasts. T is an enumeration, mostly; a new one holds its first member.
template <class T>
struct TimedState {
    T current{};
    T previous{};
    // When the phase began, on the clock of whoever sets the state.
    float changeTime = 0;
    // True after every change, also to the same value. Whoever has seen to it clears it.
    bool changed = false;
    int changeCount = 0;

    TimedState() = default;
    explicit TimedState(T value) : current(value) {}

    void SetState(T value, float time) {
        previous = current;
        current = value;
        changeTime = time;
        changed = true;
    }
    // Changes the state at the time of the frame, and counts the change. A count other than -1 is taken as
    // the new one.
    static void SetState(T value, TimedState& holder, int count = -1) {
        holder.SetState(value, Time::Now());
        holder.changeCount = count == -1 ? holder.changeCount + 1 : count;
    }
};

}  // namespace game
