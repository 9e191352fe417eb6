#include "inventory/equipped_skins.h"

#include <algorithm>

#include "engine/base/error.h"
#include "inventory/inventory_extension.h"

namespace game {

EquippedSkins::EquippedSkins(const std::vector<Ref<SkinDefinition>>& definitions,
                             const OrvexInventoryItems& items) {
    for (const auto& item : items) {
        const auto found =
            std::find_if(definitions.begin(), definitions.end(), [&](const Ref<SkinDefinition>& definition) {
                return item->Definition && definition->NumId() == item->Definition->Id;
            });
        if (found == definitions.end()) {
            throw InvalidOperationException("Item " + std::to_string(item->Id) +
                                            " is equipped without a skin definition");
        }
        const SkinItem skin{item->Id, *found, item->ItemProperties};
        const WeaponId weapon = skin.SkinDefinition->WeaponId();
        for (const Team team : {Team::Ct, Team::Tr}) {
            if (!InventoryExtension::IsEquippedFor(*item, team)) continue;
            Side& side = team == Team::Ct ? ct : tr;
            if (WeaponIdExtensions::IsKnife(weapon)) side.knife = skin;
            side.skins.insert_or_assign(weapon, skin);
        }
    }
}

const EquippedSkins::Side& EquippedSkins::Of(Team team) const {
    if (team == Team::Ct) return ct;
    if (team == Team::Tr) return tr;
    throw NotSupportedException("Team " + ToText(team) + " has no skins");
}

const SkinItem* EquippedSkins::GetSkin(Team team, WeaponId weapon) const {
    const Side& side = Of(team);
    const auto found = side.skins.find(weapon);
    return found == side.skins.end() ? nullptr : &found->second;
}

const SkinItem* EquippedSkins::GetKnife(Team team) const {
    const Side& side = Of(team);
    return side.knife ? &*side.knife : nullptr;
}

std::vector<Ref<SkinDefinition>> EquippedSkins::Definitions() const {
    std::vector<Ref<SkinDefinition>> definitions;
    for (const Side* side : {&ct, &tr}) {
        for (const auto& [weapon, skin] : side->skins) {
            if (std::ranges::find(definitions, skin.SkinDefinition) == definitions.end()) {
                definitions.push_back(skin.SkinDefinition);
            }
        }
    }
    return definitions;
}

}  // namespace game
