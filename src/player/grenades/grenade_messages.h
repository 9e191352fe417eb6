#pragma once

#include <vector>

#include "core/records/record_stream.h"
#include "weapons/grenade_parameters.h"
#include "weapons/weapon_id.h"

namespace game {

// A throw, as the thrower tells it to everybody.
struct GrenadeThrowMessage {
    WeaponId weaponId{};
    // The thrower's eyes.
    Vector3 position;
    // Which way it is thrown, of any length.
    Vector3 direction;
    ThrowType throwType{};
    // The thrower's speed, in metres a second.
    float throwerSpeed = 0;
    // The item number of the grenade's skin, 0 for none.
    int32_t skinId = 0;

    void Serialize(RecordStream& stream) {
        stream.As<int32_t>(weaponId);
        stream(position, direction, throwType, throwerSpeed, skinId);
    }
};

// The grenades that went off on one client in one frame, and where.
struct GrenadeDetonationMessage {
    std::vector<int32_t> grenadeIds;
    // Where each of them went off; another client may send fewer.
    std::vector<Vector3> positions;

    void Serialize(RecordStream& stream) {
        stream.Packed(grenadeIds);
        stream(positions);
    }
};

}  // namespace game
