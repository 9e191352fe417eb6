#pragma once

#include <bitset>
#include <string>
#include <vector>

#include "engine/widgets/input.h"

namespace game {

// What Input keeps for one client.
struct Input::State {
    // What was fed and has not been seen in a frame yet.
    struct Fed {
        enum Kind { KeyChange, Text, TouchChange, Mouse, MouseMovement, Wheel } kind;
        Key key = Key::None;
        bool down = false;
        std::string text{};
        int finger = 0;
        TouchPhase phase = TouchPhase::Began;
        Vector2 position{};
    };
    // Keys and texts in the order in which they were typed, for the text field that is being edited.
    struct Typed {
        Key key;
        std::string text;
    };
    using Keys = std::bitset<size_t(Key::Count)>;

    State();
    void Sample();
    bool TakeTouch(const Fed& fed);

    std::vector<Fed> queue;
    std::vector<Touch> touches;
    Keys held;
    Keys wentDown;
    Keys wentUp;
    std::vector<Typed> typed;
    Vector2 mouse;
    Vector2 mouseMovement;
    float wheel = 0;
    Vector2 acceleration;
    bool wantsText = false;
    Rect textArea;
    bool mouseCaptured = false;
};

}  // namespace game
