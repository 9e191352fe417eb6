#pragma once

#include "hud/touch/interactable_zone.h"

namespace game {

// The fire area: fires wherever it is touched.
class ShootArea : public InteractableZone {
public:
    bool IsShooting() const { return isShooting; }

protected:
    void OnTouchEnd(const TouchData& touch) override { isShooting = false; }
    void OnTouchDown(const TouchData& touch) override { isShooting = true; }
    void OnTouchStayActive(const TouchData& touch) override { isShooting = true; }

private:
    bool isShooting = false;
};

}  // namespace game
