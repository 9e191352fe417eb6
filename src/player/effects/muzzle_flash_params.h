#pragma once

#include <vector>

#include "engine/assets/asset.h"
#include "player/effects/effect_details.h"
#include "weapons/muzzle_flash_type.h"

namespace game {

class ParticleSystem;

class MuzzleFlashParam {
public:
    MuzzleFlashType Type() const { return _type; }
    const Ref<ParticleSystem>& Particles() const { return _particles; }

    void VisitFields(FieldVisitor& visit);

private:
    MuzzleFlashType _type{};
    Ref<ParticleSystem> _particles;
};

// The asset "Effects/MuzzleFlashParams": one entry for each type.
class MuzzleFlashParams : public Asset {
public:
    const game::EffectDetails& EffectDetails() const { return _effectDetails; }
    const std::vector<MuzzleFlashParam>& Params() const { return _params; }

    void VisitFields(FieldVisitor& visit) override;

private:
    game::EffectDetails _effectDetails;
    std::vector<MuzzleFlashParam> _params;
};

}  // namespace game
