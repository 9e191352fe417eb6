#pragma once

#include "engine/assets/asset.h"

namespace game {

class Material;

// What a pair of arms is drawn with: one asset for each quality of shaders.
class ArmsMaterial : public Asset {
public:
    const Ref<game::Material>& Material() const { return _material; }
    void VisitFields(FieldVisitor& visit) override;

private:
    Ref<game::Material> _material;
};

}  // namespace game
