/*
 * Builds the default curves of the step shake and lists the fields of three parameter structs by
 * name for a visitor. The curves are sine waves laid through keys, set in the constructor, so a
 * visitor that writes fields replaces them afterwards.
 */
#include "player/camera/arms_animation_parameters.h"

#include <numbers>

namespace game {

namespace {

// Swings to the height and as far below, so many times between 0 and 1.
Curve Wave(float height, int rounds) {
    static constexpr float values[] = {0, 1, 0, -1};
    // The steepest climb of height * sin(2 * pi * rounds * t). Keys sit at quarter turns, where
    // the cosine is the next entry of the table: Wave(0.5f, 2) gives nine keys, 1/8 apart.
    const float slope = float(2 * std::numbers::pi) * float(rounds) * height;
    std::vector<Curve::Key> keys;
    for (int i = 0; i <= 4 * rounds; ++i) {
        const float at = values[(i + 1) % 4] * slope;
        keys.push_back({float(i) / float(4 * rounds), values[i % 4] * height, at, at});
    }
    return Curve(std::move(keys));
}

}  // namespace

// A cycle is two steps, so two rounds repeat with each step, while the single round on X swings to
// opposite sides for left and right.
ArmsAnimationParametres::ArmsAnimationParametres()
    : XAxisAnimtion(Wave(1.2f, 1)), YAxisAnimtion(Wave(0.5f, 2)), ZAxisAnimtion(Wave(0.4f, 2)) {}

void ArmsOffsetInfo::VisitFields(FieldVisitor& visit) {
    visit(FIELD(offsetCoeffCurve));
    visit(FIELD(relativeSpeed));
    visit(FIELD(jumpAnimCurve));
    visit(FIELD(jumpDuration));
    visit(FIELD(landAnimCurve));
    visit(FIELD(landDuration));
    visit(FIELD(FallDurationMultCurve));
}

void FootstepTraceParameters::VisitFields(FieldVisitor& visit) {
    visit(FIELD(TracingStartMinSpeed));
    visit(FIELD(FootstepCycleSpeedCurveFPS));
    visit(FIELD(FootstepCycleSpeedCurveTPS));
    visit(FIELD(FootstepCycleSpeedCurve));
    visit(FIELD(FootstepCycleCorrectorSpeed));
    visit(FIELD(DeadzoneDuration));
}

void ArmsAnimationParametres::VisitFields(FieldVisitor& visit) {
    visit(FIELD(XAxisAnimtion));
    visit(FIELD(YAxisAnimtion));
    visit(FIELD(ZAxisAnimtion));
    visit(FIELD(ArmsShakingMultiplier));
}

}  // namespace game
