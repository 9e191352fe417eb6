#pragma once

#include <memory>
#include <vector>

#include "engine/objects/component.h"
#include "hud/touch/touch_data.h"

namespace game {

class InteractableZone;

// Gives fingers to the zones of the screen. On a computer the mouse is a finger as well.
//
//     touchHandler->interactiveArea = area;
//     touchHandler->RegisterInteractableZone(joystick);
//     ...
//     touchHandler->Handle();                 // in every frame; the zones' hooks run inside
//     Move(joystick->JoystickAxis());
//
// Zones are asked from the highest layer down, those of one layer in the order in which they came. Each holds
// at most one finger; several may hold the same one, unless a zone above blocks it.
class TouchHandler : public Component {
public:
    // The rectangle that covers the screen. Set it before the first Handle.
    Ref<RectPlacement> interactiveArea;
    std::vector<Ref<InteractableZone>> interactableZoneList;

    // Brings the zones in order, after they were added to the list.
    void Initialize();
    // Adds a zone in its order. It stays for good.
    void RegisterInteractableZone(const Ref<InteractableZone>& zone);
    void Handle();
    // Lets go of fingers that have left the screen. To be called in frames without Handle: the next finger gets
    // the number of one that was lifted, and would be taken for it.
    void ReleaseLifted();

private:
    using Finger = std::shared_ptr<TouchData>;

    void SortZones();
    void CollectTouches();
    void CollectMouse(std::vector<Finger>& current);
    Finger MakeTouch(int fingerId, Vector2 position, TouchPhase phase);
    void DispatchTouches();
    void OfferToSingle(InteractableZone& zone);
    void OfferToMultitouch(InteractableZone& zone);
    Finger FindTouchById(int id) const;

    std::vector<Finger> touches;
    // The fingers that began in this frame.
    std::vector<Finger> newTouches;
    Finger mouseTouch;
    int nextTouchId = 0;
};

}  // namespace game
