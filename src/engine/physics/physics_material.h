#pragma once

#include "engine/assets/asset.h"

namespace game {

// How a surface rubs and bounces. Of two surfaces that touch, the mean counts.
class PhysicsMaterial : public Asset {
public:
    float _friction = 0.6f;
    // 0 to 1.
    float _bounciness = 0;

    void VisitFields(FieldVisitor& visit) override;
};

}  // namespace game
