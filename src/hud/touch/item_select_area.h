#pragma once

#include <vector>

#include "engine/base/event.h"
#include "hud/touch/interactable_zone.h"

namespace game {

// Chooses a slot by the direction of a short drag: down on the area, out of a small circle, up.
class ItemSelectArea : public InteractableZone {
public:
    // The slot of all directions between two angles, ends excluded. Degrees, 0 upward, 90 to the right, -90
    // to the left. One whose end is smaller than its start goes through 180.
    struct Sector {
        int SlotIndex = 0;
        int StartAngle = 0;
        int EndAngle = 0;
        void VisitFields(FieldVisitor& visit);
    };

    Event<> onTouchDownEvent;
    // Told while the finger is down, at each change: the slot in its direction, 0 near where it went down.
    Event<int> onItemSelect;
    // Told when the finger was lifted: the slot in its direction, or the default one near where it went down.
    // Not told when no sector has that direction.
    Event<int> onItemSelected;

    // The slot that a tap chooses.
    int DefaultSelectedSlotIndex = 0;
    // The radius of the circle, in units of the interactive area.
    float TriggerRadius = 60;
    // The sectors; of those that overlap, the first counts.
    std::vector<Sector> sectors;

    // Adds a sector of slot 0.
    void AddItem(int startAngle, int endAngle) { sectors.push_back({0, startAngle, endAngle}); }

    void VisitFields(FieldVisitor& visit) override;

protected:
    void OnTouchEnd(const TouchData& touch) override;
    void OnTouchDown(const TouchData& touch) override;
    void OnTouchStayActive(const TouchData& touch) override;

private:
    void UpdateSelection(const TouchData& touch, int tapSlot, const Event<int>& event);

    Vector2 touchDownPosition;
    // The slot that was last told for this finger; -1 before the first.
    int currentSlotIndex = -1;
};

}  // namespace game
