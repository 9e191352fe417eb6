#pragma once

#include <string_view>

#include "engine/objects/component.h"
#include "engine/widgets/input.h"

namespace game {

// A player's hand for tests: these feed the input and step the loop until the widgets have been told.

// Puts a finger on the centre of an object's rectangle and lifts it. What lies above it gets the tap instead.
void Tap(const Object& object);
template <class T>
void Tap(const Ref<T>& component) {
    Tap(component->GetObject());
}
void TapAt(Vector2 pixels);
// Drags from one point of the screen to another, in some frames.
void Swipe(Vector2 from, Vector2 to, int frames = 10);
// Presses and releases a key.
void PressKey(Key key);
// Types into the text field that is being edited.
void TypeText(std::string_view text);

}  // namespace game
