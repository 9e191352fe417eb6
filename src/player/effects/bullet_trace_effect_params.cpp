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
    visit(FIELD(_soundEvent));
}

void BulletTraceEffectParams::VisitFields(FieldVisitor& visit) {
    visit(FIELD(_prefab));
    visit(FIELD(_effectDetails));
    visit(FIELD(_tracerParamsList));
    visit(FIELD(_soundParameters));
    visit(FIELD(ScaleXY));
    visit(FIELD(ScaleZ));
    visit(FIELD(Speed));
    visit(FIELD(Offset));
    visit(FIELD(TracingScaleXY));
    visit(FIELD(TracingScaleZ));
    visit(FIELD(ScaleXYTps));
    visit(FIELD(ScaleZTps));
    visit(FIELD(SpeedTps));
    visit(FIELD(OffsetTps));
    visit(FIELD(TracingScaleXYTps));
    visit(FIELD(TracingScaleZTps));
    visit(FIELD(collimatorXYMult));
    visit(FIELD(collimatorZMult));
    visit(FIELD(collimatorSpeedMult));
}

}  // namespace game
