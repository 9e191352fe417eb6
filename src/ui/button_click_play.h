/*
 * Pairs a click handler with a sound kind, Click unless set otherwise, and names the kinds as
 * text.
 */
#pragma once

#include "engine/objects/component.h"

namespace game {

// Gives the button beside it the sound of its clicks.
class ButtonClickPlay : public Component {
public:
    enum class SoundType : int32_t { Click = 0, Close = 1, ClickTab = 2, ClickSideTab = 3 };

    void OnCreate() override;
    void VisitFields(FieldVisitor& visit) override;

private:
    void OnClick();

    SoundType _type = SoundType::Click;
};
using ButtonSoundType = ButtonClickPlay::SoundType;
// A new SoundType needs its own entry here, since nothing derives the names from the enum.
ENUM_NAMES(ButtonSoundType, {"Click", ButtonSoundType::Click}, {"Close", ButtonSoundType::Close},
           {"ClickTab", ButtonSoundType::ClickTab}, {"ClickSideTab", ButtonSoundType::ClickSideTab});

}  // namespace game
