#pragma once

namespace game {

class FramePlan;

// Frame pacing: holds the frame rate by the beat of the display, if that is the rate or a multiple of it,
// else by the clock.
class FramePace {
public:
    // Frames per second of the current client: 60 unless set; 0 doesn't wait.
    static int TargetRate();
    static void SetTargetRate(int framesPerSecond);

    FramePace();
    // Waits until the next frame is due, and gives the seconds since the last one.
    float Next();

    // --- for the window ---

    // The frame rate in force: the target, or 0 while something loads.
    static int CurrentRate();
    // Says whether pictures wait for the display (vertical sync).
    static void SetOnBeat(bool value);
    // The plan, which is told of each picture in the time of this clock.
    static FramePlan& Plan();
    static double Now();

private:
    double last;
};

// While a LoadingPace lives, frames follow each other without a pause, and only a few of them are drawn:
// loading gets the time.
class LoadingPace {
public:
    LoadingPace();
    ~LoadingPace();
    LoadingPace(const LoadingPace&) = delete;
    LoadingPace& operator=(const LoadingPace&) = delete;
};

}  // namespace game
