#pragma once

#include <string_view>

#include "engine/objects/component.h"
#include "player/weapons/weapon_animation_parameters.h"

namespace game {

class Animator;
class PlayerController;
class WeaponAnimationController;

// Edits the clips of a weapon while somebody holds it, and shows them at any moment.
class WeaponAnimationTool : public Component {
public:
    Ref<game::WeaponAnimationParameters> WeaponAnimationParameters;
    Ref<Animator> characterAnimator;
    Ref<PlayerController> playerController;
    Ref<WeaponAnimationController> weaponAnimationController;
    // The clip that is shown; none without a name.
    WeaponAnimationClip currentAnimationClip;
    // The moment of the clip that is shown: 0 is its start, 1 its end.
    float currentPlayback = 0;

    // Adds a clip. Its numbers are made from its names.
    void AddNewClip(WeaponAnimationClip clip);
    // Removes a clip by the state of the weapon's animator. None of that name changes nothing.
    void RemoveClip(const std::string& name);
    // Puts character and weapon as they stand at that moment of the clip. Nothing without one.
    void Play();
};

}  // namespace game
