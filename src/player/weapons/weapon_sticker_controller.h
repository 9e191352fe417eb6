#pragma once

#include "player/weapons/weapon_detail_controller.h"

namespace game {

// The stickers on a weapon, which are seen by who looks through the eyes of its holder: those of its owner.
class WeaponStickerController : public WeaponDetailController {
public:
    // Tells the others in the room, if the weapon is the local player's own.
    void OnSetPlayer(const Ref<PlayerController>& player) override;

protected:
    void Show() override;
    void Hide() override;
};

}  // namespace game
