#pragma once

#include "core/records/record_stream.h"
#include "player/bone_id.h"

namespace game {

// One hit on a player's body.
struct HitInfoMessage {
    // Where the ray that made the hit began; zero for knives and explosions.
    Vector3 Origin;
    Vector3 Point;
    // The push that the body takes.
    float Impulse = 0;
    // The damage before armour.
    int32_t Damage = 0;
    // The percentage of the damage that armour doesn't hold back.
    float ArmorPenetration = 0;
    BoneId Bone = BoneId::Head;
    // The bullet had gone through something before.
    bool Penetrated = false;

    void Serialize(RecordStream& stream) {
        stream(Origin, Point, Impulse);
        stream.Packed(Damage);
        stream(ArmorPenetration, Bone, Penetrated);
    }
};

}  // namespace game
