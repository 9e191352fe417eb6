#pragma once

#include "engine/objects/component.h"

namespace game {

// The small display of kills on a weapon.
class StatTrackController : public Component {
public:
    // Takes it off its weapon: it waits below the parent, out of sight.
    void Unbind(const Ref<Object>& parent);
};

}  // namespace game
