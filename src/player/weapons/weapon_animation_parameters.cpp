/*
 * Shows the fields of a weapon's animation settings to a visitor, one VisitFields for each type.
 * The asset at the end holds the clips and the recoil, and a clip holds its events, markers and
 * segments. A field that isn't listed here stays unknown to the visitor, so a new member needs its
 * line too.
 */
#include "player/weapons/weapon_animation_parameters.h"

namespace game {

void WeaponAnimationEvent::VisitFields(FieldVisitor& visit) {
    visit(FIELD(id));
    visit(FIELD(normalizedTime));
    visit(FIELD(eventType));
}

void WeaponAnimationMarker::VisitFields(FieldVisitor& visit) {
    // This VisitFields hides the base's and isn't virtual, so the fields shared with events have
    // to be visited by this call.
    WeaponAnimationEvent::VisitFields(visit);
    visit(FIELD(type));
}

void WeaponAnimationSegment::VisitFields(FieldVisitor& visit) {
    visit(FIELD(startEventIndex));
    visit(FIELD(endEventIndex));
    // These two bound the segment when the clip is played; the indexes above take no part in that.
    visit(FIELD(startEventNT));
    visit(FIELD(endEventNT));
    visit(FIELD(weaponPart));
    visit(FIELD(actionType));
}

void WeaponAnimationClip::VisitFields(FieldVisitor& visit) {
    visit(FIELD(sourceAnimationStateNameList));
    // Names and hashes are separate fields and neither is worked out from the other here. Playing
    // looks at the hashes, so a changed name has no effect until its hash changes with it.
    visit(FIELD(sourceAnimationStateNameHashList));
    visit(FIELD(targetAnimationStateName));
    visit(FIELD(targetAnimationStateNameHash));
    visit(FIELD(clipDuration));
    visit(FIELD(clipSpeed));
    visit(FIELD(eventList));
    visit(FIELD(markerList));
    visit(FIELD(segmentsList));
}

void WeaponRecoilAnimation::VisitFields(FieldVisitor& visit) {
    visit(FIELD(AnimationProgressCurve));
    visit(FIELD(Duration));
    visit(FIELD(BlendOffset));
    visit(FIELD(BlendDuration));
}

void WeaponAnimationParameters::VisitFields(FieldVisitor& visit) {
    visit(FIELD(animatorController));
    visit(FIELD(lHandAnimatorController));
    visit(FIELD(rHandAnimatorController));
    visit(FIELD(animationClipList));
    visit(FIELD(fpsCamOffset));
    visit(FIELD(FpsCamOffsetClassic));
    visit(FIELD(spineFPSDirectorTR));
    visit(FIELD(weaponDirectorOnStand));
    visit(FIELD(weaponDirectorOnCrouch));
    visit(FIELD(ArmsShakeMult));
    visit(FIELD(magazine1AnimationName));
    visit(FIELD(magazine2AnimationName));
    visit(FIELD(magazine3AnimationName));
    visit(FIELD(gunlock1AnimationName));
    visit(FIELD(gunlock2AnimationName));
    visit(FIELD(sightAnimationName));
    visit(FIELD(collimatorSightAnimationName));
    visit(FIELD(sightLenseAnimationName));
    visit(FIELD(sightReticleAnimationName));
    visit(FIELD(cartridge1AnimationName));
    visit(FIELD(cartridge2AnimationName));
    visit(FIELD(RecoilAnimation));
    visit(FIELD(ForceUpdate));
    visit(FIELD(ForceUpdateInTpsView));
    visit(FIELD(sourceAnimationStatesLayer));
    visit(FIELD(FpsCamFOV));
    visit(FIELD(FpsCamFOVClassic));
    visit(FIELD(BlendedTPSShoot));
}

// Only the asset is registered. The other types are plain structs that live inside it by value.
REGISTER_CLASS(WeaponAnimationParameters);

}  // namespace game
