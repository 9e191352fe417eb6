/*
 * Follows how the camera sees one object, and tells subclasses through hooks when that changes or
 * lasts. Handle takes visibility and frustum from the occludee first, then casts along the middle
 * of the picture, but just for a visible object whose subclass allows it. OnPreInitialize has to
 * run before, since it fetches the occludee and the collider used here.
 */
#include "player/markers/marker_trigger.h"

#include "core/world/component_extensions.h"
#include "engine/objects/loop.h"
#include "engine/physics/collider.h"
#include "player/camera/player_main_camera.h"
#include "player/occlusion/object_occludee.h"

namespace game {

void MarkerTrigger::OnPreInitialize() {
    // The fields start as Visible. Set to Invisible here, they make the first sighting count as a
    // change, with its hook and its time.
    visibility = frustumVisibility = VisibilityState::Invisible;
    casterApproachability = CasterCodes::NotApproached;
    occludee = GetRequiredComponent<ObjectOccludee>(*this);
    triggerCollider = GetTrigger();
    RaycastMask = Layers::MaskOf(Layers::Bullet) | Layers::MaskOf(Layers::IgnoreMarkers);
}

float MarkerTrigger::CastHitStartPastTime() const {
    return Time::Now() - castHitStartTime;
}
float MarkerTrigger::CastHitEndPastTime() const {
    return Time::Now() - castHitEndTime;
}
bool MarkerTrigger::IsInFrustum() const {
    return occludee->IsInFrustumArea();
}

void MarkerTrigger::Handle() {
    // Taken before the rate check, so the camera is current even when the rest is skipped.
    currentCamera = PlayerMainCamera::Instance()->Camera();
    const float now = Time::Now();
    // At a rate of 30 the interval is about 0.033 s: a call 0.02 s after the last update does
    // nothing, one after 0.05 s goes on.
    if (now - lastHandleTime < UpdateInterval()) return;
    lastHandleTime = now;
    FollowVisibility();
    FollowFrustum();
    if (visibility == VisibilityState::Visible && CanCastTrigger()) {
        SetApproached(ReachesTrigger());
        OnTriggerCastFinish();
    } else {
        // An object that gets hidden also stops being approached, without a ray being cast.
        SetApproached(false);
    }
    OnHandle();
}

void MarkerTrigger::FollowVisibility() {
    const bool wasVisible = visibility == VisibilityState::Visible;
    if (occludee->IsVisible()) {
        if (wasVisible) return OnTriggerStayVisible();
        visibility = VisibilityState::Visible;
        becameVisibleTime = Time::Now();
        OnTriggerBecomeVisible();
    } else if (wasVisible) {
        // State and time are set before the hook, so an override reads the new values.
        visibility = VisibilityState::Invisible;
        becameInvisibleTime = Time::Now();
        OnTriggerBecomeInvisible();
    }
}

void MarkerTrigger::FollowFrustum() {
    const bool wasInFrustum = frustumVisibility == VisibilityState::Visible;
    if (IsInFrustum()) {
        if (wasInFrustum) return OnStayFrustumPLane();
        frustumVisibility = VisibilityState::Visible;
        frustumBecameVisibleTime = Time::Now();
        OnEnterFrustumPlane();
    } else if (wasInFrustum) {
        frustumVisibility = VisibilityState::Invisible;
        frustumBecameInvisibleTime = Time::Now();
        OnExitFrustumPLane();
    }
}

void MarkerTrigger::SetApproached(bool reaches) {
    if (reaches) {
        if (IsApproached()) return OnRayHitStay();
        casterApproachability = CasterCodes::Approached;
        castHitStartTime = Time::Now();
        OnRayHitStart();
    } else if (IsApproached()) {
        casterApproachability = CasterCodes::NotApproached;
        castHitEndTime = Time::Now();
        OnRayHitFinish();
    }
}

bool MarkerTrigger::ReachesTrigger() const {
    const Object& eye = currentCamera->GetObject();
    triggerCollider->SetEnabled(true);
    const std::optional<RayHit> hit =
        triggerCollider->CastRay(eye.Position(), eye.Forward(), maxCastDistance);
    // The second ray ends where the first met the trigger. With the trigger met at 20 m, a wall at
    // 10 m blocks the look and one at 30 m doesn't.
    return hit && !Physics::CastRay(eye.Position(), eye.Forward(), hit->distance, RaycastMask);
}

}  // namespace game
