#include "player/curve_registry.h"

#include <map>

#include "core/log/tagged_logger.h"
#include "engine/base/client.h"

namespace game {

namespace {

ClientLocal<std::map<int32_t, CurvedValue>> curves;

}  // namespace

void CurveRegistry::Register(const CurvedValue& curve) {
    if (curve.id < 0) return LoggerOf<CurveRegistry>().Error("Curve Id can not be less than 0");
    curves->emplace(curve.id, curve);
}

CurvedValue CurveRegistry::Get(int32_t id) {
    if (id < 0) {
        LoggerOf<CurveRegistry>().Error(FormatText("Curve Id {0} can not be less than 0", id));
        return {};
    }
    const auto found = curves->find(id);
    if (found != curves->end()) return found->second;
    LoggerOf<CurveRegistry>().Error(FormatText("Curve Not Found. Id: {0}", id));
    return {};
}

}  // namespace game
