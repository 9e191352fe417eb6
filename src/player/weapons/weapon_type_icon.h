#pragma once

#include <map>
#include <vector>

#include "engine/graphics/sprite.h"
#include "player/weapons/weapon_type.h"

namespace game {

// The icon of one kind of thing in a hand. Buttons and markers have lists of them.
class WeaponTypeIcon {
public:
    game::WeaponType WeaponType() const { return _weaponType; }
    const Ref<Sprite>& Icon() const { return _icon; }

    // DuplicateKeyException when a kind has two.
    static std::map<game::WeaponType, Ref<Sprite>> MakeTable(const std::vector<WeaponTypeIcon>& icons);

    void VisitFields(FieldVisitor& visit);

private:
    game::WeaponType _weaponType = game::WeaponType::None;
    Ref<Sprite> _icon;
};

}  // namespace game
