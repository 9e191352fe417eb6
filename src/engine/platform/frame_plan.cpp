#include "engine/platform/frame_plan.h"

#include <algorithm>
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
    const bool isHeld = isOnBeat && earlyFrames < mostEarlyFrames && shown >= began;
    if (!isHeld || period == 0) return due;
    due = shown;
    if (works.size() == knownWorks) due += std::max(0.0, period - UsualWork() - reserve);
    return due;
}

void FramePlan::Begin(double now) {
    if (isOnBeat && earlyFrames < mostEarlyFrames)
        earlyFrames = now - began < 0.95 * period ? earlyFrames + 1 : std::max(0, earlyFrames - 1);
    began = now;
}

bool FramePlan::IsMeasuring() const {
    return isOnBeat && earlyFrames < mostEarlyFrames && began >= busyUntil;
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
    std::vector<double> sorted = works;
    const auto usual = sorted.begin() + outliers;
    std::nth_element(sorted.begin(), usual, sorted.end(), std::greater());
    return *usual;
}

}  // namespace game
