#pragma once

#include "engine/widgets/layout_part.h"

namespace game {

// Keeps its object's rectangle, whose parent covers the screen, inside the safe area.
class SafeArea : public Component, public LayoutPart {
public:
    bool Arrange() override;
    void OnEnabled() override { Join(); }
    void OnDisabled() override { Leave(); }
};

}  // namespace game
