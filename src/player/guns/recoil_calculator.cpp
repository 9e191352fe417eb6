/*
 * Works out how far a gun points beside the aim at a given time, from the record of the last shot
 * and the gun's curves. Evaluate overwrites progress and offset with values derived from lastShot,
 * and RegisterShot then stores these in a new lastShot. So shots chain, while looks between them
 * leave no trace on later results. A calculator with the same parameters that is given the same
 * lastShot therefore arrives at the same recoil.
 */
#include "player/guns/recoil_calculator.h"

#include <algorithm>

#include "engine/maths/quaternion.h"
#include "engine/maths/random.h"
#include "engine/text/format_text.h"

namespace game {

RecoilState RecoilCalculator::RegisterShot(float time) {
    // Must come first: it brings progress and offset up to this moment. The state returned is the
    // recoil before this shot's own kick, which shows only in later calls.
    RecoilState state = Evaluate(time);
    const float distance = Vector2::Distance(GetDeviation(Step() + progress), offset);
    // Degrees covered over the whole recoilAccelDuration, not per second. Taking the smaller of
    // the two keeps the offset from overshooting the pattern.
    const float speed = std::min(distance, parameters->RecoilParameters().maxApproachSpeed);
    lastShot = {offset, progress, time, distance > 0.00001f ? speed : 0};
    state.RelativeDispersion = RandomSpread();
    return state;
}

Vector2 RecoilCalculator::RandomSpread() {
    const float angle = Random::Range(0.0f, 360.0f);
    const Vector2 side = (Quaternion::AngleAxis(angle, Vector3::Forward) * Vector3::Up).XY();
    // The radius is drawn evenly, without a square root, so half of the points fall within radius
    // 0.5, a quarter of the area.
    return side * Random::Value();
}

std::string RecoilState::ToString() const {
    return FormatText(
        "XDeviation: {0}, YDeviation: {1}, AngleDispertion: {2}, RelativeDispersion: ({3}, {4})", XDeviation,
        YDeviation, AngleDispertion, RelativeDispersion.x, RelativeDispersion.y);
}

RecoilState RecoilCalculator::Evaluate(float time) {
    const RecoilParameters& recoil = parameters->RecoilParameters();
    const float sinceShot = time - lastShot.LastShotTime;
    const float reached = lastShot.Progress + Step();
    // Where the last shot leads the aim.
    const Vector2 way = (GetDeviation(reached) - lastShot.Offset).Normalized() * lastShot.ApproachSpeed;
    if (sinceShot < recoil.recoilAccelDuration) {
        const float part = sinceShot / recoil.recoilAccelDuration;
        progress = lastShot.Progress + recoil.recoilAccelerationCurve(part) * recoil.recoilAccelStep;
        offset = lastShot.Offset + way * part;
    } else {
        const float fallback = recoil.maxFallbackDuration * recoil.fallbackDurationCurve(reached);
        // With 0.1 s of acceleration and 0.4 s of fallback, 0.3 s after the shot gives the curve
        // 0.5. Without a fallback time all recoil is gone at once, and nothing is divided by zero.
        const float rest =
            fallback > 0 ? recoil.progressFallbackCurve((sinceShot - recoil.recoilAccelDuration) / fallback)
                         : 0;
        progress = reached * rest;
        offset = (lastShot.Offset + way) * rest;
    }
    return {offset.x, offset.y, recoil.relativeDispertionCurve(progress)};
}

Vector2 RecoilCalculator::GetDeviation(float patternProgress) const {
    const RecoilParameters& recoil = parameters->RecoilParameters();
    return {recoil.xAxisDeviation(patternProgress) * recoil.verticalRange,
            recoil.yAxisDeviation(patternProgress) * recoil.horizontalRange};
}

float RecoilCalculator::Step() const {
    const RecoilParameters& recoil = parameters->RecoilParameters();
    return recoil.recoilAccelerationCurve(1) * recoil.recoilAccelStep;
}

}  // namespace game
