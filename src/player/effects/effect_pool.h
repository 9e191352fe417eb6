#pragma once

#include <deque>
#include <functional>
#include <vector>

#include "engine/render/particle_system.h"

namespace game {

// An object pool of particle effects, as many of each kind as may be seen at once of all kinds together. They
// are made when the pool is filled; showing one makes nothing. When too many are to be seen, the oldest that
// others have caused gives way, and only then the oldest of the player's own.
class EffectPool {
public:
    // Makes copies of the templates, below the parent; the kinds are the templates' places in the list. Each
    // new one passes through the set-up.
    void Fill(const Ref<Object>& parent, const std::vector<Ref<ParticleSystem>>& templates, int newSize,
              const std::function<void(int kind, ParticleSystem& instance)>& setUp);
    // Destroys all effects, also those that play.
    void Clear();

    // How many effects there are of each kind.
    int Size() const { return size; }
    // Plays an effect that faces along the direction; a zero one leaves it as it last stood. An unknown kind
    // does nothing.
    void Emit(int kind, Vector3 position, Vector3 direction, bool isFps, float scale = 1);
    // Called in every frame: takes back the effects that have ended, in the order in which they began.
    void ReturnStopped();
    void ReturnAll();

private:
    struct Effect {
        int kind;
        Ref<ParticleSystem> particles;
    };
    // First in, first out. The room for it is taken once, when the pool is filled.
    using Queue = std::deque<Effect>;

    void Return(Queue& from);

    std::vector<Queue> free;
    Queue fpsActive;
    Queue tpsActive;
    int size = 0;
};

}  // namespace game
