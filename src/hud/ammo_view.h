#pragma once

#include "engine/maths/colour.h"
#include "ui/view.h"

namespace game {

class Text;

// The ammunition: the rounds in the magazine, and those beside it.
class AmmoView : public View {
public:
    void SetCurMagazineAmmo(int16_t rounds);
    void SetRestAmmoAmount(int16_t rounds);
    // Called when the magazine runs low, or doesn't any more.
    void SetCriticalMagazineAmmo(bool critical);
    void SetTextViewVisible(bool visible);
    // A plate of its own, for where it stands away from the weapon's.
    void SetPlateVisible(bool visible);

    void VisitFields(FieldVisitor& visit) override;

private:
    Ref<Object> _plate;
    Ref<Text> _magazineAmmo;
    Ref<Text> _restAmmo;
    Colour _magazineColorNormal = Colour::White;
    Colour _magazineColorCritical = Colour::White;
};

}  // namespace game
