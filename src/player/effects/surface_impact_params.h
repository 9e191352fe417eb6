#pragma once

#include <memory>
#include <vector>

#include "engine/assets/asset.h"
#include "matchdata/surface_type.h"
#include "player/effects/decals_parameters.h"

namespace game {

class ParticleSystem;
class Sprite;

// The bullet impact on some kinds of surfaces: hole, dust and sound.
class BulletImpactParam {
public:
    const std::vector<SurfaceType>& SurfaceTypes() const { return _surfaceTypes; }
    const Ref<ParticleSystem>& Particles() const { return _particles; }
    // The pictures of a hole, of which one is drawn at random. None for no hole.
    const std::vector<Ref<Sprite>>& Decals() const { return _decals; }
    // The size of a hole, in metres.
    Vector2 Size() const { return _size; }

    void VisitFields(FieldVisitor& visit);

private:
    std::vector<SurfaceType> _surfaceTypes;
    Ref<ParticleSystem> _particles;
    std::vector<Ref<Sprite>> _decals;
    Vector2 _size;
};

// What a blade leaves. Nobody sees it: blows make no marks.
class KnifeHitImpactParam {
public:
    const std::vector<Ref<Sprite>>& Decals() const { return _decals; }
    Vector2 Size() const { return _size; }

    void VisitFields(FieldVisitor& visit);

private:
    std::vector<Ref<Sprite>> _decals;
    Vector2 _size;
};

// The asset "Effects/SurfaceImpactParams". Each kind of surface but Unknown and Character stands in one
// entry; all holes come from one texture. Sounds are paths of events.
class SurfaceImpactParams : public Asset {
public:
    const game::EffectDetails& EffectDetails() const { return _effectDetails; }
    const game::DecalsParameters& DecalsParameters() const { return _decalsParameters; }
    const std::vector<BulletImpactParam>& BulletImpactParams() const { return _bulletImpactParams; }
    const std::string& BulletImpactSoundEvent() const { return _bulletImpactSoundEvent; }
    const std::shared_ptr<KnifeHitImpactParam>& KnifeHitParams() const { return _knifeHitParams; }
    const std::string& KnifeImpactSoundEvent() const { return _knifeImpactSoundEvent; }

    void VisitFields(FieldVisitor& visit) override;

private:
    game::EffectDetails _effectDetails;
    game::DecalsParameters _decalsParameters;
    std::vector<BulletImpactParam> _bulletImpactParams;
    std::string _bulletImpactSoundEvent;
    std::shared_ptr<KnifeHitImpactParam> _knifeHitParams;
    std::string _knifeImpactSoundEvent;
};

}  // namespace game
