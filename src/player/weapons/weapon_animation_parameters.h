#pragma once

#include <string>
#include <vector>

#include "core/records/transform_tr.h"
#include "engine/animation/state_machine.h"
#include "player/weapons/weapon_animation_event.h"
#include "player/weapons/weapon_part_id.h"

namespace game {

// Times in a clip are parts of the character's state that plays meanwhile: 0 is its start, 1 the end of its
// first loop.

struct WeaponAnimationEvent {
    int id = -1;
    float normalizedTime = 0;
    WeaponAnimationEventType eventType{};

    void VisitFields(FieldVisitor& visit);
};

// A mark for whoever edits the clip.
enum class WeaponAnimationMarkerType : int32_t {
    ClipStart,
    ClipEnd,
    MagazineEnable,
    MagazineDisable,
    Marker1,
    Marker2
};
ENUM_NAMES(WeaponAnimationMarkerType, {"ClipStart", WeaponAnimationMarkerType::ClipStart},
           {"ClipEnd", WeaponAnimationMarkerType::ClipEnd},
           {"MagazineEnable", WeaponAnimationMarkerType::MagazineEnable},
           {"MagazineDisable", WeaponAnimationMarkerType::MagazineDisable},
           {"Marker1", WeaponAnimationMarkerType::Marker1}, {"Marker2", WeaponAnimationMarkerType::Marker2});
struct WeaponAnimationMarker : WeaponAnimationEvent {
    WeaponAnimationMarkerType type{};

    void VisitFields(FieldVisitor& visit);
};

enum class WeaponPartAction : int32_t { Enable, Disable };
ENUM_NAMES(WeaponPartAction, {"Enable", WeaponPartAction::Enable}, {"Disable", WeaponPartAction::Disable});

// While it lasts, a part is shown or hidden; after it the part stays so.
struct WeaponAnimationSegment {
    // The marks at its ends, for whoever edits it.
    int startEventIndex = 0;
    int endEventIndex = 0;
    // Where it begins and ends, both included.
    float startEventNT = 0;
    float endEventNT = 0;
    WeaponPartId weaponPart{};
    WeaponPartAction actionType{};

    void VisitFields(FieldVisitor& visit);
};

// What the weapon does while the character's hands are in one state.
struct WeaponAnimationClip {
    // The states of the character's upper body that it belongs to. Only the first one counts.
    std::vector<std::string> sourceAnimationStateNameList;
    std::vector<int32_t> sourceAnimationStateNameHashList;
    // The state of the weapon's own animator.
    std::string targetAnimationStateName;
    int32_t targetAnimationStateNameHash = 0;
    // How long the clip takes at speed 1, in seconds.
    float clipDuration = 0;
    float clipSpeed = 0;
    std::vector<WeaponAnimationEvent> eventList;
    std::vector<WeaponAnimationMarker> markerList;
    std::vector<WeaponAnimationSegment> segmentsList;

    void VisitFields(FieldVisitor& visit);
};

// How hard the character's hands are thrown back by a shot, over the time since.
struct WeaponRecoilAnimation {
    // How far the animation is, from progress 0 to 1.
    Curve AnimationProgressCurve;
    // The duration of all of it and of its parts, in seconds.
    float Duration = 0;
    float BlendOffset = 0;
    float BlendDuration = 0;

    void VisitFields(FieldVisitor& visit);
};

// How one weapon is held and moves: the "_Anim" file in its folder.
class WeaponAnimationParameters : public Asset {
public:
    // The state machines of the weapon itself, and of the hands of whoever holds it; hands may have none.
    Ref<StateMachine> animatorController;
    Ref<StateMachine> lHandAnimatorController;
    Ref<StateMachine> rHandAnimatorController;
    std::vector<WeaponAnimationClip> animationClipList;

    // Where the first-person camera stands, from the arms' upper spine: the wide and the narrow view.
    TransformTR fpsCamOffset;
    TransformTR FpsCamOffsetClassic;
    // The turn of the arms' upper spine against the view.
    TransformTR spineFPSDirectorTR;
    // Where the weapon points, from the character's upper spine.
    TransformTR weaponDirectorOnStand;
    TransformTR weaponDirectorOnCrouch;
    // How much each step shakes the weapon in first person.
    float ArmsShakeMult = 0;

    // What the weapon's state machine calls its parts; empty where the model's own names serve.
    std::string magazine1AnimationName;
    std::string magazine2AnimationName;
    std::string magazine3AnimationName;
    std::string gunlock1AnimationName;
    std::string gunlock2AnimationName;
    std::string sightAnimationName;
    std::string collimatorSightAnimationName;
    std::string sightLenseAnimationName;
    std::string sightReticleAnimationName;
    std::string cartridge1AnimationName;
    std::string cartridge2AnimationName;

    WeaponRecoilAnimation RecoilAnimation;

    // Whether this client works out the weapon's animation itself even for players of others, in first and in
    // third person. Needed where a weapon moves too finely for what travels.
    bool ForceUpdate = false;
    bool ForceUpdateInTpsView = false;

    // Stored, but nothing asks for them.
    int sourceAnimationStatesLayer = 1;
    float FpsCamFOV = 45;
    float FpsCamFOVClassic = 36;
    bool BlendedTPSShoot = false;

    void VisitFields(FieldVisitor& visit) override;
};

}  // namespace game
