#pragma once

#include "engine/base/event.h"
#include "engine/maths/colour.h"
#include "engine/maths/curve.h"
#include "engine/objects/component.h"

namespace game {

class Button;
class Image;
class Text;

// What the range tells of the last shot, and the buttons that set it up: see RecoilConfigTool.
class RecoilConfigCanvas : public Component {
public:
    Event<> OnClearClickEvent;
    Event<> OnNearClickEvent;
    Event<> OnMiddleClickEvent;
    Event<> OnFarClickEvent;

    void OnClearButtonClick() { OnClearClickEvent(); }
    void OnNearClick() { OnNearClickEvent(); }
    void OnMiddleClick() { OnMiddleClickEvent(); }
    void OnFarClick() { OnFarClickEvent(); }

    // Shows how far the gun is along its recoil pattern, 0 to 1.
    void SetRecoilProgress(float progress);
    // Shows the damage of a shot. It flares up, the more the worse it was.
    void SetDamage(int32_t damage);

    void OnCreate() override;
    void OnFrame() override;
    void VisitFields(FieldVisitor& visit) override;

private:
    Ref<Image> _recoilProgressImage;
    Ref<Image> _damageIndicator;
    Ref<Text> _damage;
    Colour _maxDamageColor = Colour::White;
    Colour _minDamageColor = Colour::White;
    // The colour, over damage from 0 to 1, of 100.
    Curve _colorCurve;
    Ref<Button> _clearButton;
    Ref<Button> _nearButton;
    Ref<Button> _middleButton;
    Ref<Button> _farButton;
};

}  // namespace game
