#pragma once

#include "engine/maths/vector.h"
#include "engine/objects/object.h"

namespace game {

// What a finger or the mouse does, as the widgets are told.
struct PointerEvent {
    static constexpr int LeftButton = -1;
    static constexpr int RightButton = -2;

    // The finger's id, or the mouse button.
    int pointer = 0;
    // The pointer's place in pixels from the lower left corner of the screen.
    Vector2 position{};
    // Where the pointer went down.
    Vector2 pressPosition{};
    // Pixels moved since the last event of this pointer.
    Vector2 movement{};
    // The object whose graphic was hit when it went down.
    Ref<Object> pressed{};
    bool isDragging = false;
};

// A component that implements one of the handlers below gets their events from the moment it is added: those
// of the graphics on its object, and those below it that nobody nearer to the graphic takes. What an
// operation throws is logged.

class PointerDownHandler {
public:
    virtual ~PointerDownHandler() = default;
    virtual void OnPointerDown(const PointerEvent& event) = 0;
};

// Told when the pointer goes up, wherever it is by then, if the object was told of it going down.
class PointerUpHandler {
public:
    virtual ~PointerUpHandler() = default;
    virtual void OnPointerUp(const PointerEvent& event) = 0;
};

// Told of a click: down and up on the same object, without a drag in between that somebody took.
class PointerClickHandler {
public:
    virtual ~PointerClickHandler() = default;
    virtual void OnPointerClick(const PointerEvent& event) = 0;
};

class DragHandler {
public:
    virtual ~DragHandler() = default;
    virtual void OnDragBegin(const PointerEvent& event) {}
    virtual void OnDrag(const PointerEvent& event) = 0;
    virtual void OnDragEnd(const PointerEvent& event) {}
};

// Told when the mouse comes over the object or leaves it; a finger does so when it goes down and up.
class PointerHoverHandler {
public:
    virtual ~PointerHoverHandler() = default;
    virtual void OnPointerEnter(const PointerEvent& event) = 0;
    virtual void OnPointerExit(const PointerEvent& event) = 0;
};

// Told of steps of the mouse wheel, positive away from the player.
class WheelHandler {
public:
    virtual ~WheelHandler() = default;
    virtual void OnWheel(const PointerEvent& event, float steps) = 0;
};

class SelectHandler {
public:
    virtual ~SelectHandler() = default;
    virtual void OnSelected() {}
    virtual void OnDeselected() {}
};

// The keyboard focus: the one object that has the attention, a text field being edited or the control last
// touched.
class Selection {
public:
    // The object that is selected; missing when nothing is.
    static Ref<Object> Current();
    // Selects an object: tells the old one, then the new one. None selects nothing. Does nothing while a
    // selection is changing.
    static void Select(const Ref<Object>& object);
    static bool IsChanging();
};

}  // namespace game
