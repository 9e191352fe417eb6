#pragma once

#include "ui/tabs/tab_controller.h"

namespace game {

// Makes the button on its object open a screen that stands in the same file.
class ScreenButton : public Component {
public:
    void OnCreate() override;
    void VisitFields(FieldVisitor& visit) override;

private:
    void OnClick() { _screen->Open(); }

    Ref<TabControllerBase> _screen;
};

}  // namespace game
