#pragma once

#include "ui/sound/sound_manager.h"

namespace game {

// Gives the button beside it the sound of its clicks.
class ButtonClickPlay : public Component {
public:
    void OnCreate() override;
    void VisitFields(FieldVisitor& visit) override;

private:
    void OnClick();

    InterfaceSound _type = InterfaceSound::Click;
};

}  // namespace game
