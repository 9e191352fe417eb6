// How items look.
#include "backend/services/inventory/orvex_inventory_service.h"
#include "engine/assets/assets.h"
#include "inventory/inventory_extension.h"
#include "inventory/inventory_manager.h"
#include "inventory/skin_resource_paths.h"

namespace game {

std::string InventoryManager::GetDisplayName(DefinitionId id) const {
    if (!IsItemDefinitionExists(id)) return "Unsupported";
    try {
        return GetInventoryItemDefinition(id)->DisplayName;
    } catch (const std::exception& failure) {
        LogFailure(failure);
        return "Error";
    }
}

std::string InventoryManager::GetDisplayNameWithTags(const BackEndDefinition& definition) const {
    if (!IsStatTrack(definition.Id)) return definition.DisplayName;
    return "<color=#" + GetStatTrackColor().ToHexRgb() + ">StatTrack* </color>" + definition.DisplayName;
}

Colour InventoryManager::GetItemColor(DefinitionId id) const {
    if (!IsItemDefinitionExists(id)) return Colour::Clear;
    try {
        return GetDefinitionColor(*GetItemDefinition(id));
    } catch (const std::exception& failure) {
        // Other players may carry what the back end doesn't tell this one of.
        LogFailure(failure);
        return Colour::Clear;
    }
}

Colour InventoryManager::GetDefinitionColor(const InventoryItemDefinition& definition) const {
    if (const auto* container = dynamic_cast<const CaseDefinition*>(&definition)) {
        return container->IsBox() ? settings->BoxColor() : settings->CaseColor();
    }
    if (dynamic_cast<const StickerPackDefinition*>(&definition)) return settings->CaseColor();
    if (dynamic_cast<const BadgeDefinition*>(&definition)) {
        return settings->GetColor(InventoryExtension::GetBadgeValue(definition));
    }
    return settings->GetColor(InventoryExtension::GetSkinValue(definition));
}

const Ref<Texture>& InventoryManager::GetPreviewImage(DefinitionId id) {
    const auto found = previewImages.find(id.value);
    if (found != previewImages.end()) return found->second;
    const std::string path = SkinResourcePaths::GetPreviewPath(*GetItemDefinition(id));
    return previewImages[id.value] = Assets::Load<Texture>(path);
}

Ref<StatTrackController> InventoryManager::CreateStatTrackController(const Ref<Object>& parent) const {
    const Ref<Object> made = settings->StatTrackPrefab()->GetObject().Clone(parent);
    const Ref<StatTrackController> counter = made->Find<StatTrackController>();
    counter->Unbind(parent);
    return counter;
}

}  // namespace game
