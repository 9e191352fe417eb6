#pragma once

#include "player/weapons/weapon_component.h"

namespace game {

// The base of what is seen on a weapon in hand by who looks through the eyes of its holder, and by nobody
// else.
class WeaponDetailController : public Inventory::Controller {
public:
    void OnViewModeSet(ViewMode mode) override;
    void SetAsPrimary() override;
    void SetAsSecondary() override;
    void OnReturnToPool() override;

protected:
    // Show is also called when it is shown already, Hide when it is not.
    virtual void Show() = 0;
    virtual void Hide() = 0;

private:
    bool isPrimary = false;
};

}  // namespace game
