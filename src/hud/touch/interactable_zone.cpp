/*
 * Keeps the finger that a zone holds and turns its course into the virtual calls. A touch goes
 * from BeginTouch through ContinueTouch to OnTouchEnd and Release, and ReplaceTouch swaps the
 * finger in between. The finger's data is shared, so the rank and blocked values written here can
 * be read by others that hold the same finger.
 */
#include "hud/touch/interactable_zone.h"

#include <limits>

#include "engine/base/log.h"
#include "engine/widgets/rect_placement.h"

namespace game {

void InteractableZone::VisitFields(FieldVisitor& visit) {
    Component::VisitFields(visit);
    visit(FIELD(layer));
    visit(FIELD(blockTouch));
    visit(FIELD(areaActiveOnly));
    visit(FIELD(affectTouch));
    visit(FIELD(multitouchSupport));
    visit(FIELD(maxTouchRank));
    visit(FIELD(interactiveZone));
}

void InteractableZone::OnCreate() {
    if (!interactiveZone) Log::Error(Class().shortName, "No Rect Transform component found");
}

// A free zone gives the greatest int, so it compares as worse than any real rank.
int InteractableZone::CurrentTouchRank() const {
    return HasTouch() ? touchRank : std::numeric_limits<int>::max();
}

bool InteractableZone::Contains(const TouchData& touch) const {
    const std::array<Vector3, 4> corners = interactiveZone->WorldCorners();
    const Object& area = touch.interactiveArea->GetObject();
    const Vector3 low = area.PointToLocal(corners[0]);
    const Vector3 high = area.PointToLocal(corners[2]);
    const Vector2 point = touch.LocalPosition();
    return low.x <= point.x && point.x <= high.x && low.y <= point.y && point.y <= high.y;
}

void InteractableZone::Hold(const Finger& touch) {
    touchData = touch;
    // Counted before touchRank is read, so the zone's own hold is included: the first counting
    // zone on a finger of rank 0 gets 1.
    if (affectTouch) ++touch->rank;
    touch->blocked = blockTouch;
    touchRank = touch->rank;
}

void InteractableZone::TakeTouch(const Finger& touch) {
    Hold(touch);
    interactiveArea = touch->interactiveArea;
    activeTouchDataId = touch->id;
}

void InteractableZone::BeginTouch(const Finger& touch) {
    TakeTouch(touch);
    // A copy, since the shared data may change as the finger moves.
    initTouchData = std::make_shared<TouchData>(*touch);
    OnTouchDown(*touch);
}

void InteractableZone::ContinueTouch(const Finger& touch) {
    Hold(touch);
    if (touch->phase < TouchPhase::Ended && (!areaActiveOnly || Contains(*touch)))
        return OnTouchStayActive(*touch);
    // Release comes last, so that OnTouchEnd can still ask for the finger.
    OnTouchEnd(*touch);
    Release();
}

// initTouchData is left alone and still describes the finger that began the touch.
void InteractableZone::ReplaceTouch(const Finger& touch) {
    OnReplaceTouch(*touch);
    TakeTouch(touch);
}

void InteractableZone::EndTouch() {
    if (!HasTouch()) return;
    // This copy keeps the data alive during OnTouchEnd, even if the zone lets go of it meanwhile.
    const Finger touch = touchData;
    OnTouchEnd(*touch);
    Release();
}

void InteractableZone::Release() {
    touchData = nullptr;
    activeTouchDataId = -1;
}

}  // namespace game
