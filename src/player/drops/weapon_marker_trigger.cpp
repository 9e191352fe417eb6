#include "player/drops/weapon_marker_trigger.h"

#include "core/world/component_extensions.h"
#include "engine/objects/loop.h"
#include "engine/physics/box_collider.h"
#include "engine/render/camera.h"
#include "player/drops/weapon_drop_controller.h"
#include "player/drops/weapon_occlusion_controller.h"

namespace game {

namespace {

// How far the camera may be for a marker, and for the player to take the weapon, in metres.
constexpr float visibilityDistance = 12;
constexpr float pickDistance = 4.2f;
// Seconds that a look at it still counts.
constexpr float lookDuration = 0.3f;
constexpr Vector3 markerOffset{0, 0.5f, 0};

}  // namespace

void WeaponMarkerTrigger::OnPreInitialize() {
    triggerBox = GetObject().Add<BoxCollider>();
    triggerBox->SetTrigger(true);
    triggerBox->SetEnabled(false);
    occlusionController = GetRequiredComponent<WeaponOcclusionController>(*this);
    dropController = GetRequiredComponent<game::WeaponDropController>(*this);
    MarkerTrigger::OnPreInitialize();
}

void WeaponMarkerTrigger::OnDrop() {
    dropTime = Time::Now();
}

Box WeaponMarkerTrigger::GetBounds() const {
    return occlusionController->GetBounds();
}
Ref<Collider> WeaponMarkerTrigger::GetTrigger() const {
    return triggerBox;
}
Vector3 WeaponMarkerTrigger::GetScreenPoint() {
    return GetObject().Position() + markerOffset;
}

bool WeaponMarkerTrigger::IsWithin(float distance) const {
    return Vector3::Distance(CurrentCamera()->GetObject().Position(), GetObject().Position()) < distance;
}

bool WeaponMarkerTrigger::IsVisible() const {
    return Visibility() == VisibilityState::Visible && IsWithin(visibilityDistance);
}

bool WeaponMarkerTrigger::IsInPickArea() const {
    return dropController->WeaponId() != WeaponId::Bomb && IsVisible() && IsWithin(pickDistance);
}

bool WeaponMarkerTrigger::CanTake() const {
    return IsInPickArea() && (IsApproached() || CastHitEndPastTime() < lookDuration);
}

}  // namespace game
