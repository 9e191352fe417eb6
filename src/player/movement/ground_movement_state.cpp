/*
 * Holds what states on the ground share: turning input into motion, noticing when to fall or jump,
 * and telling the animator which way the body goes. A state clears the motion before it calls
 * MoveOnGround, which only adds to it.
 */
#include "player/movement/ground_movement_state.h"

#include <algorithm>
#include <cmath>

#include "engine/maths/maths.h"
#include "player/angle_math.h"
#include "player/movement/movement_controller.h"
#include "player/movement/movement_modifiers.h"
#include "player/movement/movement_state_machine.h"

namespace game {

void GroundMovementState::MoveOnGround() {
    const float dt = DeltaTime();
    const Vector2 missing = body.inputDirection - body.smoothedDirection;
    const Vector2 step = missing.Normalized() * (parameters.moveDirectionChangeSpeed * dt);
    // Takes the input itself once a step would go past it; otherwise the direction would swing to
    // and fro around its goal.
    body.smoothedDirection =
        step.Length() > missing.Length() ? body.inputDirection : body.smoothedDirection + step;

    body.targetSpeed = parameters.speedDefault * body.speedMultiplier;
    body.worldMoveDirection = controller.MovementDirector().DirectionToWorld(
        {body.smoothedDirection.x, 0, body.smoothedDirection.y});
    // Weapon and delay slow the motion but stay out of targetSpeed.
    const float speed = body.targetSpeed * body.weaponSpeedFactor * body.GetDelayFactor(Time());
    body.motion += body.worldMoveDirection * (speed * dt);
    // Small steps down are fallen on foot.
    const float falling = std::min(body.VerticalSpeed(), 0.0f);
    body.motion.y += (falling - MovementModifiers::Current->Gravity * dt) * dt;

    if (!IsGrounded()) {
        stateMachine.Fall();
    } else if (CmdParameters().jump && !controller.IsTouching()) {
        stateMachine.Jump();
    }
}

// The ray lets small drops pass as ground. For a body 1.8 high with its centre in the middle, it
// starts 0.54 below the centre and ends 0.94 below the feet.
bool GroundMovementState::IsGrounded() const {
    if (characterMover.IsGrounded() || controller.IsTouching()) return true;
    const Vector3 centre = controller.MovementDirector().PointToWorld(characterMover.Centre());
    return Physics::CastRay(centre - Vector3::Up * (characterMover.Height() * 0.3f), -Vector3::Up, 1.3f)
        .has_value();
}

void GroundMovementState::UpdateAnimatorMoveDirection() {
    const Vector3 velocity = body.GetVelocity();
    const Vector3 level{velocity.x, 0, velocity.z};
    const float angle = -AngleMath::SignedAngle(controller.CharacterTransform().Forward(), level,
                                                controller.MovementDirector().Up()) *
                        DegreesToRadians;
    // Running straight ahead at the default speed gives (0, 1), at half of it (0, 0.5).
    const Vector2 seen =
        Vector2{std::sin(angle), std::cos(angle)} * (level.Length() / parameters.speedDefault);
    body.animatorMoveDirection += (seen - body.animatorMoveDirection) * Clamp01(10 * DeltaTime());
}

// Eases the character's own yaw back to that of its parent, the shorter way round. At 0.02 s a
// step, 30 degrees become 27; the last degree is left alone.
void GroundMovementState::ApplyCharacterYaw() {
    Object& character = controller.CharacterTransform();
    Vector3 angles = character.LocalAngles();
    const float missing = DeltaAngle(angles.y, 0);
    if (std::abs(missing) <= 1) return;
    angles.y += missing * Clamp01(5 * DeltaTime());
    character.SetLocalAngles(angles);
}

}  // namespace game
