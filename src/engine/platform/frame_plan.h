#pragma once

#include <cstddef>
#include <vector>

namespace game {

// Plans when frames begin, in numbers alone: seconds of any clock.
//
// Frames whose pictures wait for the beat of a display begin as late as their usual work allows, so that they
// show what the player did last. Others follow each other at an even pace.
class FramePlan {
public:
    // Seconds from frame to frame; 0 doesn't wait.
    void SetPeriod(double seconds, bool isOnBeat);
    // When the next frame shall begin. It may be too late for that.
    double NextBegin();

    // What has happened: the frame has begun, its picture is complete, and the display has taken it.
    void Begin(double now);
    void Complete(double now);
    void Show(double now) { shown = now; }
    // Whether to wait for the device before a picture is called complete, as long as there is time for that:
    // so all of its work is known.
    bool IsMeasuring() const;

private:
    // Whether the display holds the pictures until its beat.
    bool IsHeld() const;
    // The seconds of work that the last frames took, but for the few that took longest.
    double UsualWork() const;

    double period = 0;
    bool isOnBeat = false;
    // Early frames, less those in time. With many of them nothing holds the pictures: the display's beat
    // doesn't count.
    int earlyFrames = 0;

    double began = 0;
    double due = 0;
    double shown = -1;
    std::vector<double> works;
    size_t nextWork = 0;
    // Until when frames have no time to spare.
    double busyUntil = 0;
};

}  // namespace game
