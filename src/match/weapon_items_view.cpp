#include "match/weapon_items_view.h"

#include <algorithm>

#include "core/world/component_extensions.h"
#include "engine/widgets/control.h"
#include "engine/widgets/image.h"
#include "engine/widgets/text.h"
#include "match/game_controller.h"
#include "weapons/weapon_parameters.h"

namespace game {

REGISTER_CLASS(WeaponItemView);
REGISTER_CLASS(WeaponItemsView);

// --- a weapon ---

void WeaponItemView::VisitFields(FieldVisitor& visit) {
    View::VisitFields(visit);
    visit(FIELD(_nameText));
    visit(FIELD(_weaponIcon));
    visit(FIELD(_weaponCostText));
    visit(FIELD(_selectableColor));
    visit(FIELD(_notSelectableColor));
    visit(FIELD(_notSelectedColor));
    visit(FIELD(_selectedColor));
    visit(FIELD(_costColor));
    visit(FIELD(_infoButton));
}

void WeaponItemView::OnCreate() {
    background = GetRequiredComponent<Image>(*this);
    GetRequiredComponent<Button>(*this)->Clicked.Add([this] { SetIsSelected(true); });
    _infoButton->Clicked.Add([this] { OnInfoSelected(); });
    SetColours(_notSelectedColor, _costColor);
    background->SetColour(_notSelectedColor);
}

void WeaponItemView::SetColours(const Colour& colour, const Colour& costColour) {
    _nameText->SetColour(colour);
    _weaponIcon->SetColour(colour);
    _weaponCostText->SetColour(costColour);
}

void WeaponItemView::SetIsSelectable(bool value) {
    isSelectable = value;
    SetColours(value ? _selectableColor : _notSelectableColor, value ? _costColor : _notSelectableColor);
}

void WeaponItemView::SetIsSelected(bool value) {
    if (!isSelectable || value == isSelected) return;
    isSelected = value;
    const Colour& colour = value ? _selectedColor : _notSelectedColor;
    SetColours(colour, value ? _costColor.WithAlpha(_selectedColor.a) : _costColor);
    background->SetColour(colour);
    if (value) OnSelected();
}

void WeaponItemView::SetWeaponCost(int cost) {
    _weaponCostText->SetText("$" + std::to_string(cost));
}

void WeaponItemView::SetWeaponCostEnabled(bool enabled) {
    _weaponCostText->GetObject().SetActive(enabled);
}

void WeaponItemView::SetName(const std::string& text) {
    _nameText->SetText(text);
}

void WeaponItemView::SetWeaponIcon(const Ref<Sprite>& icon) {
    _weaponIcon->SetSprite(icon);
}

// --- all of a category ---

void WeaponItemsView::VisitFields(FieldVisitor& visit) {
    View::VisitFields(visit);
    visit(FIELD(_prefab));
}

void WeaponItemsView::OnCreate() {
    pool = std::make_unique<ViewPool<WeaponItemView>>(_prefab, MaxItems);
}

void WeaponItemsView::Init(const Ref<GameController>& newController) {
    if (!newController) throw ArgumentNullException("gameController");
    gameController = newController;
}

void WeaponItemsView::SetWeapons(const std::vector<Ref<WeaponParameters>>& newWeapons) {
    if (!gameController) throw InvalidOperationException("View not initialized");
    weapons = newWeapons;
    const std::vector<Ref<WeaponParameters>> owned = gameController->GetPlayerWeapons();
    const auto& items = pool->GetItems(std::min(int(weapons.size()), MaxItems));
    for (size_t i = 0; i < items.size(); ++i) {
        WeaponItemView& item = *items[i];
        item.SetName(weapons[i]->DisplayName());
        // What the player has is marked, not bought: nobody hears of it, whatever the row showed before.
        item.OnSelected = nullptr;
        if (!item.IsSelectable()) item.SetIsSelectable(true);
        item.SetIsSelected(std::ranges::any_of(
            owned, [&](const Ref<WeaponParameters>& weapon) { return weapon->Id() == weapons[i]->Id(); }));
        item.SetWeaponIcon(weapons[i]->Sprites().Line());
    }
    Refresh();
}

void WeaponItemsView::Refresh() {
    const std::vector<Ref<WeaponItemView>>& items = pool->Items();
    for (size_t i = 0; i < items.size(); ++i) {
        const Ref<WeaponParameters>& weapon = weapons[i];
        WeaponItemView& item = *items[i];
        item.SetWeaponCost(weapon->Cost());
        item.SetWeaponCostEnabled(WeaponCostEnabled);
        if (!item.IsSelected()) item.SetIsSelectable(gameController->CanBuyWeapon(weapon));
        item.OnSelected = [this, weapon] { OnWeaponSelected(weapon); };
    }
}

}  // namespace game
