#include "hud/touch/touch_handler.h"

#include <algorithm>

#include "core/log/tagged_logger.h"
#include "engine/assets/device_info.h"
#include "engine/objects/loop.h"
#include "engine/widgets/rect_placement.h"
#include "hud/touch/interactable_zone.h"

namespace game {

namespace {

bool HasEnded(const TouchData& touch) {
    return touch.phase >= TouchPhase::Ended;
}

}  // namespace

void TouchHandler::Initialize() {
    if (!interactiveArea) return LoggerOf<TouchHandler>().Error("No InteractiveArea assigned");
    SortZones();
}

void TouchHandler::RegisterInteractableZone(const Ref<InteractableZone>& zone) {
    interactableZoneList.push_back(zone);
    SortZones();
}

void TouchHandler::SortZones() {
    std::stable_sort(
        interactableZoneList.begin(), interactableZoneList.end(),
        [](const Ref<InteractableZone>& a, const Ref<InteractableZone>& b) { return a->layer > b->layer; });
}

void TouchHandler::Handle() {
    CollectTouches();
    DispatchTouches();
    // Each has been seen once with its end.
    std::erase_if(touches, [](const Finger& touch) { return HasEnded(*touch); });
}

void TouchHandler::ReleaseLifted() {
    std::erase_if(touches, [](const Finger& known) {
        return std::ranges::none_of(Input::Touches(), [&](const Touch& touch) {
            return touch.finger == known->fingerId && touch.phase < TouchPhase::Ended;
        });
    });
    for (const Ref<InteractableZone>& zone : interactableZoneList) {
        if (zone->HasTouch() && !FindTouchById(zone->activeTouchDataId)) zone->EndTouch();
    }
}

TouchHandler::Finger TouchHandler::MakeTouch(int fingerId, Vector2 position, TouchPhase phase) {
    const Finger touch = std::make_shared<TouchData>();
    touch->position = position;
    touch->time = Time::Now();
    touch->phase = phase;
    touch->fingerId = fingerId;
    touch->id = nextTouchId++;
    touch->interactiveArea = interactiveArea;
    newTouches.push_back(touch);
    return touch;
}

void TouchHandler::CollectTouches() {
    newTouches.clear();
    std::vector<Finger> current;
    for (const Touch& touch : Input::Touches()) {
        const auto known = std::find_if(touches.begin(), touches.end(),
                                        [&](const Finger& other) { return other->fingerId == touch.finger; });
        if (known == touches.end()) {
            // One that goes already was for somebody else, such as a menu that it has closed.
            if (touch.phase < TouchPhase::Ended)
                current.push_back(MakeTouch(touch.finger, touch.position, touch.phase));
            continue;
        }
        (*known)->position = touch.position;
        (*known)->phase = touch.phase;
        current.push_back(*known);
    }
    if (DeviceInfo::Current().platform == Platform::Unknown) CollectMouse(current);
    touches = std::move(current);
    for (const Finger& touch : touches) {
        touch->rank = 0;
        touch->blocked = false;
    }
}

void TouchHandler::CollectMouse(std::vector<Finger>& current) {
    const bool released = Input::WentUp(Key::MouseLeft);
    if (Input::WentDown(Key::MouseLeft)) {
        mouseTouch = MakeTouch(-1, Input::MousePosition(), TouchPhase::Began);
    } else if (!released && !Input::IsHeld(Key::MouseLeft)) {
        mouseTouch = nullptr;
    } else if (mouseTouch) {
        mouseTouch->position = Input::MousePosition();
        mouseTouch->phase = released ? TouchPhase::Ended : TouchPhase::Moved;
    }
    if (mouseTouch) current.push_back(mouseTouch);
}

TouchHandler::Finger TouchHandler::FindTouchById(int id) const {
    const auto found =
        std::find_if(touches.begin(), touches.end(), [&](const Finger& touch) { return touch->id == id; });
    return found == touches.end() ? nullptr : *found;
}

void TouchHandler::DispatchTouches() {
    for (const Ref<InteractableZone>& zone : interactableZoneList) {
        if (!zone->IsActive()) continue;
        if (zone->multitouchSupport) {
            OfferToMultitouch(*zone);
        } else {
            OfferToSingle(*zone);
        }
    }
}

void TouchHandler::OfferToSingle(InteractableZone& zone) {
    if (zone.HasTouch()) {
        if (const Finger held = FindTouchById(zone.activeTouchDataId)) return zone.ContinueTouch(held);
        return zone.EndTouch();
    }
    for (const Finger& touch : newTouches) {
        if (!touch->blocked && touch->rank <= zone.maxTouchRank && zone.Contains(*touch))
            return zone.BeginTouch(touch);
    }
}

void TouchHandler::OfferToMultitouch(InteractableZone& zone) {
    // A new finger that fewer zones want than the present one.
    Finger best;
    for (const Finger& touch : newTouches) {
        if (touch->blocked || touch->rank >= zone.CurrentTouchRank() || !zone.Contains(*touch)) continue;
        if (!best || touch->rank < best->rank) best = touch;
    }
    if (best) return zone.HasTouch() ? zone.ReplaceTouch(best) : zone.BeginTouch(best);
    if (!zone.HasTouch()) return;

    const Finger held = FindTouchById(zone.activeTouchDataId);
    if (held && !HasEnded(*held)) return zone.ContinueTouch(held);
    // Another finger that is there already takes over.
    for (const Finger& touch : touches) {
        if (!touch->blocked && !HasEnded(*touch) && zone.Contains(*touch)) return zone.ReplaceTouch(touch);
    }
    zone.EndTouch();
}

}  // namespace game
