#pragma once

#include "engine/maths/colour.h"
#include "room/room_player.h"
#include "ui/view.h"

namespace game {

class Image;
class Text;
class WeaponryController;

// All about the player who is being watched: how they fare, what they have done, what they carry.
class SpectatorPlayerView : public View {
public:
    using View::Show;
    void Show(const RoomPlayer& player);
    void Refresh(const RoomPlayer& player);
    void VisitFields(FieldVisitor& visit) override;

private:
    // Shows what they carry; nothing for somebody who isn't in the level.
    void ShowWeapons(const Ref<WeaponryController>& weaponry);

    Ref<Text> _nameText;
    Ref<Image> _iconImage;
    Ref<Image> _badgeImage;
    Colour _trColor = Colour::White;
    Colour _ctColor = Colour::White;
    Ref<Text> _healthText;
    Ref<Image> _healthBar;
    Ref<Text> _armorText;
    Ref<Text> _killsText;
    Ref<Text> _assistsText;
    Ref<Text> _deathsText;
    Ref<Text> _magazineAmmoText;
    Ref<Text> _restAmmoText;
    Ref<Image> _currentWeaponImage;
    Ref<Image> _primaryWeaponImage;
    // Their pistol; the knife when there is none.
    Ref<Image> _secondaryWeaponImage;
    Ref<Image> _grenade1WeaponImage;
    Ref<Image> _grenade2WeaponImage;
    Ref<Image> _grenade3WeaponImage;
};

}  // namespace game
