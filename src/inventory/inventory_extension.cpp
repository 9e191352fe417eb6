/*
 * Reads back-end definitions for the game: the number gives an item's kind, and text properties
 * give its rarity, collection and contents. A bad property is mostly logged and replaced by a
 * default, while IsCraftable throws. GetSortOrder turns kind, rarity and the Seen flag into one
 * number, and Sort arranges a list by it. Skins and the 5000 range are looked up in
 * InventoryManager, so sorting needs that to be initialized first.
 */
#include "inventory/inventory_extension.h"

#include <algorithm>

#include "backend/services/inventory/orvex_inventory_service.h"
#include "core/log/tagged_logger.h"
#include "engine/text/number_text.h"
#include "engine/text/split_text.h"
#include "inventory/inventory_manager.h"

namespace game {

namespace {

// Both ends belong to the range.
bool IsIn(const OrvexInventoryItemDefinition& definition, int32_t first, int32_t last) {
    return definition.Id >= first && definition.Id <= last;
}

// The pointer leads into the definition's own map, so it must not outlive the definition.
const std::string* FindProperty(const OrvexInventoryItemDefinition& definition, const char* key) {
    const auto found = definition.Properties.find(key);
    return found == definition.Properties.end() ? nullptr : &found->second;
}

// Keeps the order of the text but closes the gaps: "301,302,,x" gives 301 and 302 and logs two
// errors. A place in the result is therefore not always the place in the text.
std::vector<int32_t> GetNumbers(const OrvexInventoryItemDefinition& definition, const char* key) {
    std::vector<int32_t> numbers;
    const std::string* text = FindProperty(definition, key);
    if (!text) return numbers;
    for (const std::string_view piece : SplitText(*text, ',')) {
        if (const auto number = ParseInt(piece)) {
            numbers.push_back(*number);
        } else {
            LoggerOf<InventoryExtension>().Error("Can't parse " + std::string(piece));
        }
    }
    return numbers;
}

// Rarer ones come first; one without a value before them all.
int32_t OrderByValue(const OrvexInventoryItemDefinition& definition, int32_t behind) {
    // With behind = 17, rarity 6 gives 11, rarity 5 gives 12 and None gives 10. A kind thus takes
    // up the seven numbers below its behind.
    const SkinValue value = InventoryExtension::GetSkinValue(definition);
    return value == SkinValue::None ? behind - 7 : behind - int32_t(value);
}

}  // namespace

bool InventoryExtension::IsBadge(const Definition& definition) {
    return IsIn(definition, 100, 299);
}
bool InventoryExtension::IsCase(const Definition& definition) {
    return IsIn(definition, 300, 399);
}
bool InventoryExtension::IsBox(const Definition& definition) {
    return IsIn(definition, 400, 499);
}
bool InventoryExtension::IsGift(const Definition& definition) {
    return IsIn(definition, 500, 599);
}
bool InventoryExtension::IsStickerPack(const Definition& definition) {
    return IsIn(definition, 700, 799);
}
bool InventoryExtension::IsSticker(const Definition& definition) {
    return IsIn(definition, 1000, 1999);
}
bool InventoryExtension::IsSkin(const Definition& definition) {
    // The second range holds the twins that count kills, numbered 1000000 above their plain skin:
    // 44003 would have 1044003.
    return IsIn(definition, 10000, 299000) || IsIn(definition, 1000001, 1999999);
}

bool InventoryExtension::IsRange5000Item(const Definition& definition) {
    // The client's list is asked before the range, so a number it doesn't know logs a warning
    // whatever its range.
    return InventoryManager::Instance()->IsItemDefinitionExists(definition.Id) &&
           IsIn(definition, 5000, 5999);
}

bool InventoryExtension::IsStatTrack(const Definition& definition) {
    return InventoryManager::Instance()->IsStatTrack(definition.Id);
}

SkinValue InventoryExtension::GetSkinValue(const Definition& definition) {
    if (const std::string* text = FindProperty(definition, "value")) {
        const auto value = ParseInt(*text);
        // The range is checked before the cast, so that a number such as 7 can't become a
        // SkinValue without a name.
        if (value && *value >= int32_t(SkinValue::None) && *value <= int32_t(SkinValue::Arcane)) {
            return SkinValue(*value);
        }
    }
    // Reached when the property is missing, is no number or is out of range. The test compares
    // this text, both spaces included.
    LoggerOf<InventoryExtension>().Warning("Definition {0}({1})  has invalid SkinValue",
                                           definition.DisplayName, definition.Id);
    return SkinValue::None;
}

BadgeValue InventoryExtension::GetBadgeValue(const Definition& definition) {
    // Range check, fallback and warning are those of GetSkinValue.
    return BadgeValue(GetSkinValue(definition));
}

SkinValue InventoryExtension::GetSkinValue(const InventoryItemDefinition& definition) {
    // The client's definition gives only its number here; the rarity is read from the back end's
    // properties.
    return GetSkinValue(*OrvexInventoryService::Instance()->GetInventoryItemDefinition(definition.NumId()));
}

BadgeValue InventoryExtension::GetBadgeValue(const InventoryItemDefinition& definition) {
    return BadgeValue(GetSkinValue(definition));
}

CollectionId InventoryExtension::GetCollection(const Definition& definition) {
    const std::string* text = FindProperty(definition, "collection");
    // Having no collection is normal and isn't logged, unlike a name that doesn't exist.
    if (!text) return CollectionId::None;
    // The true makes letter case irrelevant: "fable" finds Fable.
    if (const auto collection = ParseEnum<CollectionId>(*text, true)) return *collection;
    LoggerOf<InventoryExtension>().Error("There is no collection \"" + *text + "\"");
    return CollectionId::None;
}

bool InventoryExtension::IsCraftable(const Definition& definition) {
    const std::string* text = FindProperty(definition, "craftable");
    if (!text) return false;
    // Text that ParseBool refuses, such as "1", throws instead of counting as false.
    if (const auto craftable = ParseBool(*text)) return *craftable;
    throw FormatException("\"" + *text + "\" is neither true nor false");
}

std::vector<int32_t> InventoryExtension::GetContains(const Definition& definition) {
    return GetNumbers(definition, "contains");
}
std::vector<int32_t> InventoryExtension::GetValues(const Definition& definition) {
    return GetNumbers(definition, "values");
}

int32_t InventoryExtension::GetStatTrackValue(const OrvexInventoryItemProperties& properties) {
    // An item without the property reads the same as one whose count is 0.
    return properties.GetIntProperty(StatTrackProperty, 0);
}

bool InventoryExtension::IsTemporary(const OrvexInventoryItemProperties& properties) {
    return properties.GetBoolValue("temporary", false);
}

int32_t InventoryExtension::GetSortOrder(const OrvexInventoryItem& item) {
    // The item must have a definition; InventoryManager's lists leave out those without one.
    const Definition& definition = *item.Definition;
    // A rarity is at most 6, so new items stay ahead of containers at 7. Among themselves the
    // lower rarity comes first.
    if (IsNew(item)) return int32_t(GetSkinValue(definition));
    if (IsSkin(definition)) {
        const WeaponId weapon = InventoryManager::Instance()->GetSkinDefinition(definition.Id)->WeaponId();
        // Knives share 9 whatever their rarity; other skins follow from 10 to 16.
        return WeaponIdExtensions::IsKnife(weapon) ? 9 : OrderByValue(definition, 17);
    }
    // Stickers are tested first, which spares them the lookup in InventoryManager.
    if (IsSticker(definition) || IsRange5000Item(definition)) return OrderByValue(definition, 23);
    if (IsBadge(definition)) return OrderByValue(definition, 29);
    const bool isContainer =
        IsCase(definition) || IsBox(definition) || IsGift(definition) || IsStickerPack(definition);
    // Numbers 900 to 999 stand with the containers. What fits nowhere gets 0 and comes before
    // them.
    return isContainer || IsIn(definition, 900, 999) ? 7 : 0;
}

void InventoryExtension::Sort(OrvexInventoryItems& items) {
    // Each item is looked at once. The keys are few, so the items go straight into their places.
    std::vector<int32_t> orders;
    orders.reserve(items.size());
    // GetSortOrder can throw, for example before InventoryManager is initialized. No item has been
    // moved by then, so the list stays whole.
    for (const auto& item : items) orders.push_back(GetSortOrder(*item));
    // Holds, for each place in the result, the index of its item: orders 12, 7, 12 give places 1,
    // 0, 2.
    std::vector<size_t> places(items.size());
    for (size_t i = 0; i < places.size(); ++i) places[i] = i;
    std::stable_sort(places.begin(), places.end(), [&](size_t a, size_t b) { return orders[a] < orders[b]; });
    OrvexInventoryItems sorted;
    sorted.reserve(items.size());
    // Each index occurs once, so no pointer is moved from twice. The emptied list is replaced
    // right after.
    for (const size_t place : places) sorted.push_back(std::move(items[place]));
    items = std::move(sorted);
}

}  // namespace game
