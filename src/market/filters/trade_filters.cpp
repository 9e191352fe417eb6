#include "market/filters/trade_filters.h"

#include "core/texts/rich_text_filter.h"
#include "engine/text/format_text.h"
#include "engine/text/letter_case.h"
#include "inventory/inventory_extension.h"
#include "inventory/inventory_manager.h"
#include "weapons/weapon_parameters.h"

namespace game {

static std::string Coloured(const Colour& colour, std::string_view text) {
    return FormatText("<color=#{0}>{1}</color>", colour.ToHexRgb(), text);
}

InventoryTypeFilter::InventoryTypeFilter(Ref<game::WeaponParameters> weapon)
    : weaponParameters(std::move(weapon)) {}
InventoryTypeFilter::~InventoryTypeFilter() = default;

bool InventoryTypeFilter::Matches(const OrvexInventoryItemDefinition& definition) const {
    const InventoryManager& inventory = *InventoryManager::Instance();
    return inventory.IsSkinItemDefinition(definition) &&
           inventory.GetSkinDefinition(definition.Id)->WeaponId() == weaponParameters->Id();
}

std::string InventoryTypeFilter::GetDisplayText() const {
    return weaponParameters->DisplayName();
}

bool SkinValueFilter::Matches(const OrvexInventoryItemDefinition& definition) const {
    return InventoryExtension::GetSkinValue(definition) == skinValue;
}

std::string SkinValueFilter::GetDisplayText() const {
    return Coloured(InventoryManager::Instance()->GetSkinValueColor(skinValue), ToText(skinValue));
}

Ref<CollectionDefinition> CollectionFilter::GetCollectionDefinition() const {
    return InventoryManager::Instance()->GetCollectionDefinition(collectionId);
}

bool CollectionFilter::Matches(const OrvexInventoryItemDefinition& definition) const {
    return InventoryExtension::GetCollection(definition) == collectionId;
}

std::string CollectionFilter::GetDisplayText() const {
    const Ref<CollectionDefinition> definition = GetCollectionDefinition();
    return definition ? definition->DisplayName() : std::string(ToText(collectionId));
}

bool InventoryCategoryFilter::Matches(const OrvexInventoryItemDefinition& definition) const {
    switch (category) {
        case InventoryCategory::Default:
            return !InventoryExtension::IsStatTrack(definition);
        case InventoryCategory::StatTrack:
            return InventoryExtension::IsStatTrack(definition);
    }
    throw ArgumentOutOfRangeException("category");
}

std::string InventoryCategoryFilter::GetDisplayText() const {
    if (category == InventoryCategory::Default) return "Regular";
    return Coloured(InventoryManager::Instance()->GetStatTrackColor(), "StatTrack");
}

bool NameFilter::Matches(const OrvexInventoryItemDefinition& definition) const {
    return ToLower(definition.DisplayName).find(ToLower(text)) != std::string::npos;
}

std::string NameFilter::GetDisplayText() const {
    return "\"" + RichTextFilter::StripTags(text) + "\"";
}

}  // namespace game
