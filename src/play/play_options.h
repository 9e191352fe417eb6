#pragma once

#include <optional>
#include <string>
#include <vector>

#include "engine/objects/fields.h"
#include "engine/objects/routine.h"

namespace game {

// What a player wants to play.
struct PlayOptions {
    std::string GameMode;
    // The names of levels; any of the mode's when there are none.
    std::vector<std::string> Levels;

    void VisitFields(FieldVisitor& visit) {
        visit(FIELD(GameMode));
        visit(FIELD(Levels));
    }

    // The signed-in player's last choice, which the back end keeps. None before the first one.
    static std::optional<PlayOptions> LoadLast();
    // Stores them as the player's last choice. Ends when they are stored, or has failed with a line in the
    // log.
    Routine SaveAsLast() const;
};

}  // namespace game
