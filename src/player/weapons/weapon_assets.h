#pragma once

#include "engine/base/ref.h"

namespace game {

class WeaponAnimationParameters;
class WeaponParameters;
class WeaponSoundParameters;

// The data of one weapon, shared by all objects of its kind.
struct WeaponAssets {
    Ref<game::WeaponParameters> WeaponParameters;
    Ref<WeaponAnimationParameters> AnimationParameters;
    Ref<WeaponSoundParameters> SoundParameters;
};

}  // namespace game
