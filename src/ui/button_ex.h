#pragma once

#include "engine/widgets/control.h"
#include "engine/widgets/text.h"

namespace game {

// A button whose label is tinted along with it. The selected state leaves the label in the normal colour.
class ButtonEx : public Button {
public:
    // The first text on or below the button; missing when there is none.
    const Ref<Text>& GetText();

    void OnCreate() override;

protected:
    void ShowState(ControlState state, bool instant) override;

private:
    Ref<Text> _text;
};

}  // namespace game
