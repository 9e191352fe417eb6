#pragma once

#include "engine/animation/animator.h"
#include "player/weapons/weapon_animation_parameters.h"
#include "player/weapons/weapon_component.h"

namespace game {

class WeaponAnimationEventController;

// Makes a weapon and the hands on it follow the upper body of whoever holds it: what the character's animator
// plays there selects a clip of the weapon, which then stands at the same time.
class WeaponAnimationController : public Inventory::Controller {
public:
    const Ref<WeaponAnimationParameters>& AnimationParameters() const { return animationParameters; }
    // Takes other parameters, or the same ones when their clips have changed: it looks for its clip anew.
    void SetAnimationParameters(const Ref<WeaponAnimationParameters>& value) {
        animationParameters = value;
        currentClip = nullptr;
    }
    const Ref<WeaponAnimationEventController>& EventController() const { return eventController; }

    // Only an active one plays.
    void SetActive(bool active);
    void SetVisible(bool visible) { SetActive(visible); }

    // The character's upper body plays this state. Parts and events only count when they are to be evaluated
    // now, that is where the state is this client's own. Times are the weapon's, in seconds.
    void Play(NameHash state, float normalizedTime, bool visible, float deltaTime, float time,
              bool evaluateNow);

    // How far the character's hands are thrown back at that time.
    void OnWeaponShoot(float time) { shotTime = time; }
    float EvaluateRecoilAnimation(float time) const;

    // --- sounds of the animation on their way to other clients ---

    // The events since the last call, for a snapshot.
    WeaponAnimationEvents GetSyncEvets();
    // Takes the events of a snapshot, and the time that is played back now.
    void SetSyncEvents(const WeaponAnimationEvents& events);
    void HandleSyncEvents(float time);

    void PreInitialize(const WeaponAssets& assets) override;
    void OnBipedMapSet(const Ref<game::BipedMap>& map) override;
    void SetAsPrimary() override;
    void OnReturnToPool() override;

private:
    void SetupHandAnimators();
    const WeaponAnimationClip* FindClip(NameHash state) const;

    Ref<WeaponAnimationParameters> animationParameters;
    Ref<WeaponAnimationEventController> eventController;
    Ref<Animator> weaponAnimator;
    // The animator on the hands' bones, shared by all weapons of the player.
    Ref<Animator> rightHandAnimator;
    Ref<Animator> leftHandAnimator;
    // The clip that plays, among the parameters' clips; none while no clip fits.
    const WeaponAnimationClip* currentClip = nullptr;
    bool active = false;
    float shotTime = 0;
};

}  // namespace game
