#include "hud/hud_view.h"

#include <algorithm>
#include <cmath>

#include "engine/widgets/canvas.h"
#include "hud/aim_view.h"
#include "hud/ammo_view.h"
#include "hud/grenade_info_view.h"
#include "hud/hit_indicator_view.h"
#include "hud/hit_marker_view.h"
#include "hud/item_select_view.h"
#include "hud/player_stats_view.h"
#include "hud/progress_view.h"
#include "hud/touch/action_button.h"
#include "hud/touch/aim_button.h"
#include "hud/touch/drop_button.h"
#include "hud/touch/item_select_area.h"
#include "hud/touch/pickup_button.h"
#include "hud/touch/shoot_button.h"
#include "hud/touch/touch_controller.h"
#include "hud/untouchable_view.h"
#include "hud/weapon_info_view.h"
#include "player/player_controller.h"
#include "player/weaponry_controller.h"
#include "settings/controls_settings_manager.h"

namespace game {

REGISTER_CLASS(HUDView);

namespace {

constexpr int slotsInList = 4;

}  // namespace

void HUDView::VisitFields(FieldVisitor& visit) {
    View::VisitFields(visit);
    visit(FIELD(AimView));
    visit(FIELD(AimButton));
    visit(FIELD(HitMarkerView));
    visit(FIELD(ItemSelectView));
    visit(FIELD(WeaponInfoView));
    visit(FIELD(GrenadeInfoView));
    visit(FIELD(PlayerStatsView));
    visit(FIELD(HitIndicatorView));
    visit(FIELD(ProgressView));
    visit(FIELD(ShootButton));
    visit(FIELD(ActionButton));
    visit(FIELD(PickupButton));
    visit(FIELD(DropButton));
    visit(FIELD(UntouchableView));
    visit(FIELD(_left));
    visit(FIELD(_right));
}

void HUDView::OnCreate() {
    // The components that come first, in this order.
    const std::pair<const char*, Ref<IHudComponent>> known[] = {
        {"AimView", AimView},
        {"AimButton", AimButton},
        {"HitMarkerView", HitMarkerView},
        {"WeaponInfoView", WeaponInfoView},
        {"GrenadeInfoView", GrenadeInfoView},
        {"PlayerStatsView", PlayerStatsView},
        {"HitIndicatorView", HitIndicatorView},
        {"ProgressView", ProgressView},
        {"ShootButton", ShootButton},
        {"ActionButton", ActionButton},
        {"PickupButton", PickupButton},
        {"DropButton", DropButton},
        {"UntouchableView", UntouchableView},
    };
    for (const auto& [name, component] : known) {
        if (!component) throw InvalidOperationException(GetObject().Describe() + " has no " + name);
        components.push_back(component);
    }
}

void HUDView::Initialize(const Ref<TouchController>& touchController) {
    ItemSelectArea& weapons = *touchController->WeaponSelectArea;
    weapons.onItemSelect.Add(this, &HUDView::OnWeaponSlotSelect);
    weapons.onItemSelected.Add(this, &HUDView::OnWeaponSlotSelected);
    weapons.onTouchDownEvent.Add(this, &HUDView::OnWeaponTouchDown);
    ItemSelectArea& grenades = *touchController->GrenadeSelectArea;
    grenades.onItemSelect.Add(this, &HUDView::OnGrenadeSlotSelect);
    grenades.onItemSelected.Add(this, &HUDView::OnGrenadeSlotSelected);
    grenades.onTouchDownEvent.Add(this, &HUDView::OnGreandeTouchDown);
}

void HUDView::SetPlayerController(const Ref<PlayerController>& player) {
    playerController = player;
    for (const Ref<IHudComponent>& component : GetObject().Parent()->FindAllInChildren<IHudComponent>(true)) {
        if (std::ranges::find(components, component) == components.end()) components.push_back(component);
    }
    for (const Ref<IHudComponent>& component : components) component->SetPlayerController(player);
    GetObject().SetActive(bool(player));
}

// After the player has moved, aimed and fired.
void HUDView::OnLateFrame() {
    if (!playerController) return;
    for (const Ref<IHudComponent>& component : components) component->UpdateView(*playerController);
    // Who watches somebody else has these values on the spectators' panel, which lies over them.
    MakeRoom(AimView->IsScopeShown() && playerController->IsMine());
}

void HUDView::MakeRoom(bool isScopeShown) {
    // Canvas units: the plate of health lies this far in the lens, and the rounds are as far beside it on the other side.
    constexpr float healthAside = 100, roundsBeside = 415;
    for (const Component* weapons :
         {static_cast<const Component*>(&*WeaponInfoView), static_cast<const Component*>(&*GrenadeInfoView)})
        weapons->Find<CanvasGroup>()->SetAlpha(isScopeShown ? 0 : 1);
    const float rounds = WeaponInfoView->AmmoView()->GetObject().LocalPosition().x;
    // Whoever has put them elsewhere finds them there.
    const bool isInLens = std::abs(rounds) < roundsBeside;
    _left->SetAnchoredPosition({isScopeShown ? -healthAside : 0, 0});
    WeaponInfoView->AmmoView()->SetPlateVisible(isScopeShown && isInLens);
    _right->SetAnchoredPosition({isScopeShown && isInLens ? roundsBeside - rounds : 0, 0});
}

void HUDView::SetControlsSettings(const ControlsSettings& settings) {
    AimView->SetCrosshairSettings(settings.CrosshairSettings);
    AimButton->IsGrenadeSecondButtonEnabled = settings.IsGrenadeSecondButtonEnabled;
    const ControlsCustomSettings* custom = settings.CustomSettings.get();
    if (!custom) return;
    ControlsSettingsManager::ApplyElement(RectPlacement::Of(*WeaponInfoView), custom->WeaponInfoView);
    ControlsSettingsManager::ApplyElement(RectPlacement::Of(*GrenadeInfoView), custom->GrenadeInfoView);
    // The view of the ammunition stays as high as its texts.
    RectPlacement& ammo = RectPlacement::Of(*WeaponInfoView->AmmoView());
    const float height = ammo.Height();
    ControlsSettingsManager::ApplyElement(ammo, custom->AmmoView);
    ammo.SetHeight(height);
}

void HUDView::ShowItems(int firstSlot) {
    std::vector<Ref<WeaponController>> items(slotsInList);
    for (const Ref<WeaponController>& weapon : playerController->WeaponryController()->GetWeapons()) {
        const int index = weapon ? weapon->SlotIndex() - firstSlot : -1;
        if (index >= 0 && index < slotsInList) items[index] = weapon;
    }
    ItemSelectView->Show();
    ItemSelectView->SetWeaponList(items);
}

void HUDView::OnWeaponSlotSelect(int slot) {
    ItemSelectView->SetSelectedSlot(slot);
}

void HUDView::OnGrenadeSlotSelect(int slot) {
    ItemSelectView->SetSelectedSlot(slot > slotsInList ? slot - slotsInList : slot);
}

void HUDView::OnWeaponSlotSelected(int slot) {
    ItemSelectView->Hide();
}

void HUDView::OnGrenadeSlotSelected(int slot) {
    ItemSelectView->Hide();
}

}  // namespace game
