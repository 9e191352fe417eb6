/*
 * Builds the paths of weapon assets from a weapon's id and loads them. GetPath gives the common
 * beginning and each loader adds its own ending, so assets are found by name alone, without a
 * table. The lists of weapons come from ranges of their numbers. Names and pictures for display
 * come from the inventory when there is a skin, else from the weapon.
 */
#include "player/weapons/weapon_asset_names.h"

#include "core/assets/resource_paths.h"
#include "core/log/tagged_logger.h"
#include "core/world/component_extensions.h"
#include "engine/graphics/texture.h"
#include "engine/render/mesh_filter.h"
#include "inventory/inventory_manager.h"
#include "player/weapons/weapon_animation_parameters.h"
#include "player/weapons/weapon_material.h"
#include "player/weapons/weapon_sound_parameters.h"
#include "weapons/weapon_parameters.h"

namespace game {

// All weapons whose number is in the range, both ends included.
static std::vector<WeaponId> IdsBetween(int first, int last) {
    std::vector<WeaponId> ids;
    // Walks the named values rather than the numbers, so gaps in the range give no ids.
    for (const EnumName& weapon : EnumNamesOf(WeaponId())) {
        if (weapon.value >= first && weapon.value <= last) ids.push_back(WeaponId(weapon.value));
    }
    return ids;
}

static const Ref<Mesh>& MeshOf(const Object& object) {
    return GetRequiredComponent<MeshFilter>(object)->SharedMesh();
}

// The name is used twice, for the folder and for the file. Renaming a weapon in the enum therefore
// means renaming its folder and assets.
std::string WeaponAssetNames::GetPath(WeaponId id) {
    const std::string name = ToText(id);
    return std::string(ResourcePaths::WeaponsFolder) + "/" + name + "/" + name;
}

std::vector<WeaponId> WeaponAssetNames::GetBaseWeaponIds() {
    // Takes in the knives, which are 70 to 79, and ends just before the grenades at 90.
    std::vector<WeaponId> ids = IdsBetween(0, 89);
    std::erase(ids, WeaponId::CandyCane);
    return ids;
}

std::vector<WeaponId> WeaponAssetNames::GetGrenadeWeaponIds() {
    return IdsBetween(90, 98);
}

std::vector<WeaponId> WeaponAssetNames::GetKnifeIds() {
    // Part of the range of GetBaseWeaponIds, so whoever joins the two lists gets knives twice.
    return IdsBetween(70, 79);
}

std::vector<Ref<WeaponParameters>> WeaponAssetNames::LoadAllWeaponParameters() {
    return ResourceLoader::LoadAll<WeaponParameters>(ResourcePaths::WeaponsFolder);
}

Ref<WeaponParameters> WeaponAssetNames::LoadWeaponParameters(WeaponId id) {
    return ResourceLoader::Load<WeaponParameters>(GetPath(id));
}

std::vector<Ref<WeaponParameters>> WeaponAssetNames::LoadWeaponParametersByIds(
    const std::vector<WeaponId>& ids) {
    std::vector<Ref<WeaponParameters>> weapons;
    // Gives one entry for each id in the same order, repeated ids included. A weapon that isn't
    // there throws and ends the whole list.
    for (const WeaponId id : ids) weapons.push_back(LoadWeaponParameters(id));
    return weapons;
}

Ref<WeaponAnimationParameters> WeaponAssetNames::LoadWeaponAnimationParameters(WeaponId id) {
    return ResourceLoader::Load<WeaponAnimationParameters>(GetPath(id) + "_Anim");
}

Ref<WeaponSoundParameters> WeaponAssetNames::LoadWeaponSoundParameters(WeaponId id) {
    return ResourceLoader::Load<WeaponSoundParameters>(GetPath(id) + "_Sound");
}

Ref<Object> WeaponAssetNames::LoadWeaponModel(WeaponId id) {
    return ResourceLoader::Load<Object>(GetPath(id) + "_Model");
}

bool WeaponAssetNames::LoadWeaponLod(WeaponId id, int layer, int level, WeaponLod& lod) {
    // For M4, layer 1 and level 2 this is "Weapons/M4/M4_Model/L1_LOD2", and its combined mesh has
    // "_C" after that.
    const std::string path = FormatText("{0}_Model/L{1}_LOD{2}", GetPath(id), layer, level);
    const Ref<Object> model = ResourceLoader::TryLoad<Object>(path);
    // A missing level is an ordinary answer and leaves lod untouched. Once the level exists its
    // combined mesh must too, since that Load throws.
    if (!model) return false;
    const Ref<Object> combined = ResourceLoader::Load<Object>(path + "_C");
    // Replaces all of lod, so one that is used again doesn't keep the child meshes of an earlier
    // level.
    lod = {MeshOf(*model), {}, MeshOf(*combined)};
    for (const Ref<Object>& part : model->Children()) lod.ChildMeshes.push_back(MeshOf(*part));
    return true;
}

// The loaders of materials each know one quality and don't fall back to another; that choice is
// the caller's.
std::string WeaponAssetNames::GetPbrMaterialPath(WeaponId id) {
    return GetPath(id) + ResourcePaths::PbrMaterialSuffix;
}

Ref<WeaponMaterial> WeaponAssetNames::LoadPbrMaterial(WeaponId id) {
    return ResourceLoader::Load<WeaponMaterial>(GetPbrMaterialPath(id));
}

Ref<WeaponMaterial> WeaponAssetNames::LoadBumpedSpecularMaterial(WeaponId id) {
    return ResourceLoader::Load<WeaponMaterial>(GetPath(id) + ResourcePaths::BumpedSpecularMaterialSuffix);
}

Ref<WeaponMaterial> WeaponAssetNames::LoadBumpedDiffuseMaterial(WeaponId id) {
    return ResourceLoader::Load<WeaponMaterial>(GetPath(id) + ResourcePaths::BumpedDiffuseMaterialSuffix);
}

Ref<WeaponMaterial> WeaponAssetNames::LoadDiffuseMaterial(WeaponId id) {
    return ResourceLoader::Load<WeaponMaterial>(GetPath(id) + ResourcePaths::DiffuseMaterialSuffix);
}

Ref<Object> WeaponAssetNames::LoadStickerSlot(WeaponId id, int slot, StickerVariant variant) {
    std::string path = FormatText("{0}_Model/Sticker{1}", GetPath(id), slot);
    // The default variant has no ending: slot 2 of M4 is ".../M4_Model/Sticker2", and on the
    // magazine ".../M4_Model/Sticker2_Magazine".
    if (variant != StickerVariant::Default) path += "_" + ToText(variant);
    LoggerOf<WeaponAssetNames>().Info(path);
    // Not loaded through ResourceLoader, whose Load throws: a part without a place for the sticker
    // is a normal case.
    return Assets::Load<Object>(path);
}

std::string WeaponAssetNames::GetDisplayName(const WeaponParameters& weapon,
                                             const Ref<SkinDefinition>& skin) {
    return skin ? InventoryManager::Instance()->GetDisplayName(skin->Id()) : weapon.DisplayName();
}

Ref<Texture> WeaponAssetNames::GetPreviewImage(const WeaponParameters& weapon,
                                               const Ref<SkinDefinition>& skin) {
    // A skin's picture is returned as it comes; the weapon's own doesn't stand in when it is
    // missing.
    if (skin) return InventoryManager::Instance()->GetPreviewImage(skin->Id());
    return Assets::Load<Texture>(GetPath(weapon.Id()) + "_Preview");
}

}  // namespace game
