#pragma once

#include <string>
#include <vector>

#include "core/assets/resource_loader.h"
#include "core/world/weapon_lod.h"
#include "weapons/weapon_id.h"

namespace game {

class SkinDefinition;
class Texture;
class WeaponAnimationParameters;
class WeaponMaterial;
class WeaponParameters;
class WeaponSoundParameters;

// The part of a weapon that carries a sticker.
enum class StickerVariant : int32_t { Default = 0, Gunlock = 2, Magazine = 4 };
ENUM_NAMES(StickerVariant, {"Default", StickerVariant::Default}, {"Gunlock", StickerVariant::Gunlock},
           {"Magazine", StickerVariant::Magazine});

// Where the assets of weapons are: each weapon has a folder of its name. What is loaded here throws
// ResourceNotFoundException when it isn't there, unless it says otherwise.
struct WeaponAssetNames {
    // The path of a weapon's folder and name, "Weapons/M4/M4"; the names of all its assets begin with it.
    static std::string GetPath(WeaponId id);

    // --- lists, in the order of the numbers ---

    // All guns and knives, without the sweets of an event.
    static std::vector<WeaponId> GetBaseWeaponIds();
    static std::vector<WeaponId> GetGrenadeWeaponIds();
    static std::vector<WeaponId> GetKnifeIds();
    // Whether a weapon belongs to an event.
    static constexpr bool IsCandyCaneOrSnowball(WeaponId id) {
        return id == WeaponId::CandyCane || id == WeaponId::GrenadeSnowball;
    }

    // --- settings ---

    static std::vector<Ref<WeaponParameters>> LoadAllWeaponParameters();
    static Ref<WeaponParameters> LoadWeaponParameters(WeaponId id);
    static std::vector<Ref<WeaponParameters>> LoadWeaponParametersByIds(const std::vector<WeaponId>& ids);
    static std::vector<Ref<WeaponParameters>> GetBaseWeaponParameters() {
        return LoadWeaponParametersByIds(GetBaseWeaponIds());
    }
    static Ref<WeaponAnimationParameters> LoadWeaponAnimationParameters(WeaponId id);
    static Ref<WeaponSoundParameters> LoadWeaponSoundParameters(WeaponId id);
    // Loads what only some weapons have, of a class that they know.
    template <class T>
    static Ref<T> LoadExtendedParameters(WeaponId id) {
        return ResourceLoader::Load<T>(GetPath(id) + "_Extended");
    }
    template <class T>
    static Ref<T> LoadEffect(WeaponId id) {
        return ResourceLoader::Load<T>(GetPath(id) + "_Effect");
    }

    // --- looks ---

    static Ref<Object> LoadWeaponModel(WeaponId id);
    // Loads a level of detail. False when the model has no such level. Layers are those of WeaponLodGroup.
    static bool LoadWeaponLod(WeaponId id, int layer, int level, WeaponLod& lod);
    // Paths of the weapon's materials, from the best quality to the fastest.
    static std::string GetPbrMaterialPath(WeaponId id);
    static Ref<WeaponMaterial> LoadPbrMaterial(WeaponId id);
    static Ref<WeaponMaterial> LoadBumpedSpecularMaterial(WeaponId id);
    static Ref<WeaponMaterial> LoadBumpedDiffuseMaterial(WeaponId id);
    static Ref<WeaponMaterial> LoadDiffuseMaterial(WeaponId id);
    // Loads the place of a sticker. Slots are 1 to 4. Missing when that part has no place for it.
    static Ref<Object> LoadStickerSlot(WeaponId id, int slot, StickerVariant variant);

    // The name and the picture of the skin, if there is one; else of the weapon. The picture may be missing.
    static std::string GetDisplayName(const WeaponParameters& weapon, const Ref<SkinDefinition>& skin);
    static Ref<Texture> GetPreviewImage(const WeaponParameters& weapon, const Ref<SkinDefinition>& skin);
};

}  // namespace game
