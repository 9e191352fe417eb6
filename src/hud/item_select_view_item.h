#pragma once

#include "engine/maths/curve.h"
#include "engine/objects/component.h"

namespace game {

class CanvasGroup;
class Image;
class Text;
class WeaponController;

// One slot in the list of weapons to choose from.
class ItemSelectViewItem : public Component {
public:
    // Shows a weapon, or an empty slot for none.
    void SetWeapon(const Ref<WeaponController>& weapon);
    void SetSelected(bool selected);
    void FadeIn();

    void OnFrame() override;
    void VisitFields(FieldVisitor& visit) override;

private:
    Ref<Image> _weaponImage;
    Ref<Text> _magazineAmmo;
    Ref<Text> _slashAmmo;
    Ref<Text> _restAmmo;
    // Never shown.
    Ref<Text> _quantity;
    // Shown while the slot is selected.
    Ref<Object> _headerGO;
    Ref<CanvasGroup> _backgroundCanvasGroup;
    // The opacity, over the share of the duration that has passed.
    Curve _fadeInCurve;
    float _fadeInDuration = 0;
    float fadeStartTime = 0;
    float targetAlpha = 1;
};

}  // namespace game
