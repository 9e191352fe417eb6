#pragma once

#include <memory>
#include <vector>

#include "engine/graphics/sprite.h"
#include "engine/maths/colour.h"
#include "ui/lists/view_pool.h"

namespace game {

class Button;
class GameController;
class Image;
class Text;
class WeaponParameters;

// A weapon in the buy menu. Selected is what the player has; a tap selects it, if it can be had.
class WeaponItemView : public View {
public:
    bool IsSelected() const { return isSelected; }
    // Selects the weapon, or not; nothing while it isn't selectable. Raises OnSelected when it becomes
    // selected.
    void SetIsSelected(bool value);
    bool IsSelectable() const { return isSelectable; }
    void SetIsSelectable(bool value);
    Action<> OnSelected;
    Action<> OnInfoSelected;

    void SetWeaponCost(int cost);
    void SetWeaponCostEnabled(bool enabled);
    void SetName(const std::string& text);
    void SetWeaponIcon(const Ref<Sprite>& icon);

    void OnCreate() override;
    void VisitFields(FieldVisitor& visit) override;

private:
    void SetColours(const Colour& colour, const Colour& costColour);

    Ref<Text> _nameText;
    Ref<Image> _weaponIcon;
    Ref<Text> _weaponCostText;
    Colour _selectableColor = Colour::White;
    Colour _notSelectableColor = Colour::White;
    Colour _notSelectedColor = Colour::White;
    Colour _selectedColor = Colour::White;
    Colour _costColor = Colour::White;
    Ref<Button> _infoButton;
    Ref<Image> background;
    bool isSelectable = false;
    bool isSelected = false;
};

// The weapons of a category: the first seven.
class WeaponItemsView : public View {
public:
    static constexpr int MaxItems = 7;

    // Called once. ArgumentNullException "gameController".
    void Init(const Ref<GameController>& gameController);
    // Marks the weapons that the player has. InvalidOperationException "View not initialized" before Init.
    void SetWeapons(const std::vector<Ref<WeaponParameters>>& weapons);
    // Called when what can be bought may have changed.
    void Refresh();
    // Whether prices are seen, from the next Refresh on.
    bool WeaponCostEnabled = false;
    Action<const Ref<WeaponParameters>&> OnWeaponSelected;

    void OnCreate() override;
    void VisitFields(FieldVisitor& visit) override;

private:
    Ref<WeaponItemView> _prefab;
    std::unique_ptr<ViewPool<WeaponItemView>> pool;
    Ref<GameController> gameController;
    std::vector<Ref<WeaponParameters>> weapons;
};

}  // namespace game
