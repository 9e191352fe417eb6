#pragma once

#include "core/world/team.h"
#include "engine/assets/asset.h"
#include "weapons/weapon_id.h"

namespace game {

// What is known of one weapon.
class WeaponParameters : public Asset {
public:
    WeaponId Id() const { return _id; }
    // For one without a skin; skins have names of their own.
    const std::string& DisplayName() const { return _displayName; }
    // Who may have it; None is everybody.
    Team WeaponTeam() const { return _weaponTeam; }

    void VisitFields(FieldVisitor& visit) override;

private:
    WeaponId _id{};
    std::string _displayName;
    Team _weaponTeam = Team::None;
};

}  // namespace game
