#pragma once

#include <map>
#include <memory>
#include <optional>
#include <vector>

#include "engine/maths/colour.h"
#include "match/weapon_category.h"
#include "ui/hud.h"
#include "ui/lists/view_pool.h"

namespace game {

class Button;
class GameController;
class PlayerWeaponsView;
class Text;
class WeaponCategoriesView;
class WeaponDetailsView;
class WeaponItemsView;
class WeaponParameters;

// The buy menu. A tap on a weapon buys it; the match controller decides what can be bought, and what that
// costs.
class WeaponBuyHud : public Hud<WeaponBuyHud> {
public:
    static constexpr int MaxTeammates = 5;

    // Once. Each side only sees what it may have, unless teams are ignored. ArgumentNullException
    // "gameController".
    void Init(const Ref<GameController>& gameController, bool ignoreWeaponTeam);
    // What the player has, or may buy, has changed. While it is open.
    void Refresh();
    // Living teammates, and what they carry.
    void RefreshTeammatesWeapons();

    // Seconds; red below 10.
    void SetTimeLeft(float seconds);
    void SetTimeLeftTitle(const std::string& text);
    void SetTimerEnabled(bool enabled);
    // Whether the player's money and the prices are seen. Off at first.
    void SetMoneyEnabled(bool enabled);

    void OnCreate() override;
    void VisitFields(FieldVisitor& visit) override;

protected:
    void OnOpen() override;

private:
    using HudBase::Init;
    // None for what isn't sold here.
    static std::optional<WeaponCategory> GetCategory(const WeaponParameters& weapon);
    void GroupByCategory(const std::vector<Ref<WeaponParameters>>& weapons);
    bool IsForLocalTeam(const WeaponParameters& weapon) const;
    void HandleCategorySelected(WeaponCategory category);
    void HandleWeaponSelected(const Ref<WeaponParameters>& weapon);
    void RefreshItems();
    void RefreshPlayerWeapons();

    Ref<Text> _timeLeftTitle;
    Ref<Text> _timeLeftText;
    Colour _timeLeftColor = Colour::White;
    Colour _timeLeftRedColor = Colour::White;
    Ref<WeaponCategoriesView> _categoriesView;
    Ref<WeaponItemsView> _itemsView;
    Ref<WeaponDetailsView> _detailsView;
    // The local player's.
    Ref<PlayerWeaponsView> _weaponView;
    Ref<PlayerWeaponsView> _teammateWeaponView;
    Ref<Button> _closeButton;

    Ref<GameController> gameController;
    bool ignoreWeaponTeam = false;
    // In the order of the match.
    std::map<WeaponCategory, std::vector<Ref<WeaponParameters>>> weaponsByCategory;
    // None when nothing is sold.
    std::optional<WeaponCategory> currentCategory;
    std::unique_ptr<ViewPool<PlayerWeaponsView>> teammateViews;
};

}  // namespace game
