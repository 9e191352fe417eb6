#pragma once

#include <string>

#include "core/world/team.h"
#include "engine/maths/vector.h"
#include "player/biped_map.h"

namespace game {

// What a ragdoll needs to know of a player who has just died.
struct RagdollSpawnInfo {
    // The character's id is the name of the player's object; an exception when it is none.
    RagdollSpawnInfo(int playerId, const std::string& characterId, const Ref<game::BipedMap>& bipedMap,
                     Vector3 velocity);

    int PlayerId;
    game::Team Team;
    std::string Skin;
    // Their rig, in the pose of their last moment.
    Ref<game::BipedMap> BipedMap;
    // Their speed, in metres a second.
    Vector3 Velocity;
};

}  // namespace game
