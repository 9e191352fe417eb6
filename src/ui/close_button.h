#pragma once

#include "engine/widgets/back_handler.h"
#include "engine/widgets/pointer.h"
#include "ui/view.h"

namespace game {

// The close or back control of a screen or dialog, which the device's back key presses, too.
//
// Beside a Button a click calls the handler twice: closing must be harmless the second time.
class CloseButton : public View, public PointerClickHandler, public BackHandler {
public:
    // The action that closing means to the owner.
    Action<> CloseHandler;

    // Closes, with or without a handler, and plays the closing sound.
    void OnPointerClick(const PointerEvent& event) override;

    void OnBack() override { Close(); }

    void OnStart() override;

private:
    void Close() { CloseHandler(); }
};

}  // namespace game
