#pragma once

namespace game {

struct Tags {
    // Also the name of the object that carries it: the coarse hit volume of a player.
    static constexpr const char* PlayerHitTriggerTag = "PlayerHitTrigger";
    static constexpr const char* BipedMapTag = "BipedMap";
};

}  // namespace game
