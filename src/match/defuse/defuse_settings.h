#pragma once

#include <string>

#include "engine/objects/fields.h"
#include "weapons/weapon_id.h"

namespace game {

// The money for a kill with one kind of gun.
class DefuseGunTypeReward {
public:
    game::GunType GunType() const { return _gunType; }
    int RewardMoney() const { return _rewardMoney; }

    void VisitFields(FieldVisitor& visit) {
        visit(FIELD(_gunType));
        visit(FIELD(_rewardMoney));
    }

private:
    game::GunType _gunType{};
    int32_t _rewardMoney = 0;
};

// The money for a kill with one weapon.
class WeaponIdReward {
public:
    game::WeaponId WeaponId() const { return _weaponId; }
    int RewardMoney() const { return _rewardMoney; }

    void VisitFields(FieldVisitor& visit) {
        visit(FIELD(_weaponId));
        visit(FIELD(_rewardMoney));
    }

private:
    game::WeaponId _weaponId{};
    int32_t _rewardMoney = 0;
};

// Events that the mode's signals play.
class DefuseSoundEvents {
public:
    const std::string& CtWin() const { return _ctWin; }
    const std::string& TrWin() const { return _trWin; }
    const std::string& BombHasBeenPlanted() const { return _bombHasBeenPlanted; }
    const std::string& BombHasBeenDefused() const { return _bombHasBeenDefused; }
    const std::string& PlantingTheBomb() const { return _plantingTheBomb; }
    const std::string& DefusingTheBomb() const { return _defusingTheBomb; }
    const std::string& KillSound() const { return _killSound; }

    void VisitFields(FieldVisitor& visit) {
        visit(FIELD(_ctWin));
        visit(FIELD(_trWin));
        visit(FIELD(_bombHasBeenPlanted));
        visit(FIELD(_bombHasBeenDefused));
        visit(FIELD(_plantingTheBomb));
        visit(FIELD(_defusingTheBomb));
        visit(FIELD(_killSound));
    }

private:
    std::string _ctWin;
    std::string _trWin;
    std::string _bombHasBeenPlanted;
    std::string _bombHasBeenDefused;
    std::string _plantingTheBomb;
    std::string _defusingTheBomb;
    std::string _killSound;
};

}  // namespace game
