#pragma once

#include "player/weapons/weapon_component.h"
#include "room/room_player.h"

namespace game {

class StatTrackController;

// The counter of kills on a weapon whose skin has one, for who looks through the eyes of its holder. It shows
// what the weapon's owner has told the room; in other hands it blinks.
class WeaponStatTrackController : public Inventory::Controller {
public:
    void Initialize(int ownerId, InventoryItemId skinId) override;
    // Tells the room how many kills the local player's own weapon has.
    void OnSetPlayer(const Ref<PlayerController>& player) override;
    void OnViewModeSet(ViewMode mode) override;
    void SetAsPrimary() override;
    void SetAsSecondary() override;
    void OnReturnToPool() override;

private:
    void Show();
    void Hide();
    void ShowValue();
    Routine Refresh();
    Routine Blink();

    bool isStatTrack = false;
    bool isPrimary = false;
    // The one that all weapons share, while it is on this one.
    Ref<StatTrackController> counter;
    // None when they have left.
    RoomPlayer owner;
};

}  // namespace game
