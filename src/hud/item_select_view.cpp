#include "hud/item_select_view.h"

#include "core/log/tagged_logger.h"
#include "engine/widgets/image.h"
#include "hud/item_select_view_item.h"
#include "player/weapons/weapon_controller.h"

namespace game {

REGISTER_CLASS(ItemSelectView);

void ItemSelectView::VisitFields(FieldVisitor& visit) {
    View::VisitFields(visit);
    visit(FIELD(_selectableItems));
    visit(FIELD(_reloadImgColorSelected));
    visit(FIELD(_reloadImgColorUnselected));
    visit(FIELD(_reloadImg));
}

void ItemSelectView::Show() {
    View::Show();
    for (const Ref<ItemSelectViewItem>& item : _selectableItems) {
        item->SetSelected(false);
        item->FadeIn();
    }
}

void ItemSelectView::SetWeaponList(const std::vector<Ref<WeaponController>>& weapons) {
    if (weapons.size() > 4) LoggerOf<ItemSelectView>().Error("Slot Length Can't Be More Than > 4");
    for (size_t i = 0; i < _selectableItems.size(); ++i) _selectableItems[i]->SetWeapon(weapons.at(i));
}

void ItemSelectView::SetSelectedSlot(int slot) {
    _reloadImg->SetColour(slot == 0 ? _reloadImgColorSelected : _reloadImgColorUnselected);
    for (size_t i = 0; i < _selectableItems.size(); ++i) _selectableItems[i]->SetSelected(int(i) + 1 == slot);
}

}  // namespace game
