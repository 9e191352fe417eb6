#pragma once

#include "engine/objects/component.h"

namespace game {

class Button;
class Slider;
class Text;
class WeaponAnimationTool;

// Goes through the clips of a weapon, and through each of them.
class FpsTuningCanvas : public Component {
public:
    // Takes the tool, and begins with its first clip.
    void SetTool(const Ref<WeaponAnimationTool>& value);

    void OnCreate() override;
    void OnFrame() override;
    void VisitFields(FieldVisitor& visit) override;

private:
    void ShowNextClip();

    Ref<Text> _clipText;
    Ref<Button> _nextButton;
    Ref<Slider> _playbackSlider;
    Ref<WeaponAnimationTool> tool;
    size_t nextClip = 0;
};

}  // namespace game
