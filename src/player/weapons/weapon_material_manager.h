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

// Loads the materials of weapon skins in a match. The looks of the weapons themselves and the player's own
// skins are there from the start; those of others are loaded one by one when they are first seen. The video
// settings choose the kind of material; others' weapons always have the plainest.
//
// Layers are those of WeaponLodGroup.
class WeaponMaterialManager : public LazySingleton<WeaponMaterialManager> {
public:
    // ResourceNotFoundException when a weapon or an equipped skin has no material.
    void Init(std::vector<Ref<WeaponParameters>> weapons, const std::vector<Ref<SkinDefinition>>& skins,
              EquippedSkins equippedSkins);
    // Called after the detail of surfaces has changed in the video settings. Whoever shows a material asks
    // anew.
    void ReloadMaterials();

    // --- for WeaponMaterialController ---

    // Whether nothing has to be loaded: the weapon has no skin, or it is known what there is.
    bool HasMaterial(const WeaponMaterialController& weapon) const;
    // Puts the skin's material on the weapon, or the weapon's own when there is none.
    void SetMaterial(const WeaponMaterialController& weapon) const;
    void SetDefaultMaterial(const WeaponMaterialController& weapon) const;
    void SetDefaultMaterial(WeaponLodGroup& group, WeaponId weapon) const;
    // Adds a weapon that waits: it is told of each loaded material until it has taken one.
    void AddListener(const Ref<WeaponMaterialController>& weapon);
    void RemoveListener(const Ref<WeaponMaterialController>& weapon);
    void LoadMaterialAsync(const WeaponMaterialController& weapon);

    // --- what the player has equipped; NotSupportedException without a team ---

    // The skin that a team's weapon wears; None for no skin.
    InventoryItemId GetEquippedSkinId(Team team, WeaponId weapon) const;
    const SkinItem* GetEquippedSkin(Team team, WeaponId weapon) const;
    // The skin's item in the inventory: of this team, else of the other; 0 when neither has one.
    int32_t GetEquippedInventoryItemId(Team team, WeaponId weapon, InventoryItemId skinId) const;
    // The knife for the player's present team.
    WeaponId GetEquippedKnifeId() const;

    void OnRemoved() override;

private:
    struct Request {
        Ref<SkinDefinition> skin;
        int layer;
        bool operator==(const Request&) const = default;
    };
    // The weapons' own materials, by layer.
    using Defaults = std::map<WeaponId, Ref<WeaponMaterial>>;
    using Skins = std::map<InventoryItemId, Ref<Material>>;

    void OnAnisotropyChanged();
    Routine ProcessQueue();

    std::vector<Ref<WeaponParameters>> weapons;
    std::map<InventoryItemId, Ref<SkinDefinition>> skins;
    EquippedSkins equippedSkins;
    Defaults defaultMaterials[2];
    // The skins' materials, by layer. A missing one: there is none to load.
    Skins skinMaterials[2];
    // What is to be loaded; the first one is under way.
    std::deque<Request> queue;
    RoutineHandle loading;
    std::vector<Ref<WeaponMaterialController>> listeners;
};

}  // namespace game
