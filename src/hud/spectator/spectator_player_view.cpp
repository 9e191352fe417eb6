#include "hud/spectator/spectator_player_view.h"

#include <algorithm>

#include "engine/widgets/image.h"
#include "engine/widgets/text.h"
#include "hud/weapons/weapon_images.h"
#include "matchdata/avatar_support.h"
#include "matchdata/player_properties.h"
#include "matchdata/player_properties_extensions.h"
#include "player/guns/gun_controller.h"
#include "player/player_controller.h"
#include "player/player_manager.h"
#include "player/weaponry_controller.h"

namespace game {

REGISTER_CLASS(SpectatorPlayerView);

void SpectatorPlayerView::VisitFields(FieldVisitor& visit) {
    View::VisitFields(visit);
    visit(FIELD(_nameText));
    visit(FIELD(_iconImage));
    visit(FIELD(_badgeImage));
    visit(FIELD(_trColor));
    visit(FIELD(_ctColor));
    visit(FIELD(_healthText));
    visit(FIELD(_healthBar));
    visit(FIELD(_armorText));
    visit(FIELD(_killsText));
    visit(FIELD(_assistsText));
    visit(FIELD(_deathsText));
    visit(FIELD(_magazineAmmoText));
    visit(FIELD(_restAmmoText));
    visit(FIELD(_currentWeaponImage));
    visit(FIELD(_primaryWeaponImage));
    visit(FIELD(_secondaryWeaponImage));
    visit(FIELD(_grenade1WeaponImage));
    visit(FIELD(_grenade2WeaponImage));
    visit(FIELD(_grenade3WeaponImage));
}

void SpectatorPlayerView::Show(const RoomPlayer& player) {
    Show();
    Refresh(player);
}

void SpectatorPlayerView::Refresh(const RoomPlayer& player) {
    using Properties = PlayerPropertiesExtensions;
    _nameText->SetText(player.Nickname());
    _iconImage->SetSprite(AvatarSupport::GetAvatar(player));
    PlayerAvatarImages::SetBadge(_badgeImage, player);
    const Colour& colour = Properties::GetTeam(player) == Team::Ct ? _ctColor : _trColor;
    for (const Ref<Graphic>& widget :
         std::initializer_list<Ref<Graphic>>{_nameText, _healthText, _healthBar, _armorText})
        widget->SetColour(colour);
    // Below 0 for the dead.
    const int health = std::max(PlayerProperties::GetHealth(player), 0);
    _healthText->SetText(std::to_string(health));
    _healthBar->SetFillAmount(float(health) / 100);
    _armorText->SetText(std::to_string(PlayerProperties::GetArmor(player)));
    _killsText->SetText(std::to_string(Properties::GetKills(player)));
    _assistsText->SetText(std::to_string(Properties::GetAssists(player)));
    _deathsText->SetText(std::to_string(Properties::GetDeaths(player)));
    const Ref<PlayerController> body = PlayerManager::Instance()->GetController(player.Number());
    ShowWeapons(body ? body->WeaponryController() : nullptr);
}

void SpectatorPlayerView::ShowWeapons(const Ref<WeaponryController>& weaponry) {
    const auto ofSlot = [&](uint8_t slot) {
        return weaponry ? weaponry->GetWeaponController(slot) : nullptr;
    };
    const Ref<WeaponController> current = weaponry ? weaponry->CurrentWeapon() : nullptr;
    const Ref<WeaponController> pistol = ofSlot(WeaponSlot::Pistol);
    WeaponImages::Show(_currentWeaponImage, current, true);
    WeaponImages::Show(_primaryWeaponImage, ofSlot(WeaponSlot::LargeGun), true);
    WeaponImages::Show(_secondaryWeaponImage, pistol ? pistol : ofSlot(WeaponSlot::Knife), true);
    WeaponImages::Show(_grenade1WeaponImage, ofSlot(WeaponSlot::Grenades), true);
    WeaponImages::Show(_grenade2WeaponImage, ofSlot(WeaponSlot::Grenades + 1), true);
    WeaponImages::Show(_grenade3WeaponImage, ofSlot(WeaponSlot::Grenades + 2), true);

    const auto* gun = dynamic_cast<const GunController*>(current.OrNull());
    _magazineAmmoText->GetObject().SetActive(gun != nullptr);
    _restAmmoText->GetObject().SetActive(gun != nullptr);
    if (!gun) return;
    _magazineAmmoText->SetText(std::to_string(gun->MagazineCapacity()));
    _restAmmoText->SetText(std::to_string(gun->Capacity()));
}

}  // namespace game
