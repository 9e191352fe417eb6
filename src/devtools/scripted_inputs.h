#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "player/player_inputs.h"

namespace game {

// What a player does, written down, so that a match goes the same way each time:
//
//     "walk 1.5, aim, shoot 0.5, turn=90 1, walk+crouch 2"
//
// Each step lasts its seconds, or one frame without them, and does one thing or several at once:
//
//     walk back left right crouch shoot action pickup    held throughout
//     jump reload aim drop inspect slot=3                in its first frame
//     turn=90 look=-20                                   so many degrees to the right, up, over the step
//     wait                                               nothing
class ScriptedInputs {
public:
    // Reads a script. FormatException for what isn't listed above.
    explicit ScriptedInputs(std::string_view script);

    // The inputs for a frame of so many seconds.
    PlayerInputs Next(float seconds);
    bool IsOver() const { return current == steps.size(); }

private:
    struct Step {
        PlayerInputs first;
        PlayerInputs later;
        // How fast the player turns, in degrees a second, or at once in a step without seconds.
        Vector2 turning;
        float seconds = 0;
    };
    static void Add(Step& step, std::string_view action);

    std::vector<Step> steps;
    size_t current = 0;
    float passed = 0;
};

}  // namespace game
