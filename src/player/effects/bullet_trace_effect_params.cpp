#include "player/effects/bullet_trace_effect_params.h"

#include "engine/objects/object.h"

#include <algorithm>

namespace game {

REGISTER_CLASS(BulletTraceEffectParams);

TracerParams BulletTraceEffectParams::GetTracerParams(BulletTraceType type) const {
    const auto found = std::find_if(_tracerParamsList.begin(), _tracerParamsList.end(),
                                    [type](const TracerParams& params) { return params.TraceType == type; });
    return found == _tracerParamsList.end() ? TracerParams() : *found;
}

void TracerParams::VisitFields(FieldVisitor& visit) {
    visit(FIELD(TraceType));
    visit(FIELD(ScaleXYMult));
    visit(FIELD(ScaleZMult));
    visit(FIELD(SpeedMult));
    visit(FIELD(OffsetMult));
}

void TraceSoundParameters::VisitFields(FieldVisitor& visit) {
    visit(FIELD(_triggerRadius));
    visit(FIELD(_triggerHeight));
    visit(FIELD(_eventInstanceCount));
    visit(FIELD(_soundEvent));
}

void BulletTraceEffectParams::VisitFields(FieldVisitor& visit) {
    visit(FIELD(_prefab));
    visit(FIELD(_effectDetails));
    visit(FIELD(_tracerParamsList));
    visit(FIELD(_soundParameters));
    visit("ScaleXY", FirstPerson.ScaleXY);
    visit("ScaleZ", FirstPerson.ScaleZ);
    visit("Speed", FirstPerson.Speed);
    visit("Offset", FirstPerson.Offset);
    visit("TracingScaleXY", FirstPerson.TracingScaleXY);
    visit("TracingScaleZ", FirstPerson.TracingScaleZ);
    visit("ScaleXYTps", ThirdPerson.ScaleXY);
    visit("ScaleZTps", ThirdPerson.ScaleZ);
    visit("SpeedTps", ThirdPerson.Speed);
    visit("OffsetTps", ThirdPerson.Offset);
    visit("TracingScaleXYTps", ThirdPerson.TracingScaleXY);
    visit("TracingScaleZTps", ThirdPerson.TracingScaleZ);
    visit(FIELD(collimatorXYMult));
    visit(FIELD(collimatorZMult));
    visit(FIELD(collimatorSpeedMult));
}

}  // namespace game
