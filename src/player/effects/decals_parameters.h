#pragma once

#include "player/effects/effect_details.h"

namespace game {

class Material;

// How decals on walls are drawn.
class DecalsParameters {
public:
    const Ref<Material>& DecalsMaterial() const { return _decalsMaterial; }
    const game::EffectDetails& EffectDetails() const { return _effectDetails; }

    void VisitFields(FieldVisitor& visit);

private:
    Ref<Material> _decalsMaterial;
    game::EffectDetails _effectDetails;
};

}  // namespace game
