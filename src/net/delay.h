#pragma once

#include "engine/objects/loop.h"
#include "engine/objects/routine.h"

namespace game {

// Waits for seconds of real time, whatever the game's own time does. A task awaits it, with
// core/routine_await_bridge.h.
inline Routine Delay(float seconds) {
    const float end = Time::UnscaledNow() + seconds;
    co_yield Wait::Until([end] { return Time::UnscaledNow() >= end; });
}

}  // namespace game
