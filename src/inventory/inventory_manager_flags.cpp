// What is equipped, seen and counted.
#include "backend/services/inventory/orvex_inventory_service.h"
#include "inventory/inventory_extension.h"
#include "inventory/inventory_manager.h"
#include "weapons/weapon_parameters.h"

namespace game {

bool InventoryManager::ShareSlot(const BackEndDefinition& one, const BackEndDefinition& other) const {
    const WeaponId a = GetSkinDefinition(one.Id)->WeaponId();
    const WeaponId b = GetSkinDefinition(other.Id)->WeaponId();
    return a == b || (WeaponIdExtensions::IsKnife(a) && WeaponIdExtensions::IsKnife(b));
}

Task<> InventoryManager::SetFlags(const std::map<int32_t, int32_t>& flags) {
    return BackEnd().SetInventoryItemsFlags(flags);
}

Task<> InventoryManager::SetEquippedFlags(const OrvexInventoryItem& item) {
    constexpr int32_t bit = InventoryItemFlags::Equipped;
    std::map<int32_t, int32_t> flags{{item.Id, item.Flags ^ bit}};
    if (item.Flags & bit) return SetFlags(flags);
    const auto others = GetItems([&](const OrvexInventoryItem& other) {
        if (other.Id == item.Id || !(other.Flags & bit)) return false;
        if (IsSkinItemDefinition(*item.Definition)) {
            return IsSkinItemDefinition(*other.Definition) && ShareSlot(*item.Definition, *other.Definition);
        }
        return IsBadgeItemDefinition(*item.Definition) && IsBadgeItemDefinition(*other.Definition);
    });
    for (const auto& other : others) flags[other->Id] = other->Flags & ~bit;
    return SetFlags(flags);
}

std::map<int32_t, int32_t> InventoryManager::GetEquippedFlagsFor(const OrvexInventoryItem& item,
                                                                 Team team) const {
    const int32_t bit = InventoryItemFlags::For(team);
    const int32_t otherSide = bit ^ (InventoryItemFlags::EquippedForCt | InventoryItemFlags::EquippedForTr);
    const int32_t before = item.Flags;
    // An item that nobody has seen yet and that one team has changes sides.
    std::map<int32_t, int32_t> flags{{item.Id, before == otherSide ? bit : before ^ bit}};
    if (before & bit || !IsSkinItemDefinition(*item.Definition)) return flags;
    const auto others = GetItems([&](const OrvexInventoryItem& other) {
        return other.Id != item.Id && other.Flags & bit && IsSkinItemDefinition(*other.Definition) &&
               ShareSlot(*item.Definition, *other.Definition);
    });
    for (const auto& other : others) flags[other->Id] = other->Flags & ~bit;
    return flags;
}

Task<> InventoryManager::SetEquippedFlagsForBoth(const OrvexInventoryItem& item) {
    // The caller's item may be gone after the first wait.
    const int32_t id = item.Id;
    const WeaponId weapon = GetSkinDefinition(item.Definition->Id)->WeaponId();
    const auto parameters = weapons.find(weapon);
    if (parameters == weapons.end()) throw KeyNotFoundException("There is no weapon " + ToText(weapon));
    const Team team = parameters->second->WeaponTeam();
    if (team != Team::Tr) co_await SetEquippedFlagsFor(item, Team::Ct);
    if (team != Team::Ct) co_await SetEquippedFlagsFor(*BackEnd().GetInventoryItem(id), Team::Tr);
}

Task<> InventoryManager::SetUnEquippedFlags(const OrvexInventoryItem& item) {
    return BackEnd().SetInventoryItemFlags(item.Id, InventoryItemFlags::Seen);
}

void InventoryManager::SetNewFlag(const OrvexInventoryItem& item) {
    if (InventoryExtension::IsNew(item)) MarkSeen(item.Id, InventoryItemFlags::ToggleSeen(item.Flags));
}

Task<> InventoryManager::MarkSeen(int32_t itemId, int32_t flags) {
    co_await BackEnd().SetInventoryItemFlags(itemId, flags);
    if (!IsMissing()) OnNewItemsCountUpdated();
}

InventoryItemId InventoryManager::GetMainBadgeId() const {
    RequireInitialized();
    for (const auto& badge : GetBadgeInventoryItems()) {
        if (InventoryExtension::IsEquipped(*badge)) return InventoryItemId(badge->Definition->Id);
    }
    return InventoryItemId::None;
}

EquippedSkins InventoryManager::GetEquippedSkins() const {
    if (IsInventoryBlocked()) return {};
    const OrvexInventoryItems items = GetItems([this](const OrvexInventoryItem& item) {
        return InventoryExtension::IsEquippedForAnyTeam(item) && IsSkinItemDefinition(*item.Definition);
    });
    std::vector<Ref<SkinDefinition>> skins;
    for (const auto& item : items) skins.push_back(GetSkinDefinition(item->Definition->Id));
    return EquippedSkins(skins, items);
}

int32_t InventoryManager::GetStatTrackProperty(int32_t itemId) const {
    return InventoryExtension::GetStatTrackValue(*BackEnd().GetInventoryItem(itemId)->ItemProperties);
}

int32_t InventoryManager::IncStatTrackProperty(int32_t itemId) {
    const int32_t kills = GetStatTrackProperty(itemId) + 1;
    BackEnd().SetInventoryItemProperty(itemId, InventoryExtension::StatTrackProperty, kills);
    return kills;
}

}  // namespace game
