#pragma once

#include <vector>

#include "engine/assets/asset.h"
#include "engine/maths/curve.h"
#include "engine/maths/vector.h"

namespace game {

class Material;
class ParticleSystem;
class Sprite;
class Texture;

// The trail of a grenade with a skin.
struct GrenadeSkinGradient {
    Gradient gradient;
    Ref<Material> material;
    int32_t inventoryId = 0;

    void VisitFields(FieldVisitor& visit);
};

// A flashbang's white-out, by how directly somebody looked at it.
class FlashbangEffect {
public:
    // The curve for view directions up to so many degrees away from the flash.
    class CurveByAngle {
    public:
        float Angle() const { return _angle; }
        // The opacity over the duration, 0 to 1.
        const game::Curve& Curve() const { return _curve; }
        float Duration() const { return _duration; }

        void VisitFields(FieldVisitor& visit);

    private:
        float _angle = 0;
        game::Curve _curve;
        float _duration = 0;
    };

    bool Enabled() const { return _enabled; }
    const Ref<game::Texture>& Texture() const { return _texture; }
    // The curves by angle: the first that covers the angle counts.
    const std::vector<CurveByAngle>& CurvesByAngle() const { return _curvesByAngle; }
    // How strong it is, by the distance as a part of the radius.
    const Curve& DistanceMultiplierCurve() const { return _distanceMultiplierCurve; }
    // How much of what was last seen stays before the eyes.
    float ScreenShotMultiplier() const { return _screenShotMultiplier; }

    void VisitFields(FieldVisitor& visit);

private:
    bool _enabled = false;
    Ref<game::Texture> _texture;
    std::vector<CurveByAngle> _curvesByAngle;
    Curve _distanceMultiplierCurve;
    float _screenShotMultiplier = 0;
};

// A cloud of smoke, seen from inside.
class SmokeEffect {
public:
    bool Enabled() const { return _enabled; }
    const Ref<game::Texture>& Texture() const { return _texture; }
    // The opacity, from the middle (0) to the edge (1).
    const game::Curve& Curve() const { return _curve; }
    // How large it is over its duration, 0 to 1.
    const game::Curve& RadiusMultiplier() const { return _radiusMultiplier; }
    // Kept for the data's sake.
    const game::Curve& DynamicOcclusionMultiplier() const { return _dynamicOcclusionMultiplier; }
    // How long the cloud stays, in seconds of real time.
    float Duration() const { return _duration; }

    void VisitFields(FieldVisitor& visit);

private:
    bool _enabled = false;
    Ref<game::Texture> _texture;
    game::Curve _curve;
    game::Curve _radiusMultiplier;
    game::Curve _dynamicOcclusionMultiplier;
    float _duration = 0;
};

// What a blast does to the eyes of who was hit.
class DamageEffect {
public:
    // Whether the view is shaken as well.
    bool Enabled() const { return _enabled; }
    const Ref<game::Texture>& Texture() const { return _texture; }
    // The opacity; it begins at the part of the radius, and so ends sooner for who was far away.
    const Curve& DistanceCurve() const { return _distanceCurve; }
    float Duration() const { return _duration; }

    void VisitFields(FieldVisitor& visit);

private:
    bool _enabled = false;
    Ref<game::Texture> _texture;
    Curve _distanceCurve;
    float _duration = 0;
};

// What is seen of one kind of grenade: particles, decals and the effects before the eyes. Metres and seconds.
class GrenadeEffectParameters : public Asset {
public:
    // --- in the air ---

    const Gradient& TrailGradient() const { return _trailGradient; }
    const std::vector<GrenadeSkinGradient>& SkinGradients() const { return _gradients; }
    const Ref<game::Material>& Material() const { return _material; }

    // --- where it goes off ---

    const Ref<ParticleSystem>& Particles() const { return _particles; }
    float ParticleDuration() const { return _particleDuration; }
    // Whether the particles face away from what the grenade has struck.
    bool ParticleAdaptiveRotation() const { return _particleAdaptiveRotation; }
    int ParticlesPoolSize() const { return _particlesPoolSize; }
    // The marks on the ground, of which one stays at random. None for no mark.
    const std::vector<Ref<Sprite>>& Decals() const { return _decals; }
    Vector2 DecalSize() const { return _decalSize; }
    // How far away the surface may be.
    float DecalCastDistance() const { return _decalCastDistance; }

    // --- before the eyes of who is near; the first one that is enabled ---

    float Radius() const { return _radius; }
    int EffectPoolSize() const { return _effectPoolSize; }
    // Whether there are as many effects at once as there need to be; else the oldest makes room.
    bool IsRubberPool() const { return _isRubberPool; }
    bool EnableOnlyInRadius() const { return _enableOnlyInRadius; }
    const game::FlashbangEffect& FlashbangEffect() const { return _flashbangEffect; }
    const game::SmokeEffect& SmokeEffect() const { return _smokeEffect; }
    const game::DamageEffect& DamageEffect() const { return _damageEffect; }

    void VisitFields(FieldVisitor& visit) override;

private:
    Gradient _trailGradient;
    std::vector<GrenadeSkinGradient> _gradients;
    Ref<game::Material> _material;
    Ref<ParticleSystem> _particles;
    float _particleDuration = 0;
    bool _particleAdaptiveRotation = false;
    int _particlesPoolSize = 0;
    std::vector<Ref<Sprite>> _decals;
    Vector2 _decalSize;
    float _decalCastDistance = 0.1f;
    float _radius = 0;
    int _effectPoolSize = 0;
    bool _isRubberPool = false;
    bool _enableOnlyInRadius = false;
    game::DamageEffect _damageEffect;
    game::FlashbangEffect _flashbangEffect;
    game::SmokeEffect _smokeEffect;
};

}  // namespace game
