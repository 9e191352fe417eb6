#pragma once

#include <vector>

#include "engine/assets/asset.h"
#include "engine/maths/curve.h"
#include "player/effects/effect_details.h"
#include "weapons/bullet_trace_type.h"

namespace game {

// How the tracers of one kind of gun differ from others: factors.
struct TracerParams {
    BulletTraceType TraceType{};
    float ScaleXYMult = 1;
    float ScaleZMult = 1;
    float SpeedMult = 1;
    float OffsetMult = 1;

    void VisitFields(FieldVisitor& visit);
};

// How a tracer looks in one view.
struct TracerView {
    // Thickness and length.
    float ScaleXY = 1;
    float ScaleZ = 1;
    // The speed of the tracer, in metres a second.
    float Speed = 0;
    // How far from the muzzle it is first seen, in metres.
    float Offset = 0;
    // Factors on the scale by the way flown, in hundreds of metres.
    Curve TracingScaleXY;
    Curve TracingScaleZ;
};

// The space around the camera in which passing bullets are heard: an upright capsule, in metres.
class TraceSoundParameters {
public:
    float TriggerRadius() const { return _triggerRadius; }
    float TriggerHeight() const { return _triggerHeight; }
    // Nothing reads it.
    int EventInstanceCount() const { return _eventInstanceCount; }
    const std::string& SoundEvent() const { return _soundEvent; }

    void VisitFields(FieldVisitor& visit);

private:
    float _triggerRadius = 1.25f;
    float _triggerHeight = 1;
    int _eventInstanceCount = 5;
    std::string _soundEvent;
};

// The asset "Effects/BulletTraceParams".
class BulletTraceEffectParams : public Asset {
public:
    // The template of a tracer, with a BulletTracer and a mesh along z.
    const Ref<Object>& Prefab() const { return _prefab; }
    const game::EffectDetails& EffectDetails() const { return _effectDetails; }
    const TraceSoundParameters& SoundParameters() const { return _soundParameters; }
    // The first entry for that kind of gun; all factors 1 when there is none.
    TracerParams GetTracerParams(BulletTraceType type) const;

    // How tracers look for who fires, and for all others: the same fields with names that end in Tps.
    TracerView FirstPerson;
    TracerView ThirdPerson;
    // Factors while the shooter looks through a collimator sight.
    float collimatorXYMult = 1;
    float collimatorZMult = 1;
    float collimatorSpeedMult = 1;

    void VisitFields(FieldVisitor& visit) override;

private:
    Ref<Object> _prefab;
    game::EffectDetails _effectDetails;
    std::vector<TracerParams> _tracerParamsList;
    TraceSoundParameters _soundParameters;
};

}  // namespace game
