#include "player/guns/recoil_calculator.h"

#include <algorithm>

namespace game {

RecoilState RecoilCalculator::RegisterShot(float time) {
    const RecoilState state = Evaluate(time);
    const float distance = Vector2::Distance(GetDeviation(Step() + progress), offset);
    const float speed = std::min(distance, parameters->RecoilParameters().maxApproachSpeed);
    lastShot = {offset, progress, time, distance > 0.00001f ? speed : 0};
    return state;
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
