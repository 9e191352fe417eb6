#pragma once

#include "core/records/record_stream.h"
#include "weapons/weapon_id.h"

namespace game {

// A weapon that is dropped: where it starts, and what is in it.
struct WeaponDropMessage {
    WeaponId weaponId{};
    // The item number of the weapon's skin; 0 for none.
    int32_t skinId = 0;
    // The player who got it first.
    int16_t ownerId = 0;
    // Where it starts in the world, the angles in degrees, and how it moves.
    Vector3 position;
    Vector3 rotation;
    Vector3 velocity;
    Vector3 angularVelocity;
    // The object of the player who dropped it; 0 for none.
    int32_t viewId = 0;
    // Rounds in a gun, and those carried beside it.
    int16_t magazineCapacity = 0;
    int16_t capacity = 0;

    void Serialize(RecordStream& stream);
};

// A player picks up a weapon from the level.
struct WeaponTakeMessage {
    int32_t dropId = 0;
    // The view id of the player's object.
    int32_t viewId = 0;

    void Serialize(RecordStream& stream);
};

// One of several weapons that are put into the level at once. They belong to nobody.
struct WeaponPlacement {
    WeaponId weaponId{};
    Vector3 position;
    Vector3 rotation;
    Vector3 velocity;
    int16_t capacity = 0;
    int16_t magazineCapacity = 0;

    void Serialize(RecordStream& stream) {
        stream(weaponId, position, rotation, velocity, capacity, magazineCapacity);
    }
};

struct WeaponDropStateMessage {
    std::vector<WeaponPlacement> weapons;

    void Serialize(RecordStream& stream) { stream(weapons); }
};

}  // namespace game
