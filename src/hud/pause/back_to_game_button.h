#pragma once

#include "engine/base/event.h"
#include "engine/widgets/back_handler.h"
#include "engine/widgets/pointer.h"
#include "ui/view.h"

namespace game {

// Leads from the pause menu back into the match, as the back key does.
class BackToGameButton : public View, public PointerClickHandler, public BackHandler {
public:
    Action<> BackClickHandler;
    Action<> BackKeyHandler;

    void OnPointerClick(const PointerEvent&) override { BackClickHandler(); }
    void OnBack() override { BackKeyHandler(); }
};

}  // namespace game
