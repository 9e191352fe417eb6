#pragma once

#include <vector>

#include "engine/base/event.h"
#include "engine/widgets/back_handler.h"
#include "engine/widgets/pointer.h"
#include "ui/view.h"

namespace game {

// Opens the pause menu: with a tap while no other finger is at work, or with the back key.
class PauseButton : public View, public PointerClickHandler, public BackHandler {
public:
    Action<> OnClick;
    // Screens that don't want taps to count now. The back key counts all the same.
    std::vector<const void*> DisableRequests;

    void OnPointerClick(const PointerEvent& event) override;
    void OnBack() override { OnClick(); }
};

}  // namespace game
