#pragma once

#include "player/weapons/weapon_component.h"

namespace game {

// The stickers on a weapon, which are seen by who looks through the eyes of its holder: those of its owner.
class WeaponStickerController : public Inventory::Controller {
public:
    // Tells the others in the room, if the weapon is the local player's own.
    void OnSetPlayer(const Ref<PlayerController>& player) override;
    void OnViewModeSet(ViewMode mode) override;
    void SetAsPrimary() override;
    void SetAsSecondary() override;
    void OnReturnToPool() override;

private:
    void Show();
    void Hide();

    bool isPrimary = false;
};

}  // namespace game
