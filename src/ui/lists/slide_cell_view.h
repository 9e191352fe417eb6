#pragma once

#include <any>

#include "engine/widgets/pointer.h"
#include "ui/view.h"

namespace game {

// A cell of a slide view. Reports its clicks together with what it shows, with the click sound.
class SlideCellView : public View, public PointerClickHandler {
public:
    // The model that the cell shows: whatever the owner has put there.
    std::any Model;
    Action<const PointerEvent&, const std::any&> ClickHandler;

    void OnPointerClick(const PointerEvent& event) override;
};

}  // namespace game
