#include "player/movement/movement_body.h"

#include "player/curved_value.h"

namespace game {

float MovementBody::HorizontalSpeed() const {
    const Vector3 velocity = GetVelocity();
    return Vector2{velocity.x, velocity.z}.Length();
}

float MovementBody::VerticalSpeed() const {
    return MeasuredVelocity().y;
}

Vector3 MovementBody::GetVelocity() const {
    return isSnapshotDriven ? snapshotVelocity : MeasuredVelocity();
}

Vector3 MovementBody::MeasuredVelocity() const {
    return lastDeltaTime < 0.00001f ? Vector3() : (position - previousPosition) / lastDeltaTime;
}

void MovementBody::ApplyDelay(const Curve& curve, float amount, float duration, float startTime) {
    delayCurve = curve;
    delayAmount = amount;
    delayDuration = duration;
    delayStartTime = startTime;
}

float MovementBody::GetDelayFactor(float time) const {
    if (!(delayDuration > time - delayStartTime)) return 1;
    return 1 - CurvedValue::EvaluateCurve(delayCurve, delayDuration, delayStartTime, time) * delayAmount;
}

void MovementBody::Reset() {
    const float kept = weaponSpeedFactor;
    *this = {};
    weaponSpeedFactor = kept;
}

}  // namespace game
