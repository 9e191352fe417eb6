#pragma once

#include <deque>
#include <map>
#include <vector>

#include "core/singleton.h"
#include "inventory/equipped_skins.h"

namespace game {

class Material;
class WeaponLodGroup;
class WeaponMaterial;
class WeaponMaterialController;
class WeaponParameters;

// What the weapons of a match wear. The looks of the weapons themselves and the player's own skins are there
// from the start; those of others are loaded one by one when they are first seen. The video settings choose
// the kind of material; others' weapons always have the plainest.
//
// Layers are those of WeaponLodGroup.
class WeaponMaterialManager : public LazySingleton<WeaponMaterialManager> {
public:
    // ResourceNotFoundException when a weapon or an equipped skin has no material.
    void Init(std::vector<Ref<WeaponParameters>> weapons, const std::vector<Ref<SkinDefinition>>& skins,
              EquippedSkins equippedSkins);
    // After the detail of surfaces has changed in the video settings. Whoever shows a material asks anew.
    void ReloadMaterials();

    // --- for WeaponMaterialController ---

    // No need to load: it has no skin, or it is known what there is.
    bool HasMaterial(const WeaponMaterialController& weapon) const;
    // The skin's, or the weapon's own when there is none.
    void SetMaterial(const WeaponMaterialController& weapon) const;
    void SetDefaultMaterial(const WeaponMaterialController& weapon) const;
    void SetDefaultMaterial(WeaponLodGroup& group, WeaponId weapon) const;
    // Told of each loaded material until it has taken one.
    void AddListener(const Ref<WeaponMaterialController>& weapon);
    void RemoveListener(const Ref<WeaponMaterialController>& weapon);
    void LoadMaterialAsync(const WeaponMaterialController& weapon);

    // --- what the player has equipped; NotSupportedException without a team ---

    // None for no skin.
    InventoryItemId GetEquippedSkinId(Team team, WeaponId weapon) const;
    const SkinItem* GetEquippedSkin(Team team, WeaponId weapon) const;
    // The item in the inventory: of this team, else of the other; 0 when neither has one.
    int32_t GetEquippedInventoryItemId(Team team, WeaponId weapon, InventoryItemId skinId) const;
    // For the player's present team.
    WeaponId GetEquippedKnifeId() const;

    void OnRemoved() override;

private:
    struct Request {
        Ref<SkinDefinition> skin;
        int layer;
        bool operator==(const Request&) const = default;
    };
    // By layer.
    using Defaults = std::map<WeaponId, Ref<WeaponMaterial>>;
    using Skins = std::map<InventoryItemId, Ref<Material>>;

    void OnAnisotropyChanged();
    Routine ProcessQueue();

    std::vector<Ref<WeaponParameters>> weapons;
    std::map<InventoryItemId, Ref<SkinDefinition>> skins;
    EquippedSkins equippedSkins;
    Defaults defaultMaterials[2];
    // A missing one: there is none to load.
    Skins skinMaterials[2];
    // The first one is being loaded.
    std::deque<Request> queue;
    RoutineHandle loading;
    std::vector<Ref<WeaponMaterialController>> listeners;
};

}  // namespace game
