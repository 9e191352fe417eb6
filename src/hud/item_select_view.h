#pragma once

#include <vector>

#include "engine/maths/colour.h"
#include "ui/view.h"

namespace game {

class Image;
class ItemSelectViewItem;
class WeaponController;

// The weapon wheel: what can be chosen while a finger is on the weapon, or on the grenades. Slots are counted
// from 1.
class ItemSelectView : public View {
public:
    // Fades the list in, with nothing selected.
    void Show() override;
    // Takes the weapons by slot, the first one at 0; none for an empty one. At least as many as there are
    // entries.
    void SetWeaponList(const std::vector<Ref<WeaponController>>& weapons);
    // Marks a slot; 0 is the middle, which reloads.
    void SetSelectedSlot(int slot);

    void VisitFields(FieldVisitor& visit) override;

private:
    std::vector<Ref<ItemSelectViewItem>> _selectableItems;
    Colour _reloadImgColorSelected = Colour::White;
    Colour _reloadImgColorUnselected = Colour::White;
    Ref<Image> _reloadImg;
};

}  // namespace game
