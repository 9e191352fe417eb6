#pragma once

#include "core/world/base_zone.h"

namespace game {

enum class BombSiteType : int32_t { A, B };
ENUM_NAMES(BombSiteType, {"A", BombSiteType::A}, {"B", BombSiteType::B});

// A bomb site: where the bomb may be planted.
class BombSite : public BaseZone {
public:
    BombSiteType Type() const { return _type; }

    void VisitFields(FieldVisitor& visit) override;

private:
    BombSiteType _type{};
};

}  // namespace game
