/*
 * Holds the client's item definitions and matches them with the items and definitions of the back
 * end. OnInit loads the definitions by kind and listens for back-end updates; OnRemoved stops
 * listening. Queries for the player's items ask the back end each time and mostly drop what the
 * client has no definition for. Queries for skins by collection share GetDefinitionsByValue, which
 * filters and then sorts by rarity.
 */
#include "inventory/inventory_manager.h"

#include <algorithm>

#include "backend/rpc/orvex_player_api.h"
#include "backend/services/inventory/orvex_inventory_service.h"
#include "core/assets/resource_loader.h"
#include "core/assets/resource_paths.h"
#include "core/log/tagged_logger.h"
#include "inventory/inventory_extension.h"
#include "weapons/weapon_parameters.h"

namespace game {

// Dereferences the service without a check, so callers must know that it exists.
OrvexInventoryService& InventoryManager::BackEnd() {
    return *OrvexInventoryService::Instance();
}

void InventoryManager::LogFailure(const std::exception& failure) {
    // Without the player API a failed lookup is to be expected, so it isn't logged.
    if (OrvexPlayerApi::IsInitialized()) LoggerOf<InventoryManager>().Error(failure);
}

void InventoryManager::OnInit() {
    // The badges stand for everything loaded here. A second run would meet its own weapons again
    // and throw DuplicateKeyException.
    if (badgeDefinitions.IsFilled()) return;
    const auto& definitions = ResourceLoader::Load<InventoryCache>("Inventory/InventoryCache")->Definitions();
    badgeDefinitions.Fill(definitions, "Badge");
    skinDefinitions.Fill(definitions, "Skin");
    caseDefinitions.Fill(definitions, "Case");
    giftDefinitions.Fill(definitions, "Gift");
    stickerDefinitions.Fill(definitions, "Sticker");
    stickerPackDefinitions.Fill(definitions, "StickerPack");
    Remember(skinDefinitions);
    Remember(badgeDefinitions);
    Remember(caseDefinitions);
    Remember(giftDefinitions);
    Remember(stickerDefinitions);
    Remember(stickerPackDefinitions);
    LoadCollectionDefinitions();
    settings = ResourceLoader::Load<InventorySettings>("Settings/InventorySettings");
    for (const Ref<WeaponParameters>& weapon :
         ResourceLoader::LoadAll<WeaponParameters>(ResourcePaths::WeaponsFolder)) {
        // emplace leaves an existing entry alone and returns false, which reveals two weapons with
        // one identifier.
        if (!weapons.emplace(weapon->Id(), weapon).second) {
            throw DuplicateKeyException("There are two weapons " + ToText(weapon->Id()));
        }
    }
    // The definitions above are usable without a back end; only the updates need it.
    if (!OrvexPlayerApi::IsInitialized()) return;
    BackEnd().InventoryItemsUpdatedEvent.AddListener(this, &InventoryManager::OnInventoryItemsUpdated);
    BackEnd().CurrenciesUpdatedEvent.AddListener(this, &InventoryManager::OnCurrenciesUpdated);
}

void InventoryManager::OnRemoved() {
    Singleton::OnRemoved();
    // The service may be gone before this manager, and BackEnd() would then dereference null.
    if (!OrvexInventoryService::Instance()) return;
    BackEnd().InventoryItemsUpdatedEvent.RemoveListener(this, &InventoryManager::OnInventoryItemsUpdated);
    BackEnd().CurrenciesUpdatedEvent.RemoveListener(this, &InventoryManager::OnCurrenciesUpdated);
}

void InventoryManager::RequireInitialized() const {
    // OnInit fills these two first, so they serve as the sign that it has run.
    if (!badgeDefinitions.IsFilled() || !skinDefinitions.IsFilled()) {
        throw Exception("InventoryManager is not initialized");
    }
}

// --- the client's definitions ---

InventoryItemDefinition* InventoryManager::Find(int32_t id) const {
    // Gives null without logging. The callers decide what that means: GetItemDefinition throws,
    // IsItemDefinitionExists warns.
    const auto found = knownDefinitions.find(id);
    return found == knownDefinitions.end() ? nullptr : found->second;
}

// Finds items across the kinds, while the getters below search only the store of their own kind. A
// sticker's number is found here but not by GetSkinDefinition.
Ref<InventoryItemDefinition> InventoryManager::GetItemDefinition(DefinitionId id) const {
    RequireInitialized();
    InventoryItemDefinition* found = Find(id.value);
    if (!found) throw KeyNotFoundException(FormatText("ItemDefinition with id={0} not found!", id.value));
    return Ref<InventoryItemDefinition>(found);
}

const Ref<SkinDefinition>& InventoryManager::GetSkinDefinition(DefinitionId id) const {
    RequireInitialized();
    return skinDefinitions.Get(id.value, "SkinDefinition with id {0} not found");
}

const Ref<StickerDefinition>& InventoryManager::GetStickerDefinition(DefinitionId id) const {
    RequireInitialized();
    return stickerDefinitions.Get(id.value, "StickerDefinition with id {0} not found");
}

const Ref<CaseDefinition>& InventoryManager::GetCaseDefinition(DefinitionId id) const {
    RequireInitialized();
    return caseDefinitions.Get(id.value, "CaseDefinition with id {0} not found");
}

const Ref<GiftDefinition>& InventoryManager::GetGiftDefinition(DefinitionId id) const {
    RequireInitialized();
    return giftDefinitions.Get(id.value, "GiftDefinition with id {0} not found");
}

const Ref<BadgeDefinition>& InventoryManager::GetBadgeItemDefinition(InventoryItemId id) const {
    RequireInitialized();
    return badgeDefinitions.Get(int32_t(id), "BadgeDefinition with id {0} not found");
}

const std::vector<Ref<SkinDefinition>>& InventoryManager::GetSkinDefinitions() const {
    RequireInitialized();
    return skinDefinitions.All();
}

const std::vector<Ref<StickerDefinition>>& InventoryManager::GetStickerDefinitions() const {
    RequireInitialized();
    return stickerDefinitions.All();
}

Ref<CollectionDefinition> InventoryManager::GetCollectionDefinition(CollectionId id) {
    // Loads on demand, so this also works before OnInit. An unknown collection gives null rather
    // than an exception.
    if (collectionDefinitions.empty()) LoadCollectionDefinitions();
    const auto found = collectionDefinitions.find(id);
    return found == collectionDefinitions.end() ? nullptr : found->second;
}

void InventoryManager::LoadCollectionDefinitions() {
    // Filled on the side and moved over at the end: a duplicate throws and leaves the current
    // collections as they were. It also lets OnInit load again after an earlier load on demand.
    std::map<CollectionId, Ref<CollectionDefinition>> loaded;
    for (const auto& collection :
         ResourceLoader::LoadAll<CollectionDefinition>(ResourcePaths::CollectionsFolder)) {
        if (!loaded.emplace(collection->CollectionId(), collection).second) {
            throw DuplicateKeyException("There are two collections " + ToText(collection->CollectionId()));
        }
    }
    collectionDefinitions = std::move(loaded);
}

// Doesn't require OnInit. Until the definitions are loaded, a number just counts as unknown, with
// a warning.
bool InventoryManager::IsItemDefinitionExists(DefinitionId id) const {
    if (Find(id.value)) return true;
    LoggerOf<InventoryManager>().Warning("Inventory item ({0}) not found", id.value);
    return false;
}

bool InventoryManager::IsCaseDefinitionExists(int32_t id) const {
    RequireInitialized();
    return caseDefinitions.Has(id);
}

bool InventoryManager::IsStatTrack(int32_t id) const {
    // The class of the client's definition decides, not the number. A number that is no skin gives
    // a null pointer, which dynamic_cast passes on, so the answer is false.
    return dynamic_cast<const StatTrackSkinDefinition*>(skinDefinitions.Find(id)) != nullptr;
}

SkinValue InventoryManager::GetSkinValue(DefinitionId id) const {
    const SkinDefinition* skin = skinDefinitions.Find(id.value);
    if (!skin) return SkinValue::None;
    try {
        // The client's definition picks the overload that asks the back end, which throws when it
        // doesn't have the number. The caller then gets None.
        return InventoryExtension::GetSkinValue(*skin);
    } catch (const std::exception& failure) {
        LogFailure(failure);
        return SkinValue::None;
    }
}

// --- the player's items ---

OrvexInventoryItems InventoryManager::GetItems(
    const std::function<bool(const OrvexInventoryItem&)>& fits) const {
    // Without the player API the player simply has no items.
    if (!OrvexPlayerApi::IsInitialized()) return {};
    OrvexInventoryItems items = BackEnd().GetInventoryItems();
    std::erase_if(items, [&](const std::shared_ptr<OrvexInventoryItem>& item) {
        // The order matters: the definition is checked for null before its number is read, and
        // fits runs last. So fits may use item.Definition freely. Each unknown item logs a warning
        // on each call.
        return !item->Definition || !IsItemDefinitionExists(item->Definition->Id) || !fits(*item);
    });
    return items;
}

OrvexInventoryItems InventoryManager::GetInventoryItems() const {
    // Accepts everything, yet GetItems still drops items that have no definition or an unknown
    // one.
    return GetItems([](const OrvexInventoryItem&) { return true; });
}

OrvexInventoryItems InventoryManager::GetSkinInventoryItems() const {
    return GetItems(
        [this](const OrvexInventoryItem& item) { return IsSkinItemDefinition(*item.Definition); });
}

OrvexInventoryItems InventoryManager::GetBadgeInventoryItems() const {
    return GetItems(
        [this](const OrvexInventoryItem& item) { return IsBadgeItemDefinition(*item.Definition); });
}

std::shared_ptr<OrvexInventoryItem> InventoryManager::GetInventoryItem(int32_t id) const {
    // Asks whether the item exists before fetching it, so a number the player doesn't own gives
    // null.
    if (!OrvexPlayerApi::IsInitialized() || !BackEnd().IsInventoryItemExists(id)) return nullptr;
    auto item = BackEnd().GetInventoryItem(id);
    // An owned item that the client can't show is treated as if it weren't there.
    return item->Definition && IsItemDefinitionExists(item->Definition->Id) ? item : nullptr;
}

bool InventoryManager::HasInventoryItem(InventoryItemId id) const {
    // Goes through GetItems, so an item unknown to the client gives false even if the player owns
    // it.
    return !GetItems([&](const OrvexInventoryItem& item) {
                return item.Definition->Id == int32_t(id);
            }).empty();
}

bool InventoryManager::HasAnyInventoryItem(InventoryItemId id) const {
    // Asks the back end directly, so items unknown to the client count too. Unlike
    // HasInventoryItem, this doesn't check the player API, so the service must exist.
    const OrvexInventoryItems items = BackEnd().GetInventoryItems();
    return std::any_of(items.begin(), items.end(), [&](const auto& item) {
        return item->Definition && item->Definition->Id == int32_t(id);
    });
}

int InventoryManager::GetNewItemsCount() const {
    // Counts the known items whose Seen bit is not set.
    return int(GetItems(&InventoryExtension::IsNew).size());
}

// --- the back end's definitions ---

std::shared_ptr<const OrvexInventoryItemDefinition> InventoryManager::GetInventoryItemDefinition(
    DefinitionId id) const {
    // Not compared with the client's definitions, unlike the list below.
    return BackEnd().GetInventoryItemDefinition(id.value);
}

InventoryManager::BackEndDefinitions InventoryManager::GetInventoryItemDefinitions() const {
    BackEndDefinitions definitions = BackEnd().GetInventoryItemDefinitions();
    // Each definition that the client doesn't know is dropped with a warning.
    std::erase_if(definitions,
                  [this](const auto& definition) { return !IsItemDefinitionExists(definition->Id); });
    return definitions;
}

InventoryManager::BackEndDefinitions InventoryManager::GetCaseItemDefinitions() const {
    BackEndDefinitions definitions = BackEnd().GetInventoryItemDefinitions();
    std::erase_if(definitions, [this](const auto& definition) { return !IsCaseItemDefinition(*definition); });
    return definitions;
}

InventoryManager::BackEndDefinitions InventoryManager::GetDefinitionsByValue(
    const std::function<bool(const BackEndDefinition&)>& fits) const {
    // The rarity is read once for each definition and kept beside it, because GetSkinValue parses
    // text and may warn. Comparing definitions directly would repeat both.
    std::vector<std::pair<SkinValue, std::shared_ptr<const BackEndDefinition>>> found;
    for (auto& definition : BackEnd().GetInventoryItemDefinitions()) {
        if (fits(*definition)) {
            // std::move is only a cast here. The pointer moves inside emplace_back, after
            // GetSkinValue has read the definition.
            found.emplace_back(InventoryExtension::GetSkinValue(*definition), std::move(definition));
        }
    }
    // Sorts from the least rare up, with None in front. Only the rarity is compared, and equal
    // ones keep the back end's order.
    std::stable_sort(found.begin(), found.end(),
                     [](const auto& a, const auto& b) { return a.first < b.first; });
    BackEndDefinitions sorted;
    for (auto& [value, definition] : found) sorted.push_back(std::move(definition));
    return sorted;
}

InventoryManager::BackEndDefinitions InventoryManager::GetCaseSkinItemDefinitions(
    CollectionId collection, const std::function<bool(const BackEndDefinition&)>& filter) const {
    return GetDefinitionsByValue([&](const BackEndDefinition& definition) {
        // A filter takes the place of the skin test alone; the other conditions hold either way.
        // The rarity comes last, so a missing value warns here only for definitions that passed
        // the rest.
        return (filter ? filter(definition) : IsSkinItemDefinition(definition)) &&
               !IsStatTrack(definition.Id) && InventoryExtension::GetCollection(definition) == collection &&
               InventoryExtension::GetSkinValue(definition) >= SkinValue::Rare;
    });
}

InventoryManager::BackEndDefinitions InventoryManager::GetBoxSkinItemDefinitions(
    CollectionId collection) const {
    return GetDefinitionsByValue([&](const BackEndDefinition& definition) {
        const SkinDefinition* skin = skinDefinitions.Find(definition.Id);
        // The null check must come first, since WeaponId is read from the skin. Knives and twins
        // that count kills stay out, but there is no lowest rarity as there is for cases.
        return skin && !WeaponIdExtensions::IsKnife(skin->WeaponId()) && !IsStatTrack(definition.Id) &&
               InventoryExtension::GetCollection(definition) == collection;
    });
}

InventoryManager::BackEndDefinitions InventoryManager::GetSkinItemDefinitionsByCollection(
    CollectionId collection) const {
    return GetDefinitionsByValue([&](const BackEndDefinition& definition) {
        // Takes the whole collection, with knives, twins that count kills and skins of any rarity.
        return IsSkinItemDefinition(definition) &&
               InventoryExtension::GetCollection(definition) == collection;
    });
}

}  // namespace game
