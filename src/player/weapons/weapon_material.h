#pragma once

#include "engine/assets/asset.h"

namespace game {

class Material;

// The materials of a weapon without a skin.
class WeaponMaterial : public Asset {
public:
    const Ref<Material>& MainMaterial() const { return _mainMaterial; }

    void VisitFields(FieldVisitor& visit) override;

private:
    Ref<Material> _mainMaterial;
};

}  // namespace game
