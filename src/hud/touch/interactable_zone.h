#pragma once

#include <memory>

#include "engine/objects/component.h"
#include "hud/touch/touch_data.h"

namespace game {

class RectPlacement;

// The base of all controls for thumbs: a rectangle that holds one finger at a time, given to it by
// TouchHandler.
class InteractableZone : public Component {
public:
    using Finger = std::shared_ptr<TouchData>;

    // --- settings ---

    // Zones of a higher layer get a finger first.
    int layer = 0;
    // Whether it keeps its finger from the zones below.
    bool blockTouch = true;
    // Whether it lets go of a finger that leaves the rectangle.
    bool areaActiveOnly = true;
    // Whether it counts among the zones that have the finger.
    bool affectTouch = true;
    // Whether it goes over to a newer finger, and to another one when its own is lifted. maxTouchRank doesn't
    // count then.
    bool multitouchSupport = false;
    // Takes only fingers that no more zones than that have.
    int maxTouchRank = 10;
    Ref<RectPlacement> interactiveZone;

    // While the zone is off it is passed over, and keeps its finger and state until it is on again.
    bool IsActive() const { return isActive; }
    void SetIsActive(bool value) { isActive = value; }

    // The finger that the zone holds; none while it is free.
    const Finger& GetTouchData() const { return touchData; }
    // The finger as it went down; stays after its end.
    const Finger& GetInitTouchData() const { return initTouchData; }
    bool HasTouch() const { return touchData != nullptr; }
    // The id of the finger; -1 while the zone is free.
    int activeTouchDataId = -1;

    void OnCreate() override;
    void VisitFields(FieldVisitor& visit) override;

    // --- for TouchHandler ---

    // How many zones had the finger when this one took it; the greatest number while it is free.
    int CurrentTouchRank() const;
    // Whether a finger is in the rectangle, borders included.
    bool Contains(const TouchData& touch) const;
    void BeginTouch(const Finger& touch);
    void ContinueTouch(const Finger& touch);
    void ReplaceTouch(const Finger& touch);
    void EndTouch();

protected:
    // The finger was lifted, left the zone or vanished. The zone still holds it.
    virtual void OnTouchEnd(const TouchData& touch) {}
    // The zone goes over to this finger; it still holds the old one, which gets no end.
    virtual void OnReplaceTouch(const TouchData& touch) {}
    virtual void OnTouchDown(const TouchData& touch) {}
    // Called in every frame after that.
    virtual void OnTouchStayActive(const TouchData& touch) {}

    // The area of the last finger; stays after its end.
    Ref<RectPlacement> interactiveArea;

private:
    void Hold(const Finger& touch);
    void TakeTouch(const Finger& touch);
    void Release();

    Finger touchData;
    Finger initTouchData;
    int touchRank = 0;
    bool isActive = true;
};

}  // namespace game
