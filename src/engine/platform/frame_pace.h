#pragma once

namespace game {

class FramePlan;

// Holds the frame rate: by the beat of the display, if that is the rate or a multiple of it, else by the clock.
class FramePace {
public:
    // Frames per second of the current client: 60 unless set; 0 doesn't wait.
    static int TargetRate();
    static void SetTargetRate(int framesPerSecond);

    FramePace();
    // Waits until the next frame is due, and gives the seconds since the last one.
    float Next();

    // --- for the window ---

    // The target; 0 while something loads.
    static int CurrentRate();
    // Whether pictures wait for the display.
    static void SetOnBeat(bool value);
    // Is told of each picture, in the time of this clock.
    static FramePlan& Plan();
    static double Now();

private:
    double last;
};

// While one of them lives, frames follow each other without a pause, and only a few of them are drawn:
// loading gets the time.
class LoadingPace {
public:
    LoadingPace();
    ~LoadingPace();
    LoadingPace(const LoadingPace&) = delete;
    LoadingPace& operator=(const LoadingPace&) = delete;
};

}  // namespace game
