#include "match/weapon_buy_hud.h"

#include <algorithm>

#include "core/log/tagged_logger.h"
#include "core/texts/text_utils.h"
#include "engine/widgets/control.h"
#include "engine/widgets/text.h"
#include "hud/weapons/player_weapons_view.h"
#include "hud/weapons/weapon_details_view.h"
#include "match/game_controller.h"
#include "match/weapon_categories_view.h"
#include "match/weapon_items_view.h"
#include "matchdata/player_properties.h"
#include "matchdata/player_properties_extensions.h"
#include "room/room_client.h"
#include "weapons/defuse_kit_parameters.h"
#include "weapons/grenade_parameters.h"
#include "weapons/gun_parameters.h"

namespace game {

REGISTER_CLASS(WeaponBuyHud);

// Seconds.
static constexpr float criticalTime = 10;

void WeaponBuyHud::VisitFields(FieldVisitor& visit) {
    HudBase::VisitFields(visit);
    visit(FIELD(_timeLeftTitle));
    visit(FIELD(_timeLeftText));
    visit(FIELD(_timeLeftColor));
    visit(FIELD(_timeLeftRedColor));
    visit(FIELD(_categoriesView));
    visit(FIELD(_itemsView));
    visit(FIELD(_detailsView));
    visit(FIELD(_weaponView));
    visit(FIELD(_teammateWeaponView));
    visit(FIELD(_closeButton));
}

void WeaponBuyHud::OnCreate() {
    _closeButton->Clicked.Add([this] { Close(); });
}

void WeaponBuyHud::Init(const Ref<GameController>& newController, bool newIgnoreWeaponTeam) {
    Init();
    ignoreWeaponTeam = newIgnoreWeaponTeam;
    if (!newController) throw ArgumentNullException("gameController");
    gameController = newController;
    teammateViews = std::make_unique<ViewPool<PlayerWeaponsView>>(_teammateWeaponView, MaxTeammates);
    const std::vector<Ref<WeaponParameters>>& weapons = gameController->GetSalableWeapons();
    GroupByCategory(weapons);
    _categoriesView->OnCategorySelected = {this, &WeaponBuyHud::HandleCategorySelected};
    _itemsView->Init(gameController);
    _itemsView->OnWeaponSelected = {this, &WeaponBuyHud::HandleWeaponSelected};
    std::vector<WeaponCategory> categories;
    for (const auto& [category, sold] : weaponsByCategory) categories.push_back(category);
    _categoriesView->SetCategories(categories);
    _detailsView->SetInventories(weapons);
}

// --- what is sold ---

std::optional<WeaponCategory> WeaponBuyHud::GetCategory(const WeaponParameters& weapon) {
    if (dynamic_cast<const DefuseKitParameters*>(&weapon)) return WeaponCategory::Equipment;
    if (dynamic_cast<const GrenadeParameters*>(&weapon)) return WeaponCategory::Grenades;
    if (!dynamic_cast<const GunParameters*>(&weapon)) return std::nullopt;
    const GunType type = WeaponIdExtensions::GetGunType(weapon.Id());
    switch (type) {
        case GunType::Pistol:
            return WeaponCategory::Pistols;
        case GunType::Heavy:
        case GunType::Shotgun:
            return WeaponCategory::Heavy;
        case GunType::Smg:
            return WeaponCategory::Smg;
        case GunType::Rifels:
            return WeaponCategory::Rifels;
        case GunType::None:
            break;
    }
    LoggerOf<WeaponBuyHud>().Error(FormatText("{0} not supported", type));
    return std::nullopt;
}

void WeaponBuyHud::GroupByCategory(const std::vector<Ref<WeaponParameters>>& weapons) {
    for (const Ref<WeaponParameters>& weapon : weapons) {
        if (const auto category = GetCategory(*weapon)) weaponsByCategory[*category].push_back(weapon);
    }
}

bool WeaponBuyHud::IsForLocalTeam(const WeaponParameters& weapon) const {
    return ignoreWeaponTeam || weapon.WeaponTeam() == Team::None ||
           weapon.WeaponTeam() == gameController->GetTeam();
}

// --- what is shown ---

void WeaponBuyHud::OnOpen() {
    if (!weaponsByCategory.empty()) currentCategory = weaponsByCategory.begin()->first;
    Refresh();
    RefreshTeammatesWeapons();
}

void WeaponBuyHud::Refresh() {
    if (currentCategory) _categoriesView->Select(*currentCategory);
    _detailsView->Clear();
    RefreshPlayerWeapons();
}

void WeaponBuyHud::RefreshPlayerWeapons() {
    const RoomPlayer player = gameController->Player();
    _weaponView->SetWeapons(player);
    _weaponView->SetMoney(PlayerPropertiesExtensions::GetMoney(player));
}

void WeaponBuyHud::RefreshItems() {
    std::vector<Ref<WeaponParameters>> weapons = weaponsByCategory[*currentCategory];
    std::erase_if(weapons, [this](const Ref<WeaponParameters>& weapon) { return !IsForLocalTeam(*weapon); });
    std::ranges::stable_sort(weapons, {}, [](const Ref<WeaponParameters>& weapon) { return weapon->Cost(); });
    _itemsView->SetWeapons(weapons);
}

void WeaponBuyHud::RefreshTeammatesWeapons() {
    std::vector<RoomPlayer> teammates = PlayerPropertiesExtensions::GetByTeam(
        RoomClient::Current().Players(), gameController->GetTeam(), true);
    std::erase_if(teammates, &PlayerProperties::IsDead);
    const auto& views = teammateViews->GetItems(std::min(int(teammates.size()), MaxTeammates));
    for (size_t i = 0; i < views.size(); ++i) views[i]->SetWeapons(teammates[i]);
}

void WeaponBuyHud::HandleCategorySelected(WeaponCategory category) {
    currentCategory = category;
    RefreshItems();
}

void WeaponBuyHud::HandleWeaponSelected(const Ref<WeaponParameters>& weapon) {
    _detailsView->ShowDetails(*weapon);
    gameController->BuyWeapon(weapon);
    RefreshPlayerWeapons();
    RefreshItems();
}

// --- the time for it ---

void WeaponBuyHud::SetTimeLeft(float seconds) {
    _timeLeftText->SetColour(seconds < criticalTime ? _timeLeftRedColor : _timeLeftColor);
    _timeLeftText->SetText(TextUtils::FormatMinutesSeconds(seconds));
}

void WeaponBuyHud::SetTimeLeftTitle(const std::string& text) {
    _timeLeftTitle->SetText(text);
}

void WeaponBuyHud::SetTimerEnabled(bool enabled) {
    _timeLeftTitle->GetObject().SetActive(enabled);
    _timeLeftText->GetObject().SetActive(enabled);
}

void WeaponBuyHud::SetMoneyEnabled(bool enabled) {
    _weaponView->SetMoneyEnabled(enabled);
    _itemsView->WeaponCostEnabled = enabled;
}

}  // namespace game
