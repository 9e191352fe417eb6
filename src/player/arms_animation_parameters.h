#pragma once

#include "core/records/transform_tr.h"
#include "engine/maths/curve.h"

namespace game {

// How the first-person view and the steps of a player move: metres, seconds and degrees. The player's
// template may change any of it; what stands here is what has been played with.

// How the view swings. The camera moves, so arms and weapon seem to go the other way.
struct ArmsOffsetInfo {
    // The camera at full swing: turning right, left, down and up, and running ahead.
    TransformTR right{{0.012f, 0, 0}, {0, 1.6f, 0}};
    TransformTR left{{-0.012f, 0, 0}, {0, -1.6f, 0}};
    TransformTR down{{0, -0.008f, 0}, {1.4f, 0, 0}};
    TransformTR up{{0, 0.012f, 0}, {-1.8f, 0, 0}};
    TransformTR running{{0, 0, -0.010f}, {}};
    // The same at full speed to the right, which leans the weapon over; to the left it is mirrored.
    TransformTR sidestep{{0.006f, 0, 0}, {0, 0, 2.4f}};
    // Where a jump or a landing takes it.
    TransformTR dip{{0, 0.020f, -0.004f}, {-2.6f, 0, 0.8f}};

    // How much of the swing is seen, by the speed of turning: 1 is the relative speed.
    Curve offsetCoeffCurve = Curve::Linear({{0, 0}, {0.15f, 0.22f}, {0.5f, 0.7f}, {1, 1}});
    float relativeSpeed = 400;

    // How the view goes up with a jump, and with a landing, which counts by the seconds of the fall.
    Curve jumpAnimCurve = Curve::Linear({{0, 0}, {0.25f, 0.9f}, {0.6f, 0.4f}, {1, 0}});
    float jumpDuration = 0.45f;
    // After a landing it comes back a little too far: arms and weapon have weight.
    Curve landAnimCurve = Curve::Linear({{0, 0}, {0.16f, 1}, {0.45f, 0.15f}, {0.64f, -0.22f}, {1, 0}});
    float landDuration = 0.46f;
    Curve FallDurationMultCurve = Curve::Linear({{0, 0.3f}, {0.4f, 0.9f}, {1, 1.6f}});

    void VisitFields(FieldVisitor& visit);
};

// The rhythm of the steps. A cycle is two of them.
struct FootstepTraceParameters {
    float TracingStartMinSpeed = 1;
    // Cycles a second by the player's speed: alone in first and third person, and beside the walk animation,
    // which corrects it by at most so many cycles a second.
    Curve FootstepCycleSpeedCurveFPS = Curve::Linear({{1, 0.9f}, {5, 1.47f}});
    Curve FootstepCycleSpeedCurveTPS = Curve::Linear({{1, 0.9f}, {5, 1.47f}});
    Curve FootstepCycleSpeedCurve = Curve::Linear({{1, 0.9f}, {5, 1.47f}});
    float FootstepCycleCorrectorSpeed = 0.6f;
    // How long the animation isn't asked after each cycle.
    float DeadzoneDuration = 0.08f;

    void VisitFields(FieldVisitor& visit);
};

// How each step shakes the first-person view (view bobbing).
struct ArmsAnimationParametres {
    ArmsAnimationParametres();

    // How far the view goes over a cycle, in centimetres.
    Curve XAxisAnimtion;
    Curve YAxisAnimtion;
    Curve ZAxisAnimtion;
    // How much of the shaking is seen, by the seconds of walking.
    Curve ArmsShakingMultiplier = Curve::Linear({{0, 0}, {0.35f, 1}});

    void VisitFields(FieldVisitor& visit);
};

}  // namespace game
