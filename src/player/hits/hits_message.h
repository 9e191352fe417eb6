#pragma once

#include "player/hits/hit_info_message.h"
#include "weapons/weapon_id.h"

namespace game {

// What one attack did to one player. The attacker's client makes it and gives it to the victim's
// PlayerHitController, which tells everybody.
struct HitsMessage {
    // Where the victim stood for the attacker; only gun shots set it.
    Vector3 position;
    // Where the attack went; for guns the shot's own way, recoil and spread included.
    Vector3 direction;
    WeaponId weaponId{};
    // The player to whom the weapon belongs, who may be another than the attacker; 0 for explosions.
    int32_t weaponOwnerId = 0;
    // The item number of the weapon's skin, 0 for none.
    int32_t skinId = 0;
    // The hits, at least one in every message that is sent.
    std::vector<HitInfoMessage> hits;

    // The first of the hits. ArgumentOutOfRangeException when there is none.
    const HitInfoMessage& FirstHit() const;

    void Serialize(RecordStream& stream) {
        stream(position, direction);
        stream.As<int32_t>(weaponId);
        stream.Packed(weaponOwnerId);
        stream(skinId, hits);
    }
};

}  // namespace game
