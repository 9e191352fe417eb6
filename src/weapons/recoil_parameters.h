#pragma once

#include "engine/maths/curve.h"
#include "engine/objects/fields.h"

namespace game {

// The recoil pattern of a gun: how it kicks. Each shot takes its recoil further along the pattern, from 0 to
// 1; at rest it comes back. RecoilCalculator follows it.
struct RecoilParameters {
    // How many degrees a deviation of 1 means.
    float horizontalRange = 0;
    float verticalRange = 0;
    // The pattern: up and down, and to the sides.
    Curve xAxisDeviation;
    Curve yAxisDeviation;
    // How far a shot takes the recoil, over the time of the acceleration, 0 to 1; its last value times the
    // step is the whole.
    Curve recoilAccelerationCurve;
    // Which part of the longest way back the recoil takes, by how far it is.
    Curve fallbackDurationCurve;
    // The longest way back, in seconds.
    float maxFallbackDuration = 0;
    // The spread in degrees, by how far the recoil is.
    Curve relativeDispertionCurve;
    // Which part of the kick the view shares.
    float cameraDeviationCoeff = 0.4f;
    // How far a shot can move the aim at most, in degrees.
    float maxApproachSpeed = 2;
    // The time of the acceleration, in seconds.
    float recoilAccelDuration = 0;
    float recoilAccelStep = 0;
    // What is left of the recoil over the way back, from 1 to 0.
    Curve progressFallbackCurve;

    void VisitFields(FieldVisitor& visit);
};

}  // namespace game
