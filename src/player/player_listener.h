#pragma once

#include "engine/base/ref.h"

namespace game {

class PlayerController;

// Told of every player who comes into the game or leaves it: PlayerManager::AddListener.
class IPlayerListener {
public:
    virtual ~IPlayerListener() = default;
    // Tells of the local player.
    virtual void OnPlayerSpawned(const Ref<PlayerController>& player) {}
    virtual void OnPlayerDestroyed(const Ref<PlayerController>& player) {}
    // Tells of anybody else.
    virtual void OnRemotePlayerSpawned(const Ref<PlayerController>& player) {}
    virtual void OnRemotePlayerDestroyed(const Ref<PlayerController>& player) {}
};

}  // namespace game
