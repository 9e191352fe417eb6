#pragma once

#include "player/weapons/weapon_detail_controller.h"
#include "room/room_player.h"

namespace game {

class StatTrackController;

// The counter of kills on a weapon whose skin has one, for who looks through the eyes of its holder. It shows
// what the weapon's owner has told the room; in other hands it blinks.
class WeaponStatTrackController : public WeaponDetailController {
public:
    void Initialize(int ownerId, InventoryItemId skinId) override;
    // Tells the room how many kills the local player's own weapon has.
    void OnSetPlayer(const Ref<PlayerController>& player) override;

protected:
    void Show() override;
    void Hide() override;

private:
    void ShowValue();
    Routine Refresh();
    Routine Blink();

    bool isStatTrack = false;
    // The counter that all weapons share, while it is on this one.
    Ref<StatTrackController> counter;
    // The weapon's owner; none when they have left.
    RoomPlayer owner;
};

}  // namespace game
