#pragma once

#include "core/records/transform_tr.h"
#include "engine/objects/component.h"

namespace game {

// The small display of kills on a weapon.
class StatTrackController : public Component {
public:
    // Puts it on a weapon, at this place of the model.
    void BindTo(const Ref<Object>& weapon, const TransformTR& place);
    // Takes it off its weapon: it waits below the parent, out of sight.
    void Unbind(const Ref<Object>& parent);
};

}  // namespace game
