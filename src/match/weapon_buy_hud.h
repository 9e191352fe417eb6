#pragma once

#include <map>
#include <memory>
#include <optional>
#include <vector>

#include "engine/maths/colour.h"
#include "engine/widgets/back_handler.h"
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

// The buy menu, the shop of a match. A tap on a weapon buys it; the match controller decides what can be
// bought, and what that costs.
class WeaponBuyHud : public Hud<WeaponBuyHud>, public BackHandler {
public:
    static constexpr int MaxTeammates = 5;

    // Called once. Each side only sees what it may have, unless teams are ignored. ArgumentNullException
    // "gameController".
    void Init(const Ref<GameController>& gameController, bool ignoreWeaponTeam);
    // Called while it is open, when what the player has, or may buy, has changed.
    void Refresh();
    // Shows living teammates, and what they carry.
    void RefreshTeammatesWeapons();

    // Shows the seconds that are left; red below 10.
    void SetTimeLeft(float seconds);
    void SetTimeLeftTitle(const std::string& text);
    void SetTimerEnabled(bool enabled);
    // Shows or hides the player's money and the prices. Hidden at first.
    void SetMoneyEnabled(bool enabled);

    void OnCreate() override;
    void OnBack() override { Close(); }
    void VisitFields(FieldVisitor& visit) override;

protected:
    void OnOpen() override;

private:
    using HudBase::Init;
    // The tab of a weapon; none for what isn't sold here.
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
    // What the local player carries.
    Ref<PlayerWeaponsView> _weaponView;
    Ref<PlayerWeaponsView> _teammateWeaponView;
    Ref<Button> _closeButton;

    Ref<GameController> gameController;
    bool ignoreWeaponTeam = false;
    // The weapons of each tab, in the order of the match.
    std::map<WeaponCategory, std::vector<Ref<WeaponParameters>>> weaponsByCategory;
    // The tab that is open; none when nothing is sold.
    std::optional<WeaponCategory> currentCategory;
    std::unique_ptr<ViewPool<PlayerWeaponsView>> teammateViews;
};

}  // namespace game
