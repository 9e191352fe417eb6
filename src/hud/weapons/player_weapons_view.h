#pragma once

#include "room/room_player.h"
#include "ui/view.h"

namespace game {

class Image;
class Text;
class WeaponParameters;

// What a player carries: their gun, their pistol and their grenades. Without an object in the level only the
// player is shown.
class PlayerWeaponsView : public View {
public:
    static constexpr int MaxWeaponCount = 5;

    void SetWeapons(const RoomPlayer& player);
    void SetMoney(int money);
    // Shows or hides the money; hidden at first.
    void SetMoneyEnabled(bool enabled);

    void OnCreate() override;
    void VisitFields(FieldVisitor& visit) override;

private:
    Ref<Image> _primaryWeaponImage;
    Ref<Image> _secondaryWeaponImage;
    Ref<Image> _grenade1WeaponImage;
    Ref<Image> _grenade2WeaponImage;
    Ref<Image> _grenade3WeaponImage;
    Ref<Text> _nameText;
    // The money; may be missing.
    Ref<Text> _moneyText;
    Ref<Image> _avatarImage;
    // Whether weapons are drawn in lines.
    bool _line = false;
};

// One weapon, with its name.
class PlayerWeaponView : public View {
public:
    void SetWeapon(const WeaponParameters& weapon);
    void VisitFields(FieldVisitor& visit) override;

private:
    Ref<Image> _lineImage;
    Ref<Text> _nameText;
};

}  // namespace game
