#include "engine/widgets/input.h"

#include <algorithm>

#include "engine/base/client.h"
#include "engine/objects/loop.h"
#include "engine/widgets/input_state.h"

namespace game {

namespace {

struct NamedKey {
    std::string_view name;
    Key key;
};
constexpr NamedKey namedKeys[] = {
    {"escape", Key::Escape},
    {"return", Key::Return},
    {"enter", Key::KeypadEnter},
    {"tab", Key::Tab},
    {"space", Key::Space},
    {"backspace", Key::Backspace},
    {"delete", Key::Delete},
    {"up", Key::Up},
    {"down", Key::Down},
    {"left", Key::Left},
    {"right", Key::Right},
    {"home", Key::Home},
    {"end", Key::End},
    {"left shift", Key::LeftShift},
    {"right shift", Key::RightShift},
    {"left ctrl", Key::LeftControl},
    {"right ctrl", Key::RightControl},
    {"left alt", Key::LeftAlt},
    {"right alt", Key::RightAlt},
    {"mouse 0", Key::MouseLeft},
    {"mouse 1", Key::MouseRight},
    {"mouse 2", Key::MouseMiddle},
};

// What a movement of one pixel counts on the mouse axes.
constexpr float mouseAxisStep = 0.012f;

bool IsKnown(Key key) {
    return key > Key::None && key < Key::Count;
}

}  // namespace

Input::State& Input::Get() {
    static constinit ClientLocal<State> state;
    return *state;
}

Input::State::State() {
    Loop::Add(FramePhase::Input, [this] { Sample(); });
}

void Input::State::Sample() {
    wentDown.reset();
    wentUp.reset();
    typed.clear();
    wheel = 0;
    mouseMovement = {};
    std::erase_if(touches, [](const Touch& touch) { return touch.phase >= TouchPhase::Ended; });
    for (Touch& touch : touches) {
        touch.phase = TouchPhase::Stationary;
        touch.movement = {};
    }

    std::vector<Fed> later;
    for (Fed& fed : queue) {
        switch (fed.kind) {
            case Fed::KeyChange:
                if (fed.down) typed.push_back({fed.key, ""});
                if (fed.down == held[size_t(fed.key)]) break;
                held[size_t(fed.key)] = fed.down;
                (fed.down ? wentDown : wentUp)[size_t(fed.key)] = true;
                break;
            case Fed::Text:
                typed.push_back({Key::None, std::move(fed.text)});
                break;
            case Fed::TouchChange: {
                // A finger has one phase in each frame; what comes after waits for the next one.
                const auto waits = [&](const Fed& other) { return other.finger == fed.finger; };
                if (std::any_of(later.begin(), later.end(), waits) || !TakeTouch(fed)) later.push_back(fed);
                break;
            }
            case Fed::Mouse:
                mouseMovement += fed.position - mouse;
                mouse = fed.position;
                break;
            case Fed::MouseMovement:
                mouseMovement += fed.position;
                break;
            case Fed::Wheel:
                wheel += fed.position.y;
                break;
        }
    }
    queue = std::move(later);
}

bool Input::State::TakeTouch(const Fed& fed) {
    const auto found = std::find_if(touches.begin(), touches.end(),
                                    [&](const Touch& touch) { return touch.finger == fed.finger; });
    if (found == touches.end()) {
        // The end of a finger that nobody knows tells nothing.
        if (fed.phase < TouchPhase::Ended)
            touches.push_back({fed.finger, fed.position, {}, TouchPhase::Began});
        return true;
    }
    Touch& touch = *found;
    if (touch.phase >= TouchPhase::Ended) return false;
    if (touch.phase == TouchPhase::Began) {
        if (fed.phase >= TouchPhase::Ended) return false;
        touch.position = fed.position;
        return true;
    }
    touch.movement += fed.position - touch.position;
    touch.position = fed.position;
    // Without an end in between, the same finger going down again is a movement.
    touch.phase = fed.phase == TouchPhase::Began ? TouchPhase::Moved : fed.phase;
    return true;
}

const std::vector<Touch>& Input::Touches() {
    return Get().touches;
}

bool Input::IsHeld(Key key) {
    return IsKnown(key) && Get().held[size_t(key)];
}
bool Input::WentDown(Key key) {
    return IsKnown(key) && Get().wentDown[size_t(key)];
}
bool Input::WentUp(Key key) {
    return IsKnown(key) && Get().wentUp[size_t(key)];
}

void Input::Take(Key key) {
    if (!IsKnown(key)) return;
    State& state = Get();
    for (State::Keys* const keys : {&state.held, &state.wentDown, &state.wentUp}) keys->reset(size_t(key));
}

Key Input::KeyByName(std::string_view name) {
    if (name.size() == 1) {
        const char code = name[0] >= 'A' && name[0] <= 'Z' ? char(name[0] - 'A' + 'a') : name[0];
        return code > ' ' && code < 127 ? Key(code) : Key::None;
    }
    for (const NamedKey& named : namedKeys) {
        if (named.name == name) return named.key;
    }
    return Key::None;
}

Vector2 Input::MousePosition() {
    return Get().mouse;
}
float Input::Wheel() {
    return Get().wheel;
}
Vector2 Input::Acceleration() {
    return Get().acceleration;
}
bool Input::IsMouseCaptured() {
    return Get().mouseCaptured;
}
void Input::SetMouseCaptured(bool value) {
    Get().mouseCaptured = value;
}
bool Input::WantsText() {
    return Get().wantsText;
}
Rect Input::TextArea() {
    return Get().textArea;
}

float Input::Axis(std::string_view name) {
    const auto between = [](Key low, Key lowToo, Key high, Key highToo) {
        return float(IsHeld(high) || IsHeld(highToo)) - float(IsHeld(low) || IsHeld(lowToo));
    };
    if (name == "Horizontal") return between(Key::A, Key::Left, Key::D, Key::Right);
    if (name == "Vertical") return between(Key::S, Key::Down, Key::W, Key::Up);
    if (name == "Mouse X") return Get().mouseMovement.x * mouseAxisStep;
    if (name == "Mouse Y") return Get().mouseMovement.y * mouseAxisStep;
    return 0;
}

void Input::FeedKey(Key key, bool down) {
    if (IsKnown(key)) Get().queue.push_back({.kind = State::Fed::KeyChange, .key = key, .down = down});
}
void Input::FeedText(std::string_view text) {
    Get().queue.push_back({.kind = State::Fed::Text, .text = std::string(text)});
}
void Input::FeedTouch(int finger, TouchPhase phase, Vector2 position) {
    Get().queue.push_back(
        {.kind = State::Fed::TouchChange, .finger = finger, .phase = phase, .position = position});
}
void Input::FeedMouse(Vector2 position) {
    Get().queue.push_back({.kind = State::Fed::Mouse, .position = position});
}
void Input::FeedMouseMovement(Vector2 pixels) {
    Get().queue.push_back({.kind = State::Fed::MouseMovement, .position = pixels});
}
void Input::FeedWheel(float steps) {
    Get().queue.push_back({.kind = State::Fed::Wheel, .position = {0, steps}});
}
void Input::FeedAcceleration(Vector2 value) {
    Get().acceleration = value;
}

void Input::ReleaseAll() {
    State& state = Get();
    for (size_t key = 0; key < state.held.size(); ++key) {
        if (state.held[key]) FeedKey(Key(key), false);
    }
    for (const Touch& touch : state.touches) FeedTouch(touch.finger, TouchPhase::Canceled, touch.position);
}

}  // namespace game
