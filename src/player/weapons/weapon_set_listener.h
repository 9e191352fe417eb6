#pragma once

#include "engine/base/ref.h"

namespace game {

class WeaponController;

// A component of a player that wants to know what comes into their hand.
class IWeaponSetListener {
public:
    virtual ~IWeaponSetListener() = default;
    virtual void OnWeaponSet(const Ref<WeaponController>& weapon) = 0;
};

}  // namespace game
