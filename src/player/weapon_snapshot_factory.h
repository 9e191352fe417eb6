#pragma once

#include <memory>

#include "player/weapons/weapon_snapshot.h"
#include "player/weapons/weapon_type.h"

namespace game {

struct ClassInfo;
class WeaponParameters;

// Which classes belong to each kind of weapon. A new kind is a row of the table in the .cpp.
struct WeaponSnapshotFactory {
    // An empty snapshot. Exception "None snapshot not found" for a type that has none.
    static std::shared_ptr<WeaponSnapshot> CreateSnapshot(WeaponType type);
    // The current interpolator when it is for this type, else a new one; null for what is never in hand.
    static std::shared_ptr<WeaponSnapshotInterpolator> GetInterpolator(
        WeaponType type, const std::shared_ptr<WeaponSnapshotInterpolator>& current);
    // The type of a weapon by its parameters; None for what can't be held.
    static WeaponType GetWeaponType(const WeaponParameters& parameters);
    // The weapon's controller, by the exact class of its parameters. KeyNotFoundException for another one.
    static const ClassInfo& GetControllerType(const WeaponParameters& parameters);
};

}  // namespace game
