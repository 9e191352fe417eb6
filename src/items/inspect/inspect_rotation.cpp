/*
 * Adds each frame's movement to the rotation that RotateTransform already has, so it stays as it
 * was left, and several moving fingers each add their own turn.
 */
#include "items/inspect/inspect_rotation.h"

#include "engine/assets/device_info.h"
#include "engine/widgets/input.h"

namespace game {

REGISTER_CLASS(InspectRotation);

void InspectRotation::OnFrame() {
    if (DeviceInfo::Current().isMobile) {
        for (const Touch& touch : Input::Touches()) {
            if (touch.phase == TouchPhase::Moved) Rotate(touch.movement);
        }
    } else if (Input::IsHeld(Key::MouseLeft)) {
        Rotate({Input::Axis("Mouse X"), Input::Axis("Mouse Y")});
    }
}

void InspectRotation::Rotate(Vector2 movement) {
    if (!RotateTransform) return;
    const Vector2 angles = movement * _rotationRate;
    // The new turn stands on the left, so it goes about fixed axes and not the thing's own. At a
    // rate of 3, a movement of 10 to the right gives -30 degrees about y.
    RotateTransform->SetRotation(Quaternion::Euler(angles.y, -angles.x, 0) * RotateTransform->Rotation());
}

void InspectRotation::VisitFields(FieldVisitor& visit) {
    visit(FIELD(_rotationRate));
}

}  // namespace game
