#pragma once

#include <functional>

namespace game {

// The steps of a frame that other modules hook into, in the order in which they come. The loop itself runs
// what stands between them.
enum class FramePhase {
    Input,          // touches, keys, mouse are sampled; pause and focus are told
    RoomReceive,    // the room service delivers
                    // the main queue runs
    BeforePhysics,  // only in frames that have physics steps
    Simulate,       // once per physics step, after the physics-step hooks
    AfterPhysics,   // in every frame
    PointerEvents,  // text edits end, then pointer events are delivered
                    // OnStart, OnFrame, routines
    Animate,        // animators write bones, their events are raised
    BeforeLate,     // queued late callbacks
                    // OnLateFrame
    RoomSend,       // state streams are written, what is queued is sent
                    // destroyed objects are removed
    Layout,         // rectangles are laid out
    Draw,
    // routines that wait for the end of the frame
    EndOfFrame,
    Count
};

// The frame loop (game loop) of the current client. Whoever owns the client drives it, at any speed:
//
//     Loop::Step(1.0f / 60);
class Loop {
public:
    // Runs one frame that took this many seconds of real time.
    static void Step(float seconds);
    // Frames of 1/60 s until the condition holds, at most this many. False when it never did.
    static bool StepUntil(const std::function<bool()>& condition, int maxFrames = 600);

    // Runs an action in that phase of every frame, in the order of adding; what it throws is logged.
    static void Add(FramePhase phase, std::function<void()> action);

    // Tells every component that the application is paused, or has the focus, in the next frame's input
    // phase.
    static void Pause(bool paused);
    static void Focus(bool focused);
    // Tells every component now, then ends the loop: QuitRequested is true from here on.
    static void Quit();
    static bool QuitRequested();

private:
    friend class Component;
    friend class Object;
    friend class Scenes;
    friend class Time;
    struct State;
    static State& Get();
};

// The clocks of the current client. They stand still within a frame.
class Time {
public:
    // Scaled seconds since the start.
    static float Now();
    static float Delta();
    static float UnscaledNow();
    static float UnscaledDelta();
    // How fast the scaled clock runs: 1 unless set, less for slow motion.
    static float Scale();
    static void SetScale(float scale);
    static int FrameCount();

    // Seconds of one physics step (fixed timestep): 0.02 by default.
    static float PhysicsDelta();
    // Above 0.
    static void SetPhysicsDelta(float seconds);
    // How much of the next physics step has passed, 0 to 1.
    static float PhysicsPart();
};

}  // namespace game
