#include "player/camera/camera_scope_zoomer.h"

#include <cmath>

#include "core/world/component_extensions.h"
#include "engine/maths/maths.h"
#include "engine/objects/loop.h"
#include "player/player_controller.h"
#include "player/weapons/weaponry_controller.h"

namespace game {

void CameraScopeZoomer::OnCreate() {
    camera = GetRequiredComponent<Camera>(*this);
    SetNotZoomed();
}

void CameraScopeZoomer::SetPlayerController(const Ref<PlayerController>& player) {
    playerController = player;
    SetNotZoomed();
}

void CameraScopeZoomer::OnFrame() {
    SetNotZoomed();
}

void CameraScopeZoomer::Approach(float degrees, float rate) {
    const float now = camera->FieldOfView();
    if (std::abs(now - degrees) > 0.01f) camera->SetFieldOfView(Lerp(now, degrees, Time::Delta() * rate));
}

void CameraScopeZoomer::VisitFields(FieldVisitor& visit) {
    Component::VisitFields(visit);
    visit(FIELD(_fov));
}

REGISTER_CLASS(CameraScopeZoomer);

}  // namespace game
