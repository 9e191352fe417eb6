/*
 * Extends a button's state change to its label, fading the text's tint with the button's own
 * colours and timing.
 */
#include "ui/button_ex.h"

namespace game {

REGISTER_CLASS(ButtonEx);

const Ref<Text>& ButtonEx::GetText() {
    if (!_text) _text = GetObject().FindInChildren<Text>(true);
    return _text;
}

void ButtonEx::OnCreate() {
    Button::OnCreate();
    GetText();
}

void ButtonEx::ShowState(ControlState state, bool instant) {
    Button::ShowState(state, instant);
    if (!GetObject().IsActive() || GetTransition() != Transition::Tint || !GetText()) return;
    const ControlColours& colours = Colours();
    const Colour& colour = colours.Of(state == ControlState::Selected ? ControlState::Normal : state);
    // The multiplier applies to alpha, too: at 2, a colour {0, 0, 1, 0.25} becomes the tint {0, 0,
    // 2, 0.5}.
    const float times = colours.multiplier;
    _text->CrossFadeColour(colour * Colour{times, times, times, times}, instant ? 0 : colours.fadeSeconds,
                           true, true);
}

}  // namespace game
