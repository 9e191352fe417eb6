#pragma once

#include "player/effects/simple_effects_emitter.h"

namespace game {

class CharacterImpactParams;

// The blood where a shot hits a player.
class CharacterImpactsEmitter : public SimpleEffectsEmitter<CharacterImpactsEmitter, int> {
public:
    void Init();

    // Shows a burst of blood. The direction is the shot's: the burst flies back towards the shooter. With
    // isFps the local player fired.
    void Emit(Vector3 position, Vector3 direction, bool isFps) {
        SimpleEffectsEmitter::Emit(Key, position, -direction, isFps);
    }

private:
    static constexpr int Key = 1;

    std::vector<int> GetKeys() override { return {Key}; }
    Ref<ParticleSystem> GetTemplate(const int&) override;

    Ref<CharacterImpactParams> parameters;
};

}  // namespace game
