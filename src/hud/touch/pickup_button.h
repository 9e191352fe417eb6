#pragma once

#include "engine/graphics/sprite.h"
#include "engine/maths/curve.h"
#include "hud/touch/hud_button.h"

namespace game {

class Animator;
class Image;

// Takes the weapon that the player looks at or stands by. It comes and goes with an animation.
class PickupButton : public HudButton {
public:
    void SetPlayerController(const Ref<PlayerController>& player) override;
    void UpdateView(PlayerController& player) override;
    void OnCreate() override;
    void VisitFields(FieldVisitor& visit) override;

private:
    void Show(bool shown);
    void Play(const char* trigger, int fadeType);
    void ShowIcon(const Ref<Sprite>& icon);

    Ref<Image> _iconImage;
    // The opacity of the icon, over the seconds since it changed.
    Curve _fadeInCurve;
    // The button is on its way out, which is over at that time. Nothing holds that up.
    bool hiding = false;
    float hideTime = 0;
    Ref<Animator> animator;
    float iconChangeTime = 0;
};

}  // namespace game
