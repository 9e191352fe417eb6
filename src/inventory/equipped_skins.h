#pragma once

#include <map>
#include <optional>

#include "backend/services/inventory/orvex_inventory_item.h"
#include "core/world/team.h"
#include "inventory/item_definitions.h"

namespace game {

// A skin that the player has put on a weapon.
struct SkinItem {
    int32_t ItemId;
    Ref<game::SkinDefinition> SkinDefinition;
    // The item's own properties: later changes show here.
    std::shared_ptr<OrvexInventoryItemProperties> ItemProperties;
};

// Which skins a player wears in each team, as it was when this was made.
class EquippedSkins {
public:
    // No skins at all.
    EquippedSkins() = default;
    // Takes the equipped items among all. Of two on one weapon the later one counts.
    // InvalidOperationException for an item without its definition.
    EquippedSkins(const std::vector<Ref<SkinDefinition>>& definitions, const OrvexInventoryItems& items);

    // The skin that a team's weapon wears. NotSupportedException unless the team is Ct or Tr.
    const SkinItem* GetSkin(Team team, WeaponId weapon) const;
    const SkinItem* GetKnife(Team team) const;
    // The skins of both teams, each once.
    std::vector<Ref<SkinDefinition>> Definitions() const;

private:
    struct Side {
        std::map<WeaponId, SkinItem> skins;
        std::optional<SkinItem> knife;
    };
    const Side& Of(Team team) const;

    Side ct;
    Side tr;
};

}  // namespace game
