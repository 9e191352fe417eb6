/*
 * Turns a state of the character's upper body into a clip and sets the animators of the weapon and
 * of both hands to the same point of it. PreInitialize has to come first, as it creates the
 * weapon's animator and finds the event controller that the other methods use without a check. The
 * hands follow once a biped map is set. Parts and sounds are left to the event controller, which
 * also keeps the events that go out in snapshots and those that come in.
 */
#include "player/weapons/weapon_animation_controller.h"

#include "core/world/component_extensions.h"
#include "engine/maths/maths.h"
#include "player/biped_map.h"
#include "player/weapons/weapon_animation_event_controller.h"
#include "player/weapons/weapon_assets.h"
#include "player/weapons/weapon_map.h"

namespace game {

void WeaponAnimationController::PreInitialize(const WeaponAssets& assets) {
    Controller::PreInitialize(assets);
    animationParameters = assets.AnimationParameters;
    const WeaponAnimationParameters& animation = *animationParameters;
    const std::pair<WeaponPartId, const std::string&> names[] = {
        {WeaponPartId::Magazine1, animation.magazine1AnimationName},
        {WeaponPartId::Magazine2, animation.magazine2AnimationName},
        {WeaponPartId::Magazine3, animation.magazine3AnimationName},
        {WeaponPartId::Gunlock1, animation.gunlock1AnimationName},
        {WeaponPartId::Gunlock2, animation.gunlock2AnimationName},
        {WeaponPartId::Sight, animation.sightAnimationName},
        {WeaponPartId::CollimatorSight, animation.collimatorSightAnimationName},
        {WeaponPartId::SightLense, animation.sightLenseAnimationName},
        {WeaponPartId::SightReticle, animation.sightReticleAnimationName},
        {WeaponPartId::Cartridge1, animation.cartridge1AnimationName},
        {WeaponPartId::Cartridge2, animation.cartridge2AnimationName},
    };
    // Parts take the names that the state machine uses before the animator gets that machine. A
    // part that this weapon lacks, or an empty name, is passed over.
    for (const auto& [id, name] : names) {
        const Ref<Object> part = WeaponMap()->GetWeaponPart(id);
        if (part && !name.empty()) part->SetName(name);
    }
    weaponAnimator = GetObject().Add<Animator>();
    weaponAnimator->SetStateMachine(animation.animatorController);
    eventController = GetRequiredComponent<WeaponAnimationEventController>(*this);
}

// The base call goes first: SetupHandAnimators reads BipedMap(), which throws while no map is set.
void WeaponAnimationController::OnBipedMapSet(const Ref<game::BipedMap>& map) {
    Controller::OnBipedMapSet(map);
    SetupHandAnimators();
    eventController->Reset();
}

// The weapons of a player share the animators on the hands, so another weapon's state machines may
// be in them. Becoming primary puts this weapon's own back.
void WeaponAnimationController::SetAsPrimary() {
    Controller::SetAsPrimary();
    SetupHandAnimators();
    eventController->Reset();
}

void WeaponAnimationController::SetupHandAnimators() {
    const auto setUp = [](const Ref<Object>& hand, const Ref<StateMachine>& machine) {
        // An animator that is already on the hand is used again. The machine may be null, which is
        // why Play asks for it before it plays a hand.
        const Ref<Animator> animator = hand->FindOrAdd<Animator>();
        animator->SetStateMachine(machine);
        return animator;
    };
    leftHandAnimator = setUp(BipedMap()->LeftHand, animationParameters->lHandAnimatorController);
    rightHandAnimator = setUp(BipedMap()->RightHand, animationParameters->rHandAnimatorController);
}

// Lets go of the hands, so that a pooled weapon can't move those of its last player. Play skips
// them until a new biped map brings others.
void WeaponAnimationController::OnReturnToPool() {
    Controller::OnReturnToPool();
    shotTime = 0;
    leftHandAnimator = nullptr;
    rightHandAnimator = nullptr;
    eventController->Reset();
}

void WeaponAnimationController::SetActive(bool value) {
    active = value;
    weaponAnimator->SetEnabled(value);
    eventController->Reset();
}

// Compares only the first hash of each clip, and a clip without hashes never fits. The current
// clip is tried first, which saves the search while a state lasts. The result points into
// animationClipList, so currentClip must be cleared when that list changes, as
// SetAnimationParameters does.
const WeaponAnimationClip* WeaponAnimationController::FindClip(NameHash state) const {
    const auto fits = [state](const WeaponAnimationClip& clip) {
        return !clip.sourceAnimationStateNameHashList.empty() &&
               clip.sourceAnimationStateNameHashList[0] == state.value;
    };
    if (currentClip && fits(*currentClip)) return currentClip;
    const std::vector<WeaponAnimationClip>& clips = animationParameters->animationClipList;
    const auto found = std::ranges::find_if(clips, fits);
    return found == clips.end() ? nullptr : &*found;
}

void WeaponAnimationController::Play(NameHash state, float normalizedTime, bool visible, float deltaTime,
                                     float time, bool evaluateNow) {
    if (!active) return;
    // A state without a clip clears currentClip too; the animators then stay as they were.
    currentClip = FindClip(state);
    if (!currentClip) return;
    if (visible) {
        const NameHash target = currentClip->targetAnimationStateNameHash;
        weaponAnimator->Play(target, 0, normalizedTime);
        if (evaluateNow) weaponAnimator->Advance(0);
        for (const Ref<Animator>& hand : {leftHandAnimator, rightHandAnimator}) {
            if (hand && hand->GetStateMachine()) hand->Play(target, 0, normalizedTime);
        }
    }
    // Stands outside the check for visible: parts and sounds are handled even when no animator is
    // moved.
    if (evaluateNow) eventController->Evaluate(*currentClip, normalizedTime, deltaTime, time);
}

float WeaponAnimationController::EvaluateRecoilAnimation(float time) const {
    const WeaponRecoilAnimation& recoil = animationParameters->RecoilAnimation;
    if (recoil.Duration <= 0) return 0;
    const float elapsed = time - shotTime;
    // The blend fades the offset in, so that the progress starts at 0 and doesn't jump. With
    // Duration 0.4, BlendOffset 0.1 and BlendDuration 0.2, after 0.1 s the blend is 0.5 and the
    // progress (0.1 + 0.1) * 0.5 / 0.4 = 0.25; after 0.3 s it is 0.4 * 1 / 0.4 = 1. Without a
    // BlendDuration it starts at BlendOffset / Duration.
    const float blend = recoil.BlendDuration > 0 ? Clamp01(elapsed / recoil.BlendDuration) : 1;
    return recoil.AnimationProgressCurve((elapsed + recoil.BlendOffset) * blend / recoil.Duration);
}

// Taking the events empties the buffer, so a second reader would miss what the first one got.
WeaponAnimationEvents WeaponAnimationController::GetSyncEvets() {
    return eventController->GetBufferedEvents();
}

void WeaponAnimationController::SetSyncEvents(const WeaponAnimationEvents& events) {
    eventController->SetEvents(events);
}

void WeaponAnimationController::HandleSyncEvents(float time) {
    eventController->EvaluateEvents(time);
}

REGISTER_CLASS(WeaponAnimationController);

}  // namespace game
