#include "hud/weapons/player_weapons_view.h"

#include "core/log/tagged_logger.h"
#include "engine/widgets/image.h"
#include "engine/widgets/text.h"
#include "hud/weapons/weapon_images.h"
#include "matchdata/avatar_support.h"
#include "player/player_controller.h"
#include "player/player_manager.h"
#include "player/weaponry_controller.h"
#include "weapons/weapon_parameters.h"

namespace game {

REGISTER_CLASS(PlayerWeaponsView);
REGISTER_CLASS(PlayerWeaponView);

void PlayerWeaponsView::VisitFields(FieldVisitor& visit) {
    View::VisitFields(visit);
    visit(FIELD(_primaryWeaponImage));
    visit(FIELD(_secondaryWeaponImage));
    visit(FIELD(_grenade1WeaponImage));
    visit(FIELD(_grenade2WeaponImage));
    visit(FIELD(_grenade3WeaponImage));
    visit(FIELD(_nameText));
    visit(FIELD(_moneyText));
    visit(FIELD(_avatarImage));
    visit(FIELD(_line));
}

void PlayerWeaponsView::OnCreate() {
    SetMoneyEnabled(false);
}

void PlayerWeaponsView::SetWeapons(const RoomPlayer& player) {
    _nameText->SetText(player.Nickname());
    _avatarImage->SetSprite(AvatarSupport::GetAvatar(player));
    LoggerOf<PlayerWeaponsView>().Debug("Set Avatar");
    const Ref<PlayerManager>& players = PlayerManager::Instance();
    const Ref<PlayerController> body =
        player.IsLocal() ? players->Controller() : players->GetController(player.Number());
    const auto show = [&](const Ref<Image>& image, uint8_t slot) {
        WeaponImages::Show(image, body ? body->WeaponryController()->GetWeaponController(slot) : nullptr,
                           _line);
    };
    show(_primaryWeaponImage, WeaponSlot::LargeGun);
    show(_secondaryWeaponImage, WeaponSlot::Pistol);
    show(_grenade1WeaponImage, WeaponSlot::Grenades);
    show(_grenade2WeaponImage, WeaponSlot::Grenades + 1);
    show(_grenade3WeaponImage, WeaponSlot::Grenades + 2);
}

void PlayerWeaponsView::SetMoney(int money) {
    if (_moneyText) _moneyText->SetText(std::to_string(money));
}

void PlayerWeaponsView::SetMoneyEnabled(bool enabled) {
    if (_moneyText) _moneyText->GetObject().SetActive(enabled);
}

void PlayerWeaponView::VisitFields(FieldVisitor& visit) {
    View::VisitFields(visit);
    visit(FIELD(_lineImage));
    visit(FIELD(_nameText));
}

void PlayerWeaponView::SetWeapon(const WeaponParameters& weapon) {
    _nameText->SetText(weapon.DisplayName());
    _lineImage->SetSprite(weapon.Sprites().Line());
}

}  // namespace game
