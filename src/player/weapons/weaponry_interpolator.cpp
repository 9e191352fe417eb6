#include "player/weapons/weaponry_interpolator.h"

#include <algorithm>

#include "core/log/tagged_logger.h"
#include "player/weapon_snapshot_factory.h"

namespace game {

const WeaponrySnapshot& WeaponryInterpolator::Interpolate(const WeaponrySnapshot& from,
                                                          const WeaponrySnapshot& to, float t) {
    std::shared_ptr<WeaponSnapshot> weapon = std::move(result.CurrentWeaponSnapshot);
    result = to;
    result.time = from.time + std::clamp(t, 0.0f, 1.0f) * (to.time - from.time);

    weaponInterpolator = WeaponSnapshotFactory::GetInterpolator(to.CurrentWeaponType, weaponInterpolator);
    const WeaponSlotRecord* before = from.GetCurrentSlotRecord();
    const WeaponSlotRecord* after = to.GetCurrentSlotRecord();
    const bool isSame = before && after && before->WeaponId == after->WeaponId &&
                        from.CurrentWeaponType == to.CurrentWeaponType;
    if (!weaponInterpolator) {
        LoggerOf<WeaponryInterpolator>().Error("No " + ToText(to.CurrentWeaponType) +
                                               " implementation fount");
        result.CurrentWeaponSnapshot = std::move(weapon);
    } else if (isSame) {
        result.CurrentWeaponSnapshot =
            weaponInterpolator->Interpolate(from.CurrentWeaponSnapshot, to.CurrentWeaponSnapshot, t);
    }
    // Also when it is the newer state's own one: that is set anew before each use.
    if (result.CurrentWeaponSnapshot) result.CurrentWeaponSnapshot->Time = result.time;
    return result;
}

}  // namespace game
