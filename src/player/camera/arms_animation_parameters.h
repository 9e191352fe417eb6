#pragma once

#include "core/records/transform_tr.h"
#include "engine/maths/curve.h"
#include "engine/objects/object.h"

namespace game {

// How the first-person view and the steps of a player move: metres, seconds and degrees. The player's
// template may change any of it; what stands here is what has been played with.

// Where the camera swings to. It moves, so arms and weapon seem to go the other way.
struct OffsetPoints {
    enum { Rest, Up, Right, Down, Left, Running };

    // Six objects of the template, in this order.
    std::vector<Ref<Object>> point;
    // Their places and angles, once the player is made.
    std::vector<TransformTRS> pointTR;

    void VisitFields(FieldVisitor& visit) { visit(FIELD(point)); }
};

// How far it swings.
struct ArmsOffsetInfo {
    // How much of the swing is seen, by the speed of turning: 1 is the relative speed. A dip takes all of it.
    Curve offsetCoeffCurve = Curve::Linear({{0, 0}, {0.15f, 0.17f}, {0.5f, 0.5f}, {1, 0.7f}});
    float relativeSpeed = 400;

    // How the view goes up with a jump, and with a landing, which counts by the seconds of the fall.
    Curve jumpAnimCurve = Curve::Linear({{0, 0}, {0.28f, 1.1f}, {0.6f, 0.35f}, {1, 0}});
    float jumpDuration = 0.45f;
    // After a landing it comes back a little too far: arms and weapon have weight.
    Curve landAnimCurve = Curve::Linear({{0, 0}, {0.18f, 1.45f}, {0.45f, 0.1f}, {0.64f, -0.4f}, {1, 0}});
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
