#pragma once

#include "engine/base/ref.h"
#include "player/hits/hits_message.h"
#include "room/room_player.h"

namespace game {

class SkinDefinition;
class WeaponParameters;

// A hit that counted, on the client where it was applied.
struct HitEventArgs {
    RoomPlayer Shooter;
    RoomPlayer Victim;
    // The health that it took; what armour held back isn't in it, what was beyond the victim's health is.
    int32_t Damage = 0;
    Ref<game::WeaponParameters> WeaponParameters;
    // Missing when the weapon wears no skin.
    Ref<game::SkinDefinition> SkinDefinition;
    int32_t WeaponOwnerId = 0;
    // Helmet or not.
    bool IsHeadshot = false;
    // The bullet had gone through something before.
    bool IsPenetrated = false;
    // Seconds of RoomClient::Time.
    double Time = 0;
    game::HitsMessage HitsMessage;
};

}  // namespace game
