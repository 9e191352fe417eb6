#include "engine/widgets/test_touch.h"

#include "engine/objects/loop.h"
#include "engine/widgets/rect_placement.h"

namespace game {

namespace {

constexpr float frameSeconds = 1.0f / 60;

}  // namespace

void TapAt(Vector2 pixels) {
    Input::FeedTouch(0, TouchPhase::Began, pixels);
    Input::FeedTouch(0, TouchPhase::Ended, pixels);
    for (int i = 0; i < 3; ++i) Loop::Step(frameSeconds);
}

void Tap(const Object& object) {
    const std::array<Vector3, 4> corners = RectPlacement::Of(const_cast<Object&>(object)).WorldCorners();
    TapAt(((corners[0] + corners[2]) / 2).XY());
}

void Swipe(Vector2 from, Vector2 to, int frames) {
    Input::FeedTouch(0, TouchPhase::Began, from);
    Loop::Step(frameSeconds);
    for (int i = 1; i <= frames; ++i) {
        Input::FeedTouch(0, TouchPhase::Moved, Vector2::Lerp(from, to, float(i) / float(frames)));
        Loop::Step(frameSeconds);
    }
    Input::FeedTouch(0, TouchPhase::Ended, to);
    Loop::Step(frameSeconds);
}

void PressKey(Key key) {
    Input::FeedKey(key, true);
    Loop::Step(frameSeconds);
    Input::FeedKey(key, false);
    Loop::Step(frameSeconds);
}

void TypeText(std::string_view text) {
    Input::FeedText(text);
    Loop::Step(frameSeconds);
}

}  // namespace game
