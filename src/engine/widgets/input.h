#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/maths/maths.h"

namespace game {

// Keys have fixed codes, which may be stored. Printable ones have the code of their lower-case character.
// clang-format off
enum class Key : int {
    None = 0,
    Backspace = 8,
    Tab = 9,
    Return = 13,
    Escape = 27,  // the back key of phones
    Space = 32,
    Digit0 = '0', Digit1, Digit2, Digit3, Digit4, Digit5, Digit6, Digit7, Digit8, Digit9,
    A = 'a', B, C, D, E, F, G, H, I, J, K, L, M, N, O, P, Q, R, S, T, U, V, W, X, Y, Z,
    Delete = 127,
    Up = 256, Down, Left, Right, Home, End, PageUp, PageDown, Insert,
    KeypadEnter,
    LeftShift, RightShift, LeftControl, RightControl, LeftAlt, RightAlt,
    F1, F2, F3, F4, F5, F6, F7, F8, F9, F10, F11, F12,
    MouseLeft = 300, MouseRight, MouseMiddle,
    Count,
};

// clang-format on

enum class TouchPhase { Began = 0, Moved = 1, Stationary = 2, Ended = 3, Canceled = 4 };

// One finger on the screen in this frame. A finger may vanish without Ended, and ids are used again.
struct Touch {
    int finger = 0;
    // The finger's place in pixels from the lower left corner.
    Vector2 position;
    // Pixels moved since the last frame.
    Vector2 movement;
    TouchPhase phase = TouchPhase::Began;
};

// What the player's hands do, sampled once for each frame of the current client. The platform feeds it; so do
// tests.
class Input {
public:
    static const std::vector<Touch>& Touches();

    // A key or mouse button: held now, went down in this frame, went up in this frame. All may hold for a
    // short press.
    static bool IsHeld(Key key);
    static bool WentDown(Key key);
    static bool WentUp(Key key);
    // Whoever has acted on a key takes it from everybody else, until it is pressed again.
    static void Take(Key key);
    // "r", "1", "escape", "left shift"; None for an unknown name.
    static Key KeyByName(std::string_view name);

    static Vector2 MousePosition();
    // Steps of the wheel in this frame.
    static float Wheel();
    // "Horizontal" and "Vertical" from the keys (-1 to 1), "Mouse X" and "Mouse Y" as movement. 0 for others.
    static float Axis(std::string_view name);
    // The acceleration of the device, its weight included, in parts of gravity: {0, -1} while it is held
    // upright. 0 without a sensor.
    static Vector2 Acceleration();

    // Whether the pointer is gone, and only the mouse's movement counts, without any border: for looking
    // around. Widgets don't get its clicks.
    static bool IsMouseCaptured();
    static void SetMouseCaptured(bool value);

    // Whether a text field is being edited: the platform shows the keyboard.
    static bool WantsText();
    // Where the text field is that is being edited, in pixels from the lower left corner: the keyboard must
    // not cover it.
    static Rect TextArea();

    // --- for the platform and for tests; seen from the next frame on, in this order ---

    static void FeedKey(Key key, bool down);
    static void FeedText(std::string_view text);
    static void FeedTouch(int finger, TouchPhase phase, Vector2 position);
    static void FeedMouse(Vector2 position);
    // Feeds the movement of a mouse that has no position, since it is captured.
    static void FeedMouseMovement(Vector2 pixels);
    static void FeedWheel(float steps);
    static void FeedAcceleration(Vector2 value);
    // Lets go of every key and button that is held: another window has the keyboard.
    static void ReleaseAll();

private:
    friend class PointerDispatcher;
    struct State;
    static State& Get();
};

}  // namespace game
