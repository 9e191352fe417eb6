/*
 * Builds resource paths from item definitions and loads materials and backgrounds from them. In
 * joins a folder and an asset's name, and the callers add the ending. Skin materials and previews
 * take the name from Look, so a skin linked to another shares its files. Renaming an asset
 * therefore changes every path built from it.
 */
#include "inventory/skin_resource_paths.h"

#include "core/assets/resource_loader.h"
#include "core/assets/resource_paths.h"
#include "engine/render/material.h"

namespace game {

namespace {

// Everything of an asset is in a folder of its name, and begins with it.
std::string In(const char* folder, const std::string& name) {
    // The name comes twice: "Inventory/Gifts" and "Rose" give "Inventory/Gifts/Rose/Rose".
    return std::string(folder) + "/" + name + "/" + name;
}

// The classes tested don't derive from each other, so the order of the tests is free. Whatever
// matches none gets the skins folder, so a new item class with its own folder needs a line here.
const char* PreviewFolder(const InventoryItemDefinition& definition) {
    if (dynamic_cast<const CaseDefinition*>(&definition)) return "Inventory/Cases";
    if (dynamic_cast<const BadgeDefinition*>(&definition)) return ResourcePaths::BadgesFolder;
    if (dynamic_cast<const GiftDefinition*>(&definition)) return "Inventory/Gifts";
    if (dynamic_cast<const StickerDefinition*>(&definition)) return "Inventory/Stickers";
    if (dynamic_cast<const StickerPackDefinition*>(&definition)) return "Inventory/StickerPack";
    return ResourcePaths::SkinsFolder;
}

}  // namespace

std::string SkinResourcePaths::GetSkinPath(const SkinDefinition& skin) {
    return In(ResourcePaths::SkinsFolder, skin.Look().Name());
}

std::string SkinResourcePaths::GetPbrMaterialPath(const SkinDefinition& skin) {
    return GetSkinPath(skin) + ResourcePaths::PbrMaterialSuffix;
}

std::string SkinResourcePaths::GetStickerMaterialPath(const StickerDefinition& sticker) {
    return In("Inventory/Stickers", sticker.Name()) + ResourcePaths::PbrMaterialSuffix;
}

std::string SkinResourcePaths::GetModelPath(const InventoryItemDefinition& definition) {
    // Takes the definition's own name even for a skin, unlike GetPreviewPath.
    return In(PreviewFolder(definition), definition.Name());
}

std::string SkinResourcePaths::GetPreviewPath(const InventoryItemDefinition& definition) {
    // Null for an item that is no skin, which then goes by its own name. A skin "B" linked to "A"
    // gets the path ending in "/A/A_Preview".
    const auto* skin = dynamic_cast<const SkinDefinition*>(&definition);
    return In(PreviewFolder(definition), skin ? skin->Look().Name() : definition.Name()) + "_Preview";
}

// Defines a loader that waits and one that returns a request. Kind is pasted into both function
// names and the suffix, so Pbr gives LoadPbrMaterial, LoadPbrMaterialAsync and PbrMaterialSuffix.
// A new kind needs that constant and both declarations.
#define SKIN_MATERIAL(Kind)                                                                                  \
    Ref<Material> SkinResourcePaths::Load##Kind##Material(const SkinDefinition& skin) {                      \
        return ResourceLoader::Load<Material>(GetSkinPath(skin) + ResourcePaths::Kind##MaterialSuffix);      \
    }                                                                                                        \
    std::shared_ptr<AssetRequest> SkinResourcePaths::Load##Kind##MaterialAsync(const SkinDefinition& skin) { \
        return ResourceLoader::LoadAsync<Material>(GetSkinPath(skin) + ResourcePaths::Kind##MaterialSuffix); \
    }
SKIN_MATERIAL(Pbr)
SKIN_MATERIAL(BumpedSpecular)
SKIN_MATERIAL(BumpedDiffuse)
SKIN_MATERIAL(Diffuse)
#undef SKIN_MATERIAL

Ref<Material> SkinResourcePaths::LoadPbrMaterial(const StickerDefinition& sticker) {
    return ResourceLoader::Load<Material>(GetStickerMaterialPath(sticker));
}

Ref<Texture> CollectionPaths::LoadBackground(const CollectionDefinition& collection) {
    // This ending has no underscore: collection "A" gives "/A/ABackground".
    return ResourceLoader::Load<Texture>(In(ResourcePaths::CollectionsFolder, collection.Name()) +
                                         "Background");
}

}  // namespace game
