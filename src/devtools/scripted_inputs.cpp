/*
 * Turns a written script into player inputs, frame by frame. The constructor splits it into steps,
 * and Add fills each with two sets of inputs: one for its first frame and one for the rest. Next
 * picks the set, adds the turn for the frame and moves on when the step's time is up. Errors in
 * the script show at construction, before anything is played.
 */
#include "devtools/scripted_inputs.h"

#include <algorithm>
#include <map>

#include "engine/base/error.h"
#include "engine/text/number_text.h"
#include "engine/text/split_text.h"

namespace game {

static float ReadNumber(std::string_view text) {
    const auto number = ParseFloatInvariant(text);
    if (!number) throw FormatException("There should be a number: " + std::string(text));
    return float(*number);
}

ScriptedInputs::ScriptedInputs(std::string_view script) {
    for (const std::string& part : SplitText(script, ',')) {
        const std::string text(TrimText(part));
        // In "walk 1.5" the blank is at 4: the actions are before it and the seconds after.
        // Without a blank, the whole text is actions and the seconds stay 0.
        const size_t blank = text.find(' ');
        Step step;
        if (blank != std::string::npos) step.seconds = ReadNumber(TrimText(text.substr(blank)));
        for (const std::string& action : SplitText(text.substr(0, blank), '+')) Add(step, action);
        // Follows all the actions, so that the whole angle is known: turn=90 over 2 seconds
        // becomes 45 a second. Without seconds it remains the full angle.
        if (step.seconds > 0) step.turning = step.turning / step.seconds;
        steps.push_back(step);
    }
}

void ScriptedInputs::Add(Step& step, std::string_view action) {
    struct Action {
        void (*set)(PlayerInputs&);
        // Whether the action is held for the whole step or belongs to its first frame alone.
        bool lasts;
    };
    static const std::map<std::string_view, Action> actions{
        {"walk", {[](PlayerInputs& inputs) { inputs.Vertical = 1; }, true}},
        {"back", {[](PlayerInputs& inputs) { inputs.Vertical = -1; }, true}},
        {"left", {[](PlayerInputs& inputs) { inputs.Horizontal = -1; }, true}},
        {"right", {[](PlayerInputs& inputs) { inputs.Horizontal = 1; }, true}},
        {"crouch", {[](PlayerInputs& inputs) { inputs.Crouch = true; }, true}},
        {"shoot", {[](PlayerInputs& inputs) { inputs.Fire = true; }, true}},
        {"action", {[](PlayerInputs& inputs) { inputs.Action = true; }, true}},
        {"pickup", {[](PlayerInputs& inputs) { inputs.Pickup = true; }, true}},
        {"jump", {[](PlayerInputs& inputs) { inputs.Jump = true; }, false}},
        {"reload", {[](PlayerInputs& inputs) { inputs.Reload = true; }, false}},
        {"aim", {[](PlayerInputs& inputs) { inputs.Aim = true; }, false}},
        {"drop", {[](PlayerInputs& inputs) { inputs.Drop = true; }, false}},
        {"inspect", {[](PlayerInputs& inputs) { inputs.Inspect = true; }, false}},
        {"wait", {[](PlayerInputs&) {}, false}},
    };
    const size_t equals = action.find('=');
    const std::string_view name = action.substr(0, equals);
    // Names with a number and names without are kept apart, so "walk=2" and a bare "turn" both end
    // at the exception below.
    if (equals != std::string_view::npos) {
        const float number = ReadNumber(action.substr(equals + 1));
        // Goes into the first frame only, and a fraction is cut off.
        if (name == "slot") return void(step.first.Slot = int(number));
        if (name == "turn") return void(step.turning.y = number);
        if (name == "look") return void(step.turning.x = number);
    } else if (const auto found = actions.find(name); found != actions.end()) {
        found->second.set(step.first);
        if (found->second.lasts) found->second.set(step.later);
        return;
    }
    throw FormatException("Nobody can do this: " + std::string(action));
}

PlayerInputs ScriptedInputs::Next(float seconds) {
    if (IsOver()) return {};
    const Step& step = steps[current];
    // No time passed marks the first frame. A frame of 0 seconds in a timed step leaves it so, and
    // the next counts as first again.
    PlayerInputs inputs = passed == 0 ? step.first : step.later;
    // The last frame turns only for the time left: a step of 1 second in frames of 0.3 uses 0.3,
    // 0.3, 0.3 and about 0.1.
    inputs.AimDelta = step.turning * (step.seconds > 0 ? std::min(seconds, step.seconds - passed) : 1);
    passed += seconds;
    // A step without seconds ends after one frame. Time beyond the end isn't carried over, so 0.2
    // seconds in frames of 0.125 take 0.25.
    if (passed >= step.seconds) {
        ++current;
        passed = 0;
    }
    return inputs;
}

}  // namespace game
