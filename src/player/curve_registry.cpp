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
    const auto [kept, isNew] = curves->emplace(curve.id, curve);
    if (!isNew && !(kept->second.curve == curve.curve))
        LoggerOf<CurveRegistry>().Error(
            FormatText("Two curves have the id {0}: the first one is used for both", curve.id));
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
