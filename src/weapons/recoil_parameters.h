#pragma once

#include "engine/maths/curve.h"
#include "engine/objects/fields.h"

namespace game {

// How a gun kicks. Each shot takes its recoil further along a pattern, from 0 to 1; at rest it comes back.
struct RecoilParameters {
    // Degrees that a deviation of 1 means.
    float horizontalRange = 0;
    float verticalRange = 0;
    // The pattern: up and down, and to the sides.
    Curve xAxisDeviation;
    Curve yAxisDeviation;
    // How far a shot takes it, over the time of the acceleration, 0 to 1; its last value times the step is
    // the whole.
    Curve recoilAccelerationCurve;
    // Which part of the longest way back it takes, by how far it is.
    Curve fallbackDurationCurve;
    // Seconds.
    float maxFallbackDuration = 0;
    // Degrees of spread by how far it is.
    Curve relativeDispertionCurve;
    // Which part of the kick the view shares.
    float cameraDeviationCoeff = 0.4f;
    // Degrees that a shot can move the aim at most.
    float maxApproachSpeed = 2;
    // Seconds.
    float recoilAccelDuration = 0;
    float recoilAccelStep = 0;
    // From 1 to 0 over the way back.
    Curve progressFallbackCurve;

    void VisitFields(FieldVisitor& visit);
};

}  // namespace game
