#pragma once

#include "engine/widgets/pointer.h"
#include "ui/tabs/tab_controller_interfaces.h"
#include "ui/view.h"

namespace game {

// The close or back control of a screen or dialog. The device's back key presses all that are visible at
// once.
//
// Beside a Button a click calls the handler twice: closing must be harmless the second time.
class CloseButton : public View, public PointerClickHandler {
public:
    // What closing means to the owner.
    Action<> CloseHandler;

    // Also plays the closing sound, with or without a handler.
    void OnPointerClick(const PointerEvent& event) override;

    void OnStart() override;
    void OnFrame() override;

private:
    void Close() { CloseHandler(); }

    // The screen around it. Without one the back key always counts.
    Ref<ITabController> ownerTab;
};

}  // namespace game
