/*
 * Turns a drag into a slot by its length and angle from where the finger came down.
 * UpdateSelection serves both the preview during the drag and the final choice, and
 * currentSlotIndex keeps it from telling the same slot twice in a row.
 */
#include "hud/touch/item_select_area.h"

namespace game {

REGISTER_CLASS(ItemSelectArea);

namespace {

// -180 to 180; straight down is 180.
float AngleFromUp(Vector2 direction) {
    // The angle to the right decides the sign: for (-1, 0) it is 180, so 90 becomes -90.
    const float angle = Vector2::Angle({0, 1}, direction);
    return Vector2::Angle({1, 0}, direction) > 90 ? -angle : angle;
}

bool IsInSector(const ItemSelectArea::Sector& sector, float angle) {
    const float start = float(sector.StartAngle), end = float(sector.EndAngle);
    // A sector from 135 to -135 holds 170 and -170, but not 0.
    return end < start ? angle > start || angle < end : start < angle && angle < end;
}

}  // namespace

void ItemSelectArea::Sector::VisitFields(FieldVisitor& visit) {
    visit(FIELD(SlotIndex));
    visit(FIELD(StartAngle));
    visit(FIELD(EndAngle));
}

void ItemSelectArea::VisitFields(FieldVisitor& visit) {
    InteractableZone::VisitFields(visit);
    visit(FIELD(TriggerRadius));
    visit(FIELD(sectors));
    visit(FIELD(DefaultSelectedSlotIndex));
}

void ItemSelectArea::OnTouchDown(const TouchData& touch) {
    touchDownPosition = touch.LocalPosition();
    // No slot counts as told yet, so even slot 0 is told in the next frame.
    currentSlotIndex = -1;
    onTouchDownEvent();
}

void ItemSelectArea::OnTouchStayActive(const TouchData& touch) {
    UpdateSelection(touch, 0, onItemSelect);
}

void ItemSelectArea::OnTouchEnd(const TouchData& touch) {
    // The choice is told in any case.
    currentSlotIndex = -1;
    UpdateSelection(touch, DefaultSelectedSlotIndex, onItemSelected);
    currentSlotIndex = -1;
}

void ItemSelectArea::UpdateSelection(const TouchData& touch, int tapSlot, const Event<int>& event) {
    const Vector2 dragged = touch.LocalPosition() - touchDownPosition;
    if (dragged.Length() <= TriggerRadius) {
        // Here 0 marks the inside of the circle, whatever tapSlot is.
        if (currentSlotIndex == 0) return;
        event(tapSlot);
        currentSlotIndex = 0;
        return;
    }
    const float angle = AngleFromUp(dragged);
    // If no sector fits, currentSlotIndex stays, so coming back to the same sector tells nothing
    // new.
    for (const Sector& sector : sectors) {
        const int slot = sector.SlotIndex;
        if (slot == currentSlotIndex || !IsInSector(sector, angle)) continue;
        event(slot);
        currentSlotIndex = slot;
        return;
    }
}

}  // namespace game
