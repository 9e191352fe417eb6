#pragma once

#include "engine/assets/asset.h"
#include "player/effects/effect_details.h"

namespace game {

class ParticleSystem;

// The asset "Effects/CharacterImpactParams".
class CharacterImpactParams : public Asset {
public:
    const Ref<ParticleSystem>& Particles() const { return _particles; }
    const game::EffectDetails& EffectDetails() const { return _effectDetails; }

    void VisitFields(FieldVisitor& visit) override;

private:
    Ref<ParticleSystem> _particles;
    game::EffectDetails _effectDetails;
};

}  // namespace game
