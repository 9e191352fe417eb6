#pragma once

#include <map>
#include <string>

#include "modes/game_mode.h"

namespace game {

// Settings of modes for tests and samples: matches that are shorter than they should be.
struct ModeSettings {
    // Changes numbers of the mode's controller, by the names of its fields; that of a list leaves only so
    // many of its elements. They stay while somebody holds the mode.
    static void Change(const GameMode& mode, const std::map<std::string, double>& settings);
};

}  // namespace game
