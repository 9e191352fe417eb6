#pragma once

#include "engine/maths/curve.h"
#include "engine/objects/fields.h"

namespace game {

// A curve of the game's settings with its scale and length. Times are seconds on one clock that the user
// chooses.
struct CurvedValue {
    // The shape, over 0 to 1.
    Curve curve;
    // Applied by ValueBlender, and by nobody else.
    float multiplier = 1;
    float duration = 1;
    // The id under which CurveRegistry knows it; -1 when it doesn't.
    int32_t id = -1;
    // When the curve began, for who evaluates it by itself. Isn't stored.
    float StartTime = 0;

    float Evaluate(float time) const { return EvaluateCurve(curve, duration, StartTime, time); }

    // How far a curve that began at a time has come. One without a duration is at its end.
    static float EvaluateCurve(const Curve& curve, float duration, float startTime, float time) {
        return curve(duration > 0 ? (time - startTime) / duration : 1);
    }

    void VisitFields(FieldVisitor& visit) {
        visit(FIELD(curve));
        visit(FIELD(multiplier));
        visit(FIELD(duration));
        visit(FIELD(id));
    }
};

}  // namespace game
