#pragma once

#include "engine/objects/component.h"

namespace game {

// The sounds that buttons make.
enum class InterfaceSound { Click, Close, ClickTab, ClickSideTab };
ENUM_NAMES(InterfaceSound, {"Click", InterfaceSound::Click}, {"Close", InterfaceSound::Close},
           {"ClickTab", InterfaceSound::ClickTab}, {"ClickSideTab", InterfaceSound::ClickSideTab});

// Gives the button beside it the sound of its clicks.
class ButtonClickPlay : public Component {
public:
    using SoundType = InterfaceSound;

    void OnCreate() override;
    void VisitFields(FieldVisitor& visit) override;

private:
    void OnClick();

    SoundType _type = SoundType::Click;
};

}  // namespace game
