#pragma once

#include "engine/graphics/sprite.h"
#include "player/weapons/weapon_type.h"

namespace game {

// The icon of one kind of thing in a hand. Buttons and markers have lists of them.
class WeaponTypeIcon {
public:
    game::WeaponType WeaponType() const { return _weaponType; }
    const Ref<Sprite>& Icon() const { return _icon; }

    void VisitFields(FieldVisitor& visit) {
        visit(FIELD(_weaponType));
        visit(FIELD(_icon));
    }

private:
    game::WeaponType _weaponType = game::WeaponType::None;
    Ref<Sprite> _icon;
};

}  // namespace game
