#include "hud/touch/aim_button.h"

#include "engine/widgets/image.h"
#include "player/player_controller.h"
#include "player/weaponry_controller.h"
#include "weapons/gun_parameters.h"

namespace game {

REGISTER_CLASS(AimButton);

void AimButton::VisitFields(FieldVisitor& visit) {
    HudButton::VisitFields(visit);
    visit(FIELD(_image));
    visit(FIELD(_aimSprite));
    visit(FIELD(_throwGrenadeSprite));
}

void AimButton::SetPlayerController(const Ref<PlayerController>& player) {
    trackedWeapon = nullptr;
    SetShown(bool(player));
}

void AimButton::UpdateView(PlayerController& player) {
    const Ref<WeaponController>& weapon = player.WeaponryController()->CurrentWeapon();
    if (weapon == trackedWeapon) return;
    trackedWeapon = weapon;
    const WeaponType type = weapon ? weapon->WeaponType() : WeaponType::None;
    if (type == WeaponType::Gun) {
        _image->SetSprite(_aimSprite);
        const auto& gun = dynamic_cast<const GunParameters&>(*weapon->WeaponParameters());
        return SetShown(gun.SightType() != SightType::Default);
    }
    if (type == WeaponType::Grenade) _image->SetSprite(_throwGrenadeSprite);
    SetShown(type == WeaponType::Grenade && IsGrenadeSecondButtonEnabled);
}

}  // namespace game
