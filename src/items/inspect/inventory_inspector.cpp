/*
 * Eases spin, tilt and swing towards what the finger asks for, and writes the model's rotation
 * from them each frame. Initialize comes first, as it stores the touch handler, aiming area and
 * camera that the rest relies on. Inspect then sets the target and its starting values, and until
 * then OnFrame does nothing. Within a frame the touches are handled before Turn reads the aiming
 * area.
 */
#include "items/inspect/inventory_inspector.h"

#include <cmath>

#include "engine/graphics/screen.h"
#include "engine/objects/loop.h"
#include "engine/render/camera.h"
#include "engine/widgets/input.h"
#include "engine/widgets/rect_placement.h"
#include "hud/touch/aiming_area.h"
#include "hud/touch/touch_handler.h"
#include "items/inspect/inventory_inspect_parameters.h"

namespace game {

REGISTER_CLASS(InventoryInspector);

// How fast values follow what is asked for, per second.
static constexpr float spinPace = 2;
static constexpr float tiltPace = 3;
static constexpr float backgroundPace = 6;

static void Ease(float& value, float towards, float pace, float seconds) {
    // Goes a share of the remaining way: at pace 2, a frame of 0.1 seconds takes 0 towards 10 as
    // far as 2. The clamp keeps a long frame from overshooting.
    value += (towards - value) * Clamp01(pace * seconds);
}

// The curve for the amount, to the same side.
static float Mirrored(const Curve& curve, float value) {
    return std::copysign(curve(std::abs(value)), value);
}

void InventoryInspector::Initialize(const Ref<RectPlacement>& interactiveArea,
                                    const Ref<AimingArea>& newAimingArea, const Ref<Camera>& newCamera,
                                    const Ref<RectPlacement>& newBackground) {
    aimingArea = newAimingArea;
    camera = newCamera;
    touchHandler = GetObject().Add<TouchHandler>();
    touchHandler->interactiveArea = interactiveArea;
    touchHandler->RegisterInteractableZone(aimingArea);
    touchHandler->Initialize();
    background = newBackground;
    // MoveBackground adds its offset to this resting place and not to the current one, so the
    // background can't drift away.
    backgroundBasePosition = background->GetObject().LocalPosition();
}

void InventoryInspector::Open() {
    const Ref<StateMachine> panel = _frontPanelAnimator->GetStateMachine();
    _frontPanelAnimator->SetStateMachine(nullptr);
    _frontPanelAnimator->SetStateMachine(panel);
}

void InventoryInspector::Inspect(const Ref<Object>& newTarget) {
    Open();
    // The trigger follows Open, which sets the panel's state machine anew.
    _frontPanelAnimator->SetTrigger("FadeOut");
    target = newTarget;
    parameters = target->Find<InventoryInspectParameters>();
    if (parameters) {
        spinSpeed = parameters->InitAngleSpeed();
        // Turn uses only one of the two: spinAngle for a model that spins, yawOffset for one that
        // is limited.
        spinAngle = yawOffset = parameters->InitAngle();
        speedFactor = parameters->Acceleration();
    } else {
        spinSpeed = _initYAngleSpeed;
        spinAngle = _initYAngle;
        speedFactor = 1;
    }
    // Each frame's rotation is built from this one and the current angles, not from the last
    // frame's rotation.
    baseRotation = target->LocalRotation();
    tiltAngle = 0;
}

// The target stays set, so OnFrame goes on turning the model after it is taken out.
void InventoryInspector::Remove() {
    if (target) target->SetParent(nullptr);
}

void InventoryInspector::OnFrame() {
    if (!target) return;
    touchHandler->Handle();
    Turn(Time::Delta());
    MoveBackground(Time::Delta());
}

void InventoryInspector::Turn(float seconds) {
    const bool isLimited = parameters && parameters->LimitYAxis();
    const float swipe = aimingArea->AimingAxis().x;
    Ease(spinSpeed, isLimited ? 0 : Mirrored(_targetYSpeedCurve, swipe) * speedFactor, spinPace, seconds);
    spinAngle += seconds * spinSpeed;

    // Since the finger went down.
    Vector2 drag;
    // As a share of the screen, a drag of 540 pixels on a width of 1080 counts 0.5. Without a
    // touch there is no drag, so tilt and swing ease back while the spin goes on from its angle.
    if (aimingArea->HasTouch())
        drag = (aimingArea->GetTouchData()->position - aimingArea->GetInitTouchData()->position) /
               Screen::Size();
    Ease(tiltAngle, Mirrored(_targetXDeviationCurve, drag.y), tiltPace, seconds);
    Ease(yawOffset, isLimited ? Mirrored(parameters->YAxisDeviation(), drag.x) : 0, tiltPace, seconds);

    const Quaternion turn = isLimited ? Quaternion::AngleAxis(-yawOffset, camera->GetObject().Up())
                                      : Quaternion::AngleAxis(-spinAngle, Vector3::Up);
    // The turn on the right acts within the model's base rotation. The tilt on the left comes
    // last, about the camera's right, so a vertical drag tilts the model the same way for the
    // viewer however far it has spun.
    target->SetRotation(Quaternion::AngleAxis(tiltAngle, camera->GetObject().Right()) *
                        (baseRotation * turn));
}

void InventoryInspector::MoveBackground(float seconds) {
    const Vector2 lean = Input::Acceleration();
    // With a largest offset of 20, a lean of 0.5 in x asks for -10.
    Ease(_currentBackgroundOffset.x, _backgroundMaxOffset.x * -lean.x, backgroundPace, seconds);
    Ease(_currentBackgroundOffset.y, _backgroundMaxOffset.y * lean.y, backgroundPace, seconds);
    background->GetObject().SetLocalPosition(backgroundBasePosition + _currentBackgroundOffset);
}

// Lets Remove be called by its name; other names go to the base class.
bool InventoryInspector::Invoke(std::string_view operation) {
    if (operation != "Remove") return Component::Invoke(operation);
    Remove();
    return true;
}

void InventoryInspector::VisitFields(FieldVisitor& visit) {
    visit(FIELD(_frontPanelAnimator));
    visit(FIELD(_targetYSpeedCurve));
    visit(FIELD(_targetXDeviationCurve));
    visit(FIELD(_backgroundMaxOffset));
    visit(FIELD(_currentBackgroundOffset));
    visit(FIELD(_initYAngleSpeed));
    visit(FIELD(_initYAngle));
}

}  // namespace game
