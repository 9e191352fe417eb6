#include "player/weapons/weapon_material_manager.h"

#include <algorithm>

#include "core/assets/resource_loader.h"
#include "core/log/tagged_logger.h"
#include "engine/graphics/texture.h"
#include "engine/render/material.h"
#include "inventory/skin_resource_paths.h"
#include "matchdata/player_properties_extensions.h"
#include "player/weapons/weapon_asset_names.h"
#include "player/weapons/weapon_lod_group.h"
#include "player/weapons/weapon_material.h"
#include "player/weapons/weapon_material_controller.h"
#include "room/room_client.h"
#include "settings/video_settings_manager.h"
#include "weapons/weapon_parameters.h"

namespace game {

namespace {

// A kind of material, for weapons and for skins.
struct MaterialFamily {
    Ref<WeaponMaterial> (*loadDefault)(WeaponId weapon);
    Ref<Material> (*loadSkin)(const SkinDefinition& skin);
    std::shared_ptr<AssetRequest> (*loadSkinAsync)(const SkinDefinition& skin);
};
#define FAMILY(Kind)                                                                    \
    {&WeaponAssetNames::Load##Kind##Material, &SkinResourcePaths::Load##Kind##Material, \
     &SkinResourcePaths::Load##Kind##MaterialAsync}
// From the fastest to the best.
const MaterialFamily Families[] = {FAMILY(Diffuse), FAMILY(BumpedDiffuse), FAMILY(BumpedSpecular),
                                   FAMILY(Pbr)};
#undef FAMILY

const MaterialFamily& FamilyOf(int layer) {
    if (layer != 0) return Families[0];
    return Families[std::clamp(int(VideoSettingsManager::Instance()->ShaderDetail()), 0, 3)];
}

// How sharp surfaces are that are seen at a flat angle.
void ApplyAnisotropy(const Material& material) {
    const Ref<Texture>& texture = material.MainTexture();
    if (!texture) return;
    const int level = 1 << int(VideoSettingsManager::Instance()->AnisoLevelValue());
    texture->SetAnisotropy(level);
    LoggerOf<WeaponMaterialManager>().Info(
        FormatText("Update anisolevel {0} = {1}", texture->Describe(), level));
}

template <class Map>
void UnloadAll(Map& materials) {
    for (const auto& [id, material] : materials) ResourceLoader::UnloadIfNotNull(material);
    materials.clear();
}

}  // namespace

void WeaponMaterialManager::Init(std::vector<Ref<WeaponParameters>> newWeapons,
                                 const std::vector<Ref<SkinDefinition>>& newSkins,
                                 EquippedSkins newEquippedSkins) {
    weapons = std::move(newWeapons);
    skins.clear();
    for (const Ref<SkinDefinition>& skin : newSkins) skins[skin->Id()] = skin;
    equippedSkins = std::move(newEquippedSkins);
    ReloadMaterials();
    VideoSettingsManager::Instance()->AnisoLevelChanged.Add(this,
                                                            &WeaponMaterialManager::OnAnisotropyChanged);
}

void WeaponMaterialManager::OnRemoved() {
    LazySingleton::OnRemoved();
    VideoSettingsManager::Instance()->AnisoLevelChanged.Remove(this,
                                                               &WeaponMaterialManager::OnAnisotropyChanged);
}

void WeaponMaterialManager::ReloadMaterials() {
    for (Defaults& materials : defaultMaterials) UnloadAll(materials);
    for (const Ref<WeaponParameters>& weapon : weapons) {
        LoggerOf<WeaponMaterialManager>().Info("LoadDefaultMaterial " + ToText(weapon->Id()));
        for (const int layer : {0, 1}) {
            defaultMaterials[layer][weapon->Id()] = FamilyOf(layer).loadDefault(weapon->Id());
        }
    }

    // Who waits for one goes on waiting: they are all asked to update themselves after this.
    StopRoutine(loading);
    queue.clear();
    for (Skins& materials : skinMaterials) UnloadAll(materials);
    for (const Ref<SkinDefinition>& skin : equippedSkins.Definitions()) {
        LoggerOf<WeaponMaterialManager>().Info("LoadSkinMaterial " + ToText(skin->Id()));
        const Ref<Material> material = FamilyOf(0).loadSkin(*skin);
        ApplyAnisotropy(*material);
        skinMaterials[0][skin->Id()] = material;
    }
}

void WeaponMaterialManager::OnAnisotropyChanged() {
    for (const Skins& materials : skinMaterials) {
        for (const auto& [id, material] : materials) {
            if (material) ApplyAnisotropy(*material);
        }
    }
}

bool WeaponMaterialManager::HasMaterial(const WeaponMaterialController& weapon) const {
    return weapon.SkinId() == InventoryItemId::None ||
           skinMaterials[weapon.LodGroup()->CurrentLayerIndex()].contains(weapon.SkinId());
}

void WeaponMaterialManager::SetMaterial(const WeaponMaterialController& weapon) const {
    const Skins& materials = skinMaterials[weapon.LodGroup()->CurrentLayerIndex()];
    const auto found = materials.find(weapon.SkinId());
    if (found == materials.end() || !found->second) return SetDefaultMaterial(weapon);
    weapon.LodGroup()->SetMaterial(found->second);
}

void WeaponMaterialManager::SetDefaultMaterial(const WeaponMaterialController& weapon) const {
    SetDefaultMaterial(*weapon.LodGroup(), weapon.WeaponId());
}

void WeaponMaterialManager::SetDefaultMaterial(WeaponLodGroup& group, WeaponId weapon) const {
    const Defaults& materials = defaultMaterials[group.CurrentLayerIndex()];
    const auto found = materials.find(weapon);
    if (found == materials.end()) throw KeyNotFoundException("No material for " + ToText(weapon));
    group.SetMaterial(found->second->MainMaterial());
}

void WeaponMaterialManager::AddListener(const Ref<WeaponMaterialController>& weapon) {
    if (std::ranges::find(listeners, weapon) == listeners.end()) listeners.push_back(weapon);
}

void WeaponMaterialManager::RemoveListener(const Ref<WeaponMaterialController>& weapon) {
    std::erase(listeners, weapon);
}

void WeaponMaterialManager::LoadMaterialAsync(const WeaponMaterialController& weapon) {
    const auto found = skins.find(weapon.SkinId());
    if (found == skins.end()) {
        LoggerOf<WeaponMaterialManager>().Error("Skin " + ToText(weapon.SkinId()) + " not found");
        return;
    }
    const Request request{found->second, weapon.LodGroup()->CurrentLayerIndex()};
    if (std::ranges::find(queue, request) != queue.end()) return;
    queue.push_back(request);
    if (queue.size() == 1) loading = StartRoutine(ProcessQueue());
}

Routine WeaponMaterialManager::ProcessQueue() {
    while (!queue.empty()) {
        const Request request = queue.front();
        const auto load = FamilyOf(request.layer).loadSkinAsync(*request.skin);
        co_yield Wait::Until([load] { return load->IsDone(); });
        const Ref<Material> material(dynamic_cast<Material*>(load->Asset().OrNull()));
        skinMaterials[request.layer][request.skin->Id()] = material;
        co_yield nullptr;
        if (material) ApplyAnisotropy(*material);
        queue.pop_front();
        std::erase_if(listeners, [&](const Ref<WeaponMaterialController>& weapon) {
            return !weapon || weapon->OnMaterialLoaded(request.skin->Id(), request.layer);
        });
    }
}

InventoryItemId WeaponMaterialManager::GetEquippedSkinId(Team team, WeaponId weapon) const {
    const SkinItem* skin = GetEquippedSkin(team, weapon);
    return skin ? skin->SkinDefinition->Id() : InventoryItemId::None;
}

const SkinItem* WeaponMaterialManager::GetEquippedSkin(Team team, WeaponId weapon) const {
    return equippedSkins.GetSkin(team, weapon);
}

int32_t WeaponMaterialManager::GetEquippedInventoryItemId(Team team, WeaponId weapon,
                                                          InventoryItemId skinId) const {
    for (const Team side : {team, TeamUtils::GetOpposite(team)}) {
        const SkinItem* skin = GetEquippedSkin(side, weapon);
        if (skin && skin->SkinDefinition->Id() == skinId) return skin->ItemId;
    }
    return 0;
}

WeaponId WeaponMaterialManager::GetEquippedKnifeId() const {
    const Team team = PlayerPropertiesExtensions::GetTeam(RoomClient::Current().LocalPlayer());
    const SkinItem* knife = equippedSkins.GetKnife(team);
    return knife ? knife->SkinDefinition->WeaponId() : WeaponId::Knife;
}

}  // namespace game
