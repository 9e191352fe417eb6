#pragma once

#include "engine/base/event.h"
#include "engine/objects/component.h"
#include "engine/widgets/pointer.h"

namespace game {

// Reports the clicks on a row of a scroll list, with the tab click sound.
class ScrollViewRow : public Component, public PointerClickHandler {
public:
    Action<const PointerEvent&> ClickHandler;

    void OnPointerClick(const PointerEvent& event) override;
};

}  // namespace game
