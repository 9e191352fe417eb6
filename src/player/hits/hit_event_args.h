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
    // The weapon's skin; missing when it wears none.
    Ref<game::SkinDefinition> SkinDefinition;
    int32_t WeaponOwnerId = 0;
    // The hit was on the head, with a helmet or without.
    bool IsHeadshot = false;
    // The bullet had gone through something before.
    bool IsPenetrated = false;
    // When the hit counted, in seconds of RoomClient::Time.
    double Time = 0;
    game::HitsMessage HitsMessage;
};

}  // namespace game
