#include "engine/platform/frame_pace.h"

#include <SDL.h>

#include <algorithm>
#include <chrono>
#include <thread>
#include <utility>

#include "engine/base/client.h"
#include "engine/graphics/screen.h"
#include "engine/platform/frame_plan.h"

namespace game {

namespace {

struct Rate {
    int framesPerSecond = 60;
    // How many LoadingPaces there are at this moment.
    int loading = 0;
    bool isOnBeat = false;
    FramePlan plan;
};
constinit ClientLocal<Rate> rate;

}  // namespace

int FramePace::TargetRate() {
    return rate->framesPerSecond;
}
void FramePace::SetTargetRate(int framesPerSecond) {
    rate->framesPerSecond = std::max(framesPerSecond, 0);
}
int FramePace::CurrentRate() {
    return rate->loading > 0 ? 0 : rate->framesPerSecond;
}
void FramePace::SetOnBeat(bool value) {
    rate->isOnBeat = value;
}
FramePlan& FramePace::Plan() {
    return rate->plan;
}
double FramePace::Now() {
    return double(SDL_GetPerformanceCounter()) / double(SDL_GetPerformanceFrequency());
}

LoadingPace::LoadingPace() {
    // Enough for what shows that the game is still busy.
    if (rate->loading++ == 0) Screen::SetPictureInterval(0.1f);
}

LoadingPace::~LoadingPace() {
    if (--rate->loading == 0) Screen::SetPictureInterval(0);
}

FramePace::FramePace() : last(Now()) {
    Plan().Begin(last);
}

float FramePace::Next() {
    const int target = CurrentRate();
    Plan().SetPeriod(target > 0 ? 1.0 / target : 0, rate->isOnBeat);
    // The system wakes it up to 0.1 ms late, which the plan makes up for.
    std::this_thread::sleep_for(std::chrono::duration<double>(Plan().NextBegin() - Now()));
    const double now = Now();
    Plan().Begin(now);
    return float(now - std::exchange(last, now));
}

}  // namespace game
