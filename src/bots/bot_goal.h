#pragma once

#include <optional>

#include "engine/maths/vector.h"

namespace game {

// Where a bot wants to be, and what it does there.
struct BotGoal {
    Vector3 place;
    // In metres; nearer than that is there.
    float reach = 1;
    // No enemy keeps it from going there.
    bool isUrgent = false;
    // It has something to do where it is, and stands still.
    bool isBusy = false;
    // What it watches from there.
    std::optional<Vector3> view;
    // Nobody hears it go there.
    bool isQuiet = false;
    // It crouches there until it sees an enemy.
    bool isLow = false;
};

}  // namespace game
