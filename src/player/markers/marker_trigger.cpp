#include "player/markers/marker_trigger.h"

#include "core/world/component_extensions.h"
#include "engine/objects/loop.h"
#include "engine/physics/collider.h"
#include "player/camera/player_main_camera.h"
#include "player/occlusion/object_occludee.h"

namespace game {

namespace {

constexpr int obstacles = Layers::MaskOf(Layers::Bullet) | Layers::MaskOf(Layers::IgnoreMarkers);

}  // namespace

void MarkerTrigger::OnPreInitialize() {
    visibility = frustumVisibility = VisibilityState::Invisible;
    approached = false;
    occludee = GetRequiredComponent<ObjectOccludee>(*this);
    triggerCollider = GetTrigger();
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
    currentCamera = PlayerMainCamera::Instance()->Camera();
    const float now = Time::Now();
    if (now - lastHandleTime < 1.0f / float(UpdateRate)) return;
    lastHandleTime = now;
    Follow(visibility, occludee->IsVisible(), becameVisibleTime, becameInvisibleTime);
    Follow(frustumVisibility, IsInFrustum(), frustumBecameVisibleTime, frustumBecameInvisibleTime);

    const bool reaches = visibility == VisibilityState::Visible && CanCastTrigger() && ReachesTrigger();
    if (reaches != approached) (reaches ? castHitStartTime : castHitEndTime) = now;
    approached = reaches;
}

void MarkerTrigger::Follow(VisibilityState& state, bool visible, float& visibleTime, float& invisibleTime) {
    const VisibilityState next = visible ? VisibilityState::Visible : VisibilityState::Invisible;
    if (next == state) return;
    state = next;
    (visible ? visibleTime : invisibleTime) = Time::Now();
}

bool MarkerTrigger::ReachesTrigger() const {
    const Object& eye = currentCamera->GetObject();
    triggerCollider->SetEnabled(true);
    const std::optional<RayHit> hit =
        triggerCollider->CastRay(eye.Position(), eye.Forward(), maxCastDistance);
    return hit && !Physics::CastRay(eye.Position(), eye.Forward(), hit->distance, obstacles);
}

}  // namespace game
