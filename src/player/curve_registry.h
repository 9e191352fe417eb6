#pragma once

#include "player/curved_value.h"

namespace game {

// The curves of the players' settings by their ids: 1 to 6 are those of AimingParameters, 7 to 12 those of
// PlayerTranslationParameters. It keeps copies of its own for as long as the client lives: players come and
// go.
struct CurveRegistry {
    // The first curve with an id stays.
    static void Register(const CurvedValue& curve);
    // The curve with an id. Absent (a log line says so) when there is none.
    static CurvedValue Get(int32_t id);
};

}  // namespace game
