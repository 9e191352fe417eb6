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

// The light of a flash.
class MuzzleFlashLightParams {
public:
    const Colour& LightColor() const { return _lightColor; }
    float LightIntensity() const { return _lightIntensity; }
    // How far the light reaches, in metres.
    float LightRange() const { return _lightRange; }
    // Where the light stands, from the muzzle.
    Vector3 Offset() const { return _offset; }

    void VisitFields(FieldVisitor& visit);

private:
    Colour _lightColor;
    float _lightIntensity = 0;
    float _lightRange = 0;
    Vector3 _offset;
};

// The asset "Effects/MuzzleFlashParams": one entry for each type.
class MuzzleFlashParams : public Asset {
public:
    const game::EffectDetails& EffectDetails() const { return _effectDetails; }
    const std::vector<MuzzleFlashParam>& Params() const { return _params; }
    const MuzzleFlashLightParams& LightParams() const { return _lightParams; }

    void VisitFields(FieldVisitor& visit) override;

private:
    game::EffectDetails _effectDetails;
    std::vector<MuzzleFlashParam> _params;
    MuzzleFlashLightParams _lightParams;
};

}  // namespace game
