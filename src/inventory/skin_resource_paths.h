#pragma once

#include <memory>
#include <string>

#include "inventory/item_definitions.h"

namespace game {

class AssetRequest;
class Material;

// Where the pictures and materials of items are. A skin that counts kills has those of the one without. What
// is loaded at once throws ResourceNotFoundException when it isn't there; a request is looked at by the
// caller.
struct SkinResourcePaths {
    // The path of a skin's materials, before their endings.
    static std::string GetSkinPath(const SkinDefinition& skin);
    static std::string GetPbrMaterialPath(const SkinDefinition& skin);
    static std::string GetStickerMaterialPath(const StickerDefinition& sticker);
    // The path of an item's model; skins have none, they are seen on their weapon.
    static std::string GetModelPath(const InventoryItemDefinition& definition);
    static std::string GetBadgePath(const BadgeDefinition& badge) { return GetModelPath(badge); }
    static std::string GetPreviewPath(const InventoryItemDefinition& definition);

    // Load the skin's material, from the best quality to the fastest.
    static Ref<Material> LoadPbrMaterial(const SkinDefinition& skin);
    static Ref<Material> LoadBumpedSpecularMaterial(const SkinDefinition& skin);
    static Ref<Material> LoadBumpedDiffuseMaterial(const SkinDefinition& skin);
    static Ref<Material> LoadDiffuseMaterial(const SkinDefinition& skin);
    static std::shared_ptr<AssetRequest> LoadPbrMaterialAsync(const SkinDefinition& skin);
    static std::shared_ptr<AssetRequest> LoadBumpedSpecularMaterialAsync(const SkinDefinition& skin);
    static std::shared_ptr<AssetRequest> LoadBumpedDiffuseMaterialAsync(const SkinDefinition& skin);
    static std::shared_ptr<AssetRequest> LoadDiffuseMaterialAsync(const SkinDefinition& skin);

    static Ref<Material> LoadPbrMaterial(const StickerDefinition& sticker);
};

struct CollectionPaths {
    static Ref<Texture> LoadBackground(const CollectionDefinition& collection);
};

}  // namespace game
