#pragma once

#include "engine/objects/fields.h"
#include "weapons/weapon_id.h"

namespace game {

// A rung of the ladder that players climb.
class ArmsRaceWeapon {
public:
    WeaponId Id() const { return _id; }
    // Kills with it that lead to the next one: from 1 to ArmsRaceController::MaxKillsPerWeapon.
    int Score() const { return _score; }

    void VisitFields(FieldVisitor& visit) {
        visit(FIELD(_score));
        visit(FIELD(_id));
    }

private:
    int32_t _score = 1;
    WeaponId _id{};
};

}  // namespace game
