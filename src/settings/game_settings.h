#pragma once

#include <string>

#include "engine/objects/fields.h"

namespace game {

enum class FieldOfViewType { Standard = 0, Classic = 1 };
ENUM_NAMES(FieldOfViewType, {"Standard", FieldOfViewType::Standard}, {"Classic", FieldOfViewType::Classic});

// Settings of the game. The fields' names and order are those of the stored text.
struct GameSettings {
    // The location code of the server that the player has chosen; empty until they have.
    std::string Region;
    bool IsFpsCounterEnabled = false;
    game::FieldOfViewType FieldOfViewType = game::FieldOfViewType::Standard;
    // Whether a weapon that was picked up is taken in hand.
    bool SwitchWeaponOnPickup = true;

    void VisitFields(FieldVisitor& visit) {
        visit(FIELD(Region));
        visit(FIELD(IsFpsCounterEnabled));
        visit(FIELD(FieldOfViewType));
        visit(FIELD(SwitchWeaponOnPickup));
    }
};

}  // namespace game
