#include "engine/platform/frame_plan.h"

#include <gtest/gtest.h>

#include <cmath>
#include <random>

namespace game {
namespace {

// What a player has of some seconds of frames, after the first few.
struct Seen {
    double rate = 0;
    // The share of all beats without a new picture.
    double missed = 0;
    // Seconds from the beginning of a frame until it is seen.
    double age = 0;
};

// Frames on a display with so many beats a second, or one that holds no pictures.
Seen Play(double rate, double beats, double work, bool isHeld = true) {
    FramePlan plan;
    std::mt19937 random(1);
    double now = 0.003, shown = 0, age = 0, first = 0;
    int frames = 0;
    constexpr double warmUp = 5, length = 20;
    while (now < warmUp + length) {
        plan.SetPeriod(1 / rate, true);
        now = std::max(now, plan.NextBegin()) + 1e-5 * double(random() % 10);
        const double begin = now;
        plan.Begin(now);
        now += work * (0.9 + 0.001 * double(random() % 100));
        plan.Complete(now);
        // The next beat after the last picture has had its time.
        if (isHeld) now = std::ceil(std::max(now, shown + 1 / rate - 1e-4) * beats) / beats;
        shown = now;
        plan.Show(now);
        if (now < warmUp) continue;
        if (frames++ == 0) first = now;
        age += now - begin;
    }
    const double seconds = now - first;
    return {(frames - 1) / seconds, 1 - (frames - 1) / seconds / rate, age / frames};
}

TEST(FramePlan, FramesBeginAsLateAsTheirWorkAllows) {
    const struct {
        double rate, beats, work;
        double age;
    } cases[] = {{60, 60, 0.004, 0.0065},
                 {60, 120, 0.004, 0.0065},
                 {30, 60, 0.010, 0.0125},
                 {144, 144, 0.003, 0.0055},
                 // There is no time to spare.
                 {60, 60, 0.014, 0.0168}};
    for (const auto& test : cases) {
        const Seen seen = Play(test.rate, test.beats, test.work);
        EXPECT_NEAR(seen.rate, test.rate, 0.01 * test.rate) << test.rate << " of " << test.beats;
        EXPECT_LT(seen.missed, 0.01) << test.rate << " of " << test.beats;
        EXPECT_LT(seen.age, test.age) << test.rate << " of " << test.beats;
    }
}

TEST(FramePlan, HoldsTheRateByItselfWhenTheDisplayDoesNot) {
    EXPECT_NEAR(Play(60, 60, 0.004, false).rate, 60, 0.5);
    EXPECT_NEAR(Play(30, 60, 0.004, false).rate, 30, 0.5);
}

}  // namespace
}  // namespace game
