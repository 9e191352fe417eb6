#include "player/weapons/weapon_manager.h"

#include "core/world/transform_hierarchy_util.h"
#include "engine/maths/random.h"
#include "inventory/inventory_manager.h"
#include "matchdata/player_properties_extensions.h"
#include "player/weapon_snapshot_factory.h"
#include "player/weapons/weapon_asset_names.h"
#include "player/weapons/weapon_map.h"
#include "player/weapons/weapon_material_controller.h"
#include "player/weapons/weapon_material_manager.h"
#include "player/weapons/weapon_pool.h"
#include "player/weapons/weapon_sticker_manager.h"
#include "room/room_client.h"
#include "settings/video_settings_manager.h"
#include "weapons/gun_parameters.h"

namespace game {

WeaponManager::WeaponManager() = default;
WeaponManager::~WeaponManager() = default;

void WeaponManager::Init() {
    std::vector<Ref<WeaponParameters>> weapons = WeaponAssetNames::LoadAllWeaponParameters();
    std::erase_if(weapons, [](const Ref<WeaponParameters>& weapon) {
        return WeaponSnapshotFactory::GetWeaponType(*weapon) == WeaponType::None;
    });
    Init(std::move(weapons), 1);
}

void WeaponManager::Init(std::vector<Ref<WeaponParameters>> weapons, int capacity) {
    if (pool) throw InvalidOperationException("WeaponManager already initialized");
    const Ref<Object> self(&GetObject());
    pool = std::make_unique<WeaponPool>(std::move(weapons), capacity, self);
    const InventoryManager& inventory = *InventoryManager::Instance();
    WeaponMaterialManager::Instance()->Init(pool->Weapons(), inventory.GetSkinDefinitions(),
                                            inventory.GetEquippedSkins());
    if (!WeaponStickerManager::IsInitialized()) WeaponStickerManager::Init();
    VideoSettingsManager& settings = *VideoSettingsManager::Instance();
    settings.ModelDetailChanged.Add(this, &WeaponManager::OnModelDetailChanged);
    settings.ShaderDetailChanged.Add(this, &WeaponManager::OnShaderDetailChanged);
    statTrackController = inventory.CreateStatTrackController(self);
    TransformHierarchyUtil::SetLayerRecursively(statTrackController->GetObject(), WeaponController::FpsLayer);
}

void WeaponManager::OnRemoved() {
    LazySingleton::OnRemoved();
    if (!pool) return;
    VideoSettingsManager& settings = *VideoSettingsManager::Instance();
    settings.ModelDetailChanged.Remove(this, &WeaponManager::OnModelDetailChanged);
    settings.ShaderDetailChanged.Remove(this, &WeaponManager::OnShaderDetailChanged);
}

WeaponPool& WeaponManager::Pool() const {
    if (!pool) throw InvalidOperationException("WeaponManager does not initialized");
    return *pool;
}

Ref<WeaponController> WeaponManager::Get(WeaponId id, int ownerId, InventoryItemId skinId) {
    const Ref<WeaponController> weapon = Pool().Get(id);
    weapon->Initialize(ownerId, skinId);
    return weapon;
}

Ref<WeaponController> WeaponManager::GetLocal(WeaponId id) {
    const RoomPlayer player = RoomClient::Current().LocalPlayer();
    return Get(id, player ? player.Number() : 0, GetEquippedSkinId(id));
}

Ref<WeaponController> WeaponManager::GetPrimaryWeapon() {
    return Get(DefaultWeaponId, 0, InventoryItemId::None);
}

void WeaponManager::Return(const Ref<WeaponController>& weapon) {
    Pool().Return(weapon);
}

bool WeaponManager::Has(WeaponId id) const {
    return Pool().Has(id);
}

const Ref<WeaponParameters>& WeaponManager::GetParameters(WeaponId id) const {
    return Pool().GetAssets(id).WeaponParameters;
}

const Ref<WeaponSoundParameters>& WeaponManager::GetSoundParameters(WeaponId id) const {
    return Pool().GetAssets(id).SoundParameters;
}

const std::map<WeaponId, Ref<WeaponSoundParameters>>& WeaponManager::GetCustomHitSoundParameters() const {
    return Pool().CustomHitSounds();
}

const std::map<WeaponId, Ref<WeaponSoundParameters>>& WeaponManager::GetCustomImpactSoundParameters() const {
    return Pool().CustomImpactSounds();
}

const std::vector<Ref<WeaponParameters>>& WeaponManager::Weapons() const {
    return Pool().Weapons();
}

InventoryItemId WeaponManager::GetEquippedSkinId(WeaponId id) const {
    const Team team = PlayerPropertiesExtensions::GetTeam(RoomClient::Current().LocalPlayer());
    return WeaponMaterialManager::Instance()->GetEquippedSkinId(team, id);
}

template <class F>
WeaponId WeaponManager::PickGun(std::span<const GunType> gunTypes, F&& fits) const {
    std::vector<WeaponId> guns;
    for (const Ref<WeaponParameters>& weapon : Weapons()) {
        const bool isGun = dynamic_cast<const GunParameters*>(weapon.OrNull()) != nullptr;
        if (!isGun || !fits(*weapon)) continue;
        const GunType type = WeaponIdExtensions::GetGunType(weapon->Id());
        if (std::ranges::find(gunTypes, type) != gunTypes.end()) guns.push_back(weapon->Id());
    }
    if (!guns.empty()) return guns[Random::Range(0, int(guns.size()))];
    std::string names;
    for (const GunType type : gunTypes) names += (names.empty() ? "" : ", ") + ToText(type);
    throw InvalidOperationException("Invalid gunTypes " + names + ", not found");
}

WeaponId WeaponManager::GetRandomGunId(Team team, std::span<const GunType> gunTypes) const {
    return PickGun(gunTypes, [team](const WeaponParameters& weapon) {
        return weapon.WeaponTeam() == team || weapon.WeaponTeam() == Team::None;
    });
}

WeaponId WeaponManager::GetRandomGunId(std::span<const GunType> gunTypes) const {
    return PickGun(gunTypes, [](const WeaponParameters&) { return true; });
}

Ref<StatTrackController> WeaponManager::BindStatTrack(const WeaponMap& map) {
    if (!map.StatTrackPoint()) return nullptr;
    statTrackController->BindTo(Ref<Object>(&map.GetObject()), *map.StatTrackPoint());
    return statTrackController;
}

void WeaponManager::UnbindStatTrack() {
    statTrackController->Unbind(Ref<Object>(&GetObject()));
}

void WeaponManager::OnModelDetailChanged() {
    pool->ReloadLods();
}

void WeaponManager::OnShaderDetailChanged() {
    WeaponMaterialManager::Instance()->ReloadMaterials();
    for (const Ref<WeaponController>& weapon : pool->GetAllInstances()) {
        weapon->MaterialController()->UpdateMaterial();
    }
}

}  // namespace game
