#include "player/weapons/weapon_type_icon.h"

#include "engine/base/error.h"

namespace game {

void WeaponTypeIcon::VisitFields(FieldVisitor& visit) {
    visit(FIELD(_weaponType));
    visit(FIELD(_icon));
}

std::map<WeaponType, Ref<Sprite>> WeaponTypeIcon::MakeTable(const std::vector<WeaponTypeIcon>& icons) {
    std::map<game::WeaponType, Ref<Sprite>> table;
    for (const WeaponTypeIcon& icon : icons) {
        if (!table.emplace(icon.WeaponType(), icon.Icon()).second)
            throw DuplicateKeyException("A kind of weapons has two icons");
    }
    return table;
}

}  // namespace game
