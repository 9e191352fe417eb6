/*
 * Sets the camera's field of view each frame from the followed player's weapon in hand and its
 * aiming state. A sight in use returns early with an eased approach; whatever falls through gets
 * the normal view at once. No progress is stored: the camera's present field of view is where the
 * next frame goes on.
 */
#include "player/camera/camera_scope_zoomer.h"

#include <cmath>

#include "core/world/component_extensions.h"
#include "engine/maths/maths.h"
#include "engine/objects/loop.h"
#include "player/guns/gun_controller.h"
#include "player/player_controller.h"
#include "player/weaponry_controller.h"

namespace game {

void CameraScopeZoomer::OnCreate() {
    camera = GetRequiredComponent<Camera>(*this);
    SetNotZoomed();
}

void CameraScopeZoomer::SetPlayerController(const Ref<PlayerController>& player) {
    playerController = player;
    // Drops at once a zoom that the former player's sight has left.
    SetNotZoomed();
}

void CameraScopeZoomer::OnFrame() {
    const Ref<WeaponController> weapon =
        playerController ? playerController->WeaponryController()->CurrentWeapon() : nullptr;
    if (weapon && weapon->WeaponType() == WeaponType::Gun) {
        // The cast is unchecked and relies on the weapon type tested just before.
        const auto& gun = static_cast<const GunController&>(*weapon);
        const SightType sight = gun.GunParameters()->SightType();
        const AimingState aiming = gun.CurrentAimingMode();
        if (sight == SightType::SniperScope && aiming == AimingState::Aiming)
            return Approach(ZoomedFieldOfView, 20);
        if (sight == SightType::CollimatorSight) {
            if (aiming == AimingState::Aiming || aiming == AimingState::StartingAiming)
                return Approach(ZoomedFieldOfView, 17);
            // Eases back only during this state; once it ends, the fall-through below sets the
            // exact value.
            if (aiming == AimingState::FinishingAiming) return Approach(_fov, 20);
        }
    }
    SetNotZoomed();
}

void CameraScopeZoomer::Approach(float degrees, float rate) {
    const float now = camera->FieldOfView();
    // Covers a share of what remains, so it slows towards the end: from 60 to 20 at rate 20, a
    // frame of 0.01 s goes a fifth of the way, to 52, the next to 45.6.
    if (std::abs(now - degrees) > 0.01f) camera->SetFieldOfView(Lerp(now, degrees, Time::Delta() * rate));
}

void CameraScopeZoomer::VisitFields(FieldVisitor& visit) {
    Component::VisitFields(visit);
    visit(FIELD(_fov));
}

REGISTER_CLASS(CameraScopeZoomer);

}  // namespace game
