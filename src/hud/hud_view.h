#pragma once

#include <vector>

#include "hud/hud_component.h"
#include "ui/view.h"
#include "weapons/weapon_id.h"

namespace game {

class ActionButton;
class AimButton;
class AimView;
class DropButton;
class GrenadeInfoView;
class HitIndicatorView;
class HitMarkerView;
class ItemSelectView;
class PickupButton;
class PlayerStatsView;
class ProgressView;
class RectPlacement;
class ShootButton;
class TouchController;
class UntouchableView;
class WeaponController;
class WeaponInfoView;
struct ControlsSettings;

// All that shows the state of the player whose eyes we look through: every IHudComponent that stands below
// the controls. Hidden while there is no player. PlayerControls has one and tells it who that is.
class HUDView : public View {
public:
    // Called once: the list of weapons follows the fingers on these controls.
    void Initialize(const Ref<TouchController>& touchController);
    // Adds a component of the match's own. It hears of the next change of the player.
    void RegisterHud(const Ref<IHudComponent>& component) { components.push_back(component); }
    void SetPlayerController(const Ref<PlayerController>& player);
    void SetControlsSettings(const ControlsSettings& settings);

    void OnCreate() override;
    void OnLateFrame() override;
    void VisitFields(FieldVisitor& visit) override;

private:
    // Shows four slots, from that one on.
    void ShowItems(int firstSlot);
    void OnWeaponTouchDown() { ShowItems(WeaponSlot::LargeGun); }
    void OnGreandeTouchDown() { ShowItems(WeaponSlot::Grenades); }
    void OnWeaponSlotSelect(int slot);
    void OnGrenadeSlotSelect(int slot);
    void OnWeaponSlotSelected(int slot);
    void OnGrenadeSlotSelected(int slot);

    Ref<game::AimView> AimView;
    Ref<game::AimButton> AimButton;
    Ref<game::HitMarkerView> HitMarkerView;
    Ref<game::ItemSelectView> ItemSelectView;
    Ref<game::WeaponInfoView> WeaponInfoView;
    Ref<game::GrenadeInfoView> GrenadeInfoView;
    Ref<game::PlayerStatsView> PlayerStatsView;
    Ref<game::HitIndicatorView> HitIndicatorView;
    Ref<game::ProgressView> ProgressView;
    Ref<game::ShootButton> ShootButton;
    Ref<game::ActionButton> ActionButton;
    Ref<game::PickupButton> PickupButton;
    Ref<game::DropButton> DropButton;
    Ref<game::UntouchableView> UntouchableView;

    // What lies at the lower edge left and right of the middle, moved away from the lens of a scope.
    void MakeRoom(bool isScopeShown);

    Ref<RectPlacement> _left;
    Ref<RectPlacement> _right;
    std::vector<Ref<IHudComponent>> components;
    Ref<PlayerController> playerController;
};

}  // namespace game
