/*
 * Compares a clip's segments and events with the point its animation has reached, then switches
 * parts and plays sounds. A local sound is played at once and also buffered for a snapshot, while
 * one from a snapshot waits in the same buffer until EvaluateEvents reaches its time.
 */
#include "player/weapons/weapon_animation_event_controller.h"

#include "core/world/component_extensions.h"
#include "player/weapons/weapon_map.h"
#include "player/weapons/weapon_sound_controller.h"

namespace game {

WeaponAnimationEventController::WeaponAnimationEventController() {
    eventBuffer.MaxLength = 3;
    // Goes to CallEvent and not through Evaluate, so a sound that came from a snapshot isn't
    // buffered and sent out again. The lambda holds this, so the object must stay where it is.
    eventBuffer.OnEvent = [this](const WeaponAnimationEventMessage& event) {
        CallEvent(WeaponAnimationEventType(event.Id));
    };
}

void WeaponAnimationEventController::PreInitialize(const WeaponAssets& assets) {
    Controller::PreInitialize(assets);
    soundController = GetRequiredComponent<WeaponSoundController>(*this);
}

void WeaponAnimationEventController::CallEvent(WeaponAnimationEventType type) {
    soundController->PlayAnimationEventSound(type);
}

void WeaponAnimationEventController::Evaluate(const WeaponAnimationClip& clip, float normalizedTime,
                                              float deltaTime, float time) {
    for (const WeaponAnimationSegment& segment : clip.segmentsList) {
        // Only the point reached now counts, not the way to it. Where segments of the same part
        // overlap, the last one in the list wins.
        if (normalizedTime < segment.startEventNT || normalizedTime > segment.endEventNT) continue;
        if (const Ref<Object> part = WeaponMap()->GetWeaponPart(segment.weaponPart))
            part->SetActive(segment.actionType == WeaponPartAction::Enable);
    }
    // What this step has covered, both ends included.
    const float start = normalizedTime - deltaTime * clip.clipSpeed / clip.clipDuration;
    for (const WeaponAnimationEvent& event : clip.eventList) {
        if (event.normalizedTime < start || event.normalizedTime > normalizedTime) continue;
        CallEvent(event.eventType);
        eventBuffer.AddBufferedEvent({uint8_t(event.eventType), time, {}});
    }
}

REGISTER_CLASS(WeaponAnimationEventController);

}  // namespace game
