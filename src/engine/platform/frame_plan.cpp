#include "engine/platform/frame_plan.h"

#include <algorithm>
#include <array>
#include <functional>

namespace game {

// How many frames tell what is usual, and how many of them may take longer.
static constexpr size_t knownWorks = 120;
static constexpr size_t outliers = 2;
// Seconds between the end of the usual work and the beat.
static constexpr double reserve = 0.0015;
// More of a period than that is too much to wait for.
static constexpr double mostWork = 0.75;
// Seconds until it is tried again.
static constexpr double busyTime = 60;
static constexpr int mostEarlyFrames = 30;

void FramePlan::SetPeriod(double seconds, bool onBeat) {
    if (seconds == period && onBeat == isOnBeat) return;
    period = seconds;
    isOnBeat = onBeat;
    earlyFrames = 0;
    works.clear();
    busyUntil = 0;
}

double FramePlan::NextBegin() {
    // A late frame doesn't make the next ones early.
    due = std::max(due + period, began);
    if (!IsHeld() || shown < began || period == 0) return due;
    due = shown;
    if (works.size() == knownWorks) due += std::max(0.0, period - UsualWork() - reserve);
    return due;
}

void FramePlan::Begin(double now) {
    if (IsHeld()) earlyFrames = now - began < 0.95 * period ? earlyFrames + 1 : std::max(0, earlyFrames - 1);
    began = now;
}

bool FramePlan::IsHeld() const {
    return isOnBeat && earlyFrames < mostEarlyFrames;
}

bool FramePlan::IsMeasuring() const {
    return IsHeld() && began >= busyUntil;
}

void FramePlan::Complete(double now) {
    if (!IsMeasuring()) return;
    if (works.size() < knownWorks) {
        works.push_back(now - began);
    } else {
        works[nextWork] = now - began;
        nextWork = (nextWork + 1) % knownWorks;
    }
    if (works.size() > outliers && UsualWork() > mostWork * period) {
        works.clear();
        busyUntil = now + busyTime;
    }
}

double FramePlan::UsualWork() const {
    std::array<double, outliers + 1> longest;
    std::ranges::partial_sort_copy(works, longest, std::greater());
    return longest.back();
}

}  // namespace game
