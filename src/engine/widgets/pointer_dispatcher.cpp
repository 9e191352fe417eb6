/*
 * Turns touches, mouse input and the back key into calls on the widgets' handler interfaces. Run
 * first serves the edited text field and the back key, then ends the presses of vanished fingers,
 * then passes on touches and the mouse. Down fixes the targets of a press, each the nearest object
 * upward from the hit that runs such a handler; Move and Up find the press by its pointer and use
 * them again. Handlers may change presses, hovering or the selection while they are told, so the
 * lists are updated first and copies are passed on.
 */
#include "engine/widgets/pointer_dispatcher.h"

#include <algorithm>
#include <limits>

#include "engine/base/client.h"
#include "engine/base/log.h"
#include "engine/graphics/screen.h"
#include "engine/objects/loop.h"
#include "engine/widgets/back_handler.h"
#include "engine/widgets/canvas_list.h"
#include "engine/widgets/control.h"
#include "engine/widgets/input_field.h"
#include "engine/widgets/input_state.h"
#include "engine/widgets/scroll_area.h"

namespace game {

namespace {

// How far a pointer moves before it drags, as a share of the screen's height.
constexpr float dragThreshold = 0.01f;
// In canvas units: what is smaller is pressed by fingers beside it, too.
constexpr float fingerSize = 100;

// Calls an operation on every running component of an object that implements the interface.
template <class Handler, class F>
bool Tell(const Ref<Object>& object, F&& call) {
    if (!object || !object->IsActive()) return false;
    bool told = false;
    for (const Ref<Handler>& handler : object->FindAll<Handler>()) {
        // The interfaces don't derive from Component, hence the cast across. What one handler
        // throws is caught here, so the next ones are still told.
        Component* component = dynamic_cast<Component*>(handler.OrNull());
        if (!component || !component->IsRunning()) continue;
        told = true;
        try {
            call(*handler);
        } catch (...) {
            Log::Unhandled(component->Class().shortName, std::current_exception());
        }
    }
    return told;
}

// Walks from the object itself up through its parents to the first with a running handler; without
// one the result is empty. The cast by reference demands that every handler is a component.
template <class Handler>
Ref<Object> FindUpward(Ref<Object> object) {
    for (; object; object = object->Parent()) {
        for (const Ref<Handler>& handler : object->FindAll<Handler>()) {
            if (dynamic_cast<Component&>(*handler).IsRunning()) return object;
        }
    }
    return nullptr;
}

Ref<Object> ObjectAt(Vector2 pixels) {
    const Ref<Graphic> hit = Canvas::HitTest(pixels);
    return hit ? Ref<Object>(&hit->GetObject()) : nullptr;
}

// How far a point lies beside a graphic, in canvas units. Infinite beyond the reach of a finger.
float FingerDistance(const Graphic& graphic, Vector2 pixels) {
    constexpr float none = std::numeric_limits<float>::infinity();
    Vector2 point;
    if (!graphic.Placement().ScreenToLocal(pixels, point)) return none;
    const Rect area = graphic.Placement().Area();
    const Vector2 beside{std::max({area.x - point.x, point.x - area.Right(), 0.0f}),
                         std::max({area.y - point.y, point.y - area.Top(), 0.0f})};
    // A side shorter than fingerSize reaches out by half of what it lacks: a width of 60 reaches
    // 20 units to each side, so 15 beside it counts and 25 doesn't. A side of 100 or more reaches
    // no further than itself.
    const bool isReached = beside.x <= std::max(0.0f, (fingerSize - area.width) / 2) &&
                           beside.y <= std::max(0.0f, (fingerSize - area.height) / 2);
    return isReached ? beside.x + beside.y : none;
}

// A finger that hits nothing to press means the nearest small control beside it.
Ref<Object> ObjectUnderFinger(Vector2 pixels) {
    const Ref<Object> hit = ObjectAt(pixels);
    const Ref<Object> pressed = FindUpward<PointerDownHandler>(hit);
    // Only a scroll area that takes the press, or nothing at all, leaves room for a search; any
    // other taker keeps the hit.
    if (FindUpward<PointerClickHandler>(hit) || (pressed && !pressed->Find<ScrollArea>())) return hit;
    Ref<Object> nearest = hit;
    float least = std::numeric_limits<float>::infinity();
    CanvasList& list = CanvasList::Get();
    const std::vector<CanvasList::Entry>& entries = list.Entries();
    // What lies below the hit is covered by it.
    for (size_t i = entries.size(); i-- > 0 && &entries[i].graphic->GetObject() != hit.OrNull();) {
        const CanvasList::Entry& entry = entries[i];
        if (!entry.takesPointer || !entry.graphic->IsPointerTarget()) continue;
        const float distance = FingerDistance(*entry.graphic, pixels);
        const Ref<Object> object(&entry.graphic->GetObject());
        // The loop goes from the top down, so a tie stays with the upper one, and an infinite
        // distance is never below least. The graphic must sit on the clickable object itself, not
        // on something inside it, like a label in a button.
        if (distance >= least || !list.IsInsideMasks(entry.mask, pixels) ||
            FindUpward<PointerClickHandler>(object) != object)
            continue;
        least = distance;
        nearest = object;
    }
    return nearest;
}

Ref<Object> ObjectUnder(int pointer, Vector2 pixels) {
    return pointer >= 0 ? ObjectUnderFinger(pixels) : ObjectAt(pixels);
}

bool CoversScreen(const Graphic& graphic) {
    const RectPlacement& placement = graphic.Placement();
    return placement.ContainsScreenPoint({1, 1}) &&
           placement.ContainsScreenPoint(Screen::Size() - Vector2{1, 1});
}

// Looks from above, as far down as a finger can reach.
Ref<Object> BackTarget() {
    const std::vector<CanvasList::Entry>& entries = CanvasList::Get().Entries();
    for (size_t i = entries.size(); i-- > 0;) {
        const Graphic& graphic = *entries[i].graphic;
        if (!entries[i].takesPointer || !graphic.IsPointerTarget()) continue;
        // Asked before the cover test, so that a graphic over the whole screen can lead to a
        // handler itself; without one it hides those below.
        if (const Ref<Object> target = FindUpward<BackHandler>(Ref<Object>(&graphic.GetObject())))
            return target;
        if (CoversScreen(graphic)) return nullptr;
    }
    return nullptr;
}

}  // namespace

PointerDispatcher& PointerDispatcher::Get() {
    static constinit ClientLocal<PointerDispatcher> dispatcher;
    return *dispatcher;
}

PointerDispatcher::PointerDispatcher() {
    Input::Get();
    Loop::Add(FramePhase::PointerEvents, [this] { Run(); });
}

void PointerDispatcher::Run() {
    HandleKeyboard();
    HandleBackKey();

    // A finger may vanish without an end.
    const std::vector<Touch> touches = Input::Touches();
    // Backwards, because Up erases from the list. A touch that only begins now is a new one under
    // an old id: it doesn't keep the old press alive, which is cancelled before the new one goes
    // down.
    for (size_t i = presses.size(); i-- > 0;) {
        const int pointer = presses[i].event.pointer;
        const auto isIt = [&](const Touch& touch) {
            return touch.finger == pointer && touch.phase != TouchPhase::Began;
        };
        if (pointer >= 0 && std::none_of(touches.begin(), touches.end(), isIt))
            Up(pointer, presses[i].event.position, true);
    }
    for (const Touch& touch : touches) {
        if (touch.phase == TouchPhase::Began) Down(touch.finger, touch.position);
        if (touch.phase == TouchPhase::Moved) Move(touch.finger, touch.position);
        if (touch.phase >= TouchPhase::Ended)
            Up(touch.finger, touch.position, touch.phase == TouchPhase::Canceled);
    }

    HandleMouseButton(PointerEvent::LeftButton, Key::MouseLeft);
    HandleMouseButton(PointerEvent::RightButton, Key::MouseRight);
    if (Input::IsMouseCaptured() && touches.empty()) return Hover(nullptr, {});
    const Vector2 position = Input::MousePosition();
    // A resting mouse isn't tested again: an object that appears under it is entered with the next
    // movement, wheel step or press.
    if (touches.empty() && (position != mouse || Input::Wheel() != 0)) {
        mouse = position;
        const PointerEvent event{
            .pointer = PointerEvent::LeftButton, .position = position, .pressPosition = position};
        const Ref<Object> hit = ObjectAt(position);
        Hover(hit, event);
        if (const float steps = Input::Wheel(); steps != 0) {
            Tell<WheelHandler>(FindUpward<WheelHandler>(hit),
                               [&](WheelHandler& handler) { handler.OnWheel(event, steps); });
        }
    }
}

void PointerDispatcher::HandleKeyboard() {
    InputField* field = selected ? selected->Find<InputField>().OrNull() : nullptr;
    if (field && field->IsEditing()) {
        // A copy, so the loop holds even if handling a key changes the list. The field is checked
        // again for each key, since the one before may have ended the edit or removed the field.
        const std::vector<Input::State::Typed> typed = Input::Get().typed;
        for (const Input::State::Typed& each : typed) {
            try {
                if (!field->IsMissing() && field->IsEditing()) field->HandleKey(each.key, each.text);
            } catch (...) {
                Log::Unhandled(field->Class().shortName, std::current_exception());
            }
        }
    }
    // Looked up anew, because the keys may have changed the selection.
    field = selected ? selected->Find<InputField>().OrNull() : nullptr;
    Input::Get().wantsText = field && field->IsEditing();
    if (!Input::WantsText()) return;
    const std::array<Vector3, 4> corners = RectPlacement::Of(*field).WorldCorners();
    Input::Get().textArea = {corners[0].x, corners[0].y, corners[2].x - corners[0].x,
                             corners[2].y - corners[0].y};
}

// Tells one BackHandler of the back key, after the text fields, which take the key while they are edited.
void PointerDispatcher::HandleBackKey() {
    if (!Input::WentUp(Key::Escape)) return;
    if (const Ref<Object> target = BackTarget()) {
        // Taken only when there is a target; otherwise the key stays for others to read.
        Input::Take(Key::Escape);
        Tell<BackHandler>(target, [](BackHandler& handler) { handler.OnBack(); });
    }
}

void PointerDispatcher::HandleMouseButton(int pointer, Key key) {
    const Vector2 position = Input::MousePosition();
    // In this order a press and release within one frame still give both. Capturing the mouse
    // stops new presses, while one already held goes on to its end.
    if (Input::WentDown(key) && !Input::IsMouseCaptured()) Down(pointer, position);
    if (Find(pointer)) Move(pointer, position);
    if (Input::WentUp(key)) Up(pointer, position, false);
}

PointerDispatcher::Press* PointerDispatcher::Find(int pointer) {
    // A pointer has at most one press, as Down ends an older one first. The result points into the
    // list and must not be used once a press is added or erased.
    const auto found = std::find_if(presses.begin(), presses.end(),
                                    [&](const Press& press) { return press.event.pointer == pointer; });
    return found == presses.end() ? nullptr : &*found;
}

void PointerDispatcher::Down(int pointer, Vector2 position) {
    if (Find(pointer)) Up(pointer, position, true);
    const Ref<Object> hit = ObjectUnder(pointer, position);
    Press press;
    press.event = {.pointer = pointer, .position = position, .pressPosition = position, .pressed = hit};
    press.clickTarget = FindUpward<PointerClickHandler>(hit);
    press.downTarget = FindUpward<PointerDownHandler>(hit);
    press.dragTarget = FindUpward<DragHandler>(hit);

    Hover(hit, press.event);
    // Whoever had the attention loses it before anybody learns of the press. A button that only the end of an
    // edit brings to life was grey when it was pressed, and isn't clicked.
    const auto takesInput = [&] {
        const Ref<Control> control = press.clickTarget ? press.clickTarget->Find<Control>() : nullptr;
        return control && control->TakesInput();
    };
    const bool tookInput = takesInput();
    const Ref<Object> selectable = FindUpward<SelectHandler>(hit);
    if (selected && selectable != selected) Selection::Select(nullptr);
    // False only when the control refused input before the deselection and takes it now. A click
    // target that refuses both times, or has no Control, keeps its chance of a click.
    press.mayClick = tookInput || !takesInput();
    presses.push_back(press);
    Tell<PointerDownHandler>(press.downTarget,
                             [&](PointerDownHandler& handler) { handler.OnPointerDown(press.event); });
}

void PointerDispatcher::Move(int pointer, Vector2 position) {
    Press* press = Find(pointer);
    if (!press || press->event.position == position) return;
    press->event.movement = position - press->event.position;
    press->event.position = position;
    if (!press->dragTarget) return;

    // Measured from where the pointer went down: on a screen 1080 pixels high a drag begins at
    // 10.8 pixels.
    const bool begins = !press->event.isDragging && Vector2::Distance(position, press->event.pressPosition) >=
                                                        dragThreshold * float(Screen::Height());
    if (begins) {
        press->event.isDragging = true;
        // An object that takes both drags and clicks can still be clicked after a drag that ends
        // on it.
        if (press->dragTarget != press->clickTarget) press->mayClick = false;
    }
    if (!press->event.isDragging) return;
    // Copies: what is called may end the press.
    const PointerEvent event = press->event;
    const Ref<Object> target = press->dragTarget;
    if (begins) {
        // A control that is left behind by the drag is no longer pressed.
        if (press->downTarget != target) {
            // Emptied before the call, so that Up doesn't tell it a second time.
            const Ref<Object> left = std::exchange(press->downTarget, nullptr);
            Tell<PointerUpHandler>(left, [&](PointerUpHandler& handler) { handler.OnPointerUp(event); });
        }
        Tell<DragHandler>(target, [&](DragHandler& handler) { handler.OnDragBegin(event); });
    }
    // The move that begins a drag is told twice, as OnDragBegin and as OnDrag. Its movement is
    // just the last step, not the way since the press.
    Tell<DragHandler>(target, [&](DragHandler& handler) { handler.OnDrag(event); });
}

void PointerDispatcher::Up(int pointer, Vector2 position, bool canceled) {
    // Brings the last position to the drag, and may even begin one. The handlers it calls may end
    // the press, hence the search afterwards.
    Move(pointer, position);
    Press* found = Find(pointer);
    if (!found) return;
    // Copied and removed before anyone is told, so a handler can't end the same press again. The
    // order is then up, click, end of drag; cancelling leaves out only the click.
    const Press press = *found;
    presses.erase(presses.begin() + (found - presses.data()));

    const PointerEvent& event = press.event;
    Tell<PointerUpHandler>(press.downTarget, [&](PointerUpHandler& handler) { handler.OnPointerUp(event); });
    // A release over another child of the same target still clicks, as both lead upward to it. For
    // fingers the reach beside small controls counts here, too.
    if (!canceled && press.mayClick && press.clickTarget &&
        FindUpward<PointerClickHandler>(ObjectUnder(pointer, position)) == press.clickTarget) {
        Tell<PointerClickHandler>(press.clickTarget,
                                  [&](PointerClickHandler& handler) { handler.OnPointerClick(event); });
    }
    if (event.isDragging)
        Tell<DragHandler>(press.dragTarget, [&](DragHandler& handler) { handler.OnDragEnd(event); });
    if (pointer >= 0) Hover(nullptr, event);
}

void PointerDispatcher::Hover(const Ref<Object>& hit, const PointerEvent& event) {
    std::vector<Ref<Object>> now;
    for (Ref<Object> at = hit; at; at = at->Parent()) now.push_back(at);
    // The list holds the hit object and its ancestors, inner ones first. Moving between two
    // buttons of one panel tells the buttons but not the panel, which is in both lists. The list
    // is replaced before anyone is told, so a nested call compares with the new state.
    const std::vector<Ref<Object>> before = std::exchange(hovered, now);
    const auto has = [](const std::vector<Ref<Object>>& list, const Ref<Object>& object) {
        return std::find(list.begin(), list.end(), object) != list.end();
    };
    for (const Ref<Object>& object : before) {
        if (object && !has(now, object))
            Tell<PointerHoverHandler>(object, [&](auto& handler) { handler.OnPointerExit(event); });
    }
    for (const Ref<Object>& object : now) {
        if (object && !has(before, object))
            Tell<PointerHoverHandler>(object, [&](auto& handler) { handler.OnPointerEnter(event); });
    }
}

Ref<Object> Selection::Current() {
    return PointerDispatcher::Get().selected;
}
bool Selection::IsChanging() {
    return PointerDispatcher::Get().selecting;
}

void Selection::Select(const Ref<Object>& object) {
    PointerDispatcher& dispatcher = PointerDispatcher::Get();
    if (dispatcher.selecting || dispatcher.selected == object) return;
    dispatcher.selecting = true;
    // Current already gives the new object while the old one is told. Tell catches what the
    // handlers throw, so the flag is lowered again below.
    const Ref<Object> before = std::exchange(dispatcher.selected, object);
    Tell<SelectHandler>(before, [](SelectHandler& handler) { handler.OnDeselected(); });
    Tell<SelectHandler>(object, [](SelectHandler& handler) { handler.OnSelected(); });
    dispatcher.selecting = false;
}

}  // namespace game
