#include "player/drops/weapon_drop_manager.h"

#include <algorithm>
#include <cmath>

#include "core/assets/resource_paths.h"
#include "matchdata/player_properties_extensions.h"
#include "modes/level_definition.h"
#include "player/drops/weapon_drop_parameters.h"
#include "player/drops/weapon_drop_pool.h"
#include "player/guns/gun_controller.h"
#include "player/weaponry_controller.h"
#include "player/weapons/weapon_asset_names.h"
#include "player/weapons/weapon_manager.h"
#include "settings/game_settings_manager.h"
#include "weapons/weapon_parameters.h"

namespace game {

// How many weapons of each kind are made in advance.
static constexpr int PooledPerKind = 5;
// More than ten players leave behind in a round. The oldest ones go when there are more: a heap of guns would
// stop all clients.
static constexpr size_t MostWeapons = 60;
// A rifle for each comrade, and what falls with them.
static constexpr size_t MostOfPlayer = 10;

WeaponDropManager::WeaponDropManager()
    : TakeRule([](WeaponId) { return true; }),
      DropRule([](WeaponId, int) { return true; }),
      TakerRule([](WeaponId, Team) { return true; }) {}
WeaponDropManager::~WeaponDropManager() = default;

Routine WeaponDropManager::Instantiate(const std::vector<Ref<WeaponParameters>>& weapons) {
    RoomList ids;
    for (const Ref<WeaponParameters>& weapon : weapons) ids.push_back(uint8_t(weapon->Id()));
    return ScenePhotonBehavior::Instantiate(std::move(ids));
}

void WeaponDropManager::OnInstantiate(const RoomList& data) {
    // The objects stay from round to round.
    if (pool) return;
    std::vector<WeaponId> ids;
    for (const RoomValue& id : data) ids.push_back(WeaponId(id.As<uint8_t>()));
    const auto parameters =
        ResourceLoader::Load<WeaponDropParameters>(ResourcePaths::WeaponDropParametersPath);
    pool = std::make_unique<WeaponDropPool>(WeaponAssetNames::LoadWeaponParametersByIds(ids), PooledPerKind,
                                            parameters, Ref<Object>(&GetObject()));
}

void WeaponDropManager::OnReturnToPool() {
    ScenePhotonBehavior::OnReturnToPool();
    Clear();
    WeaponDropEvent.Clear();
    WeaponTakeEvent.Clear();
    ClearEvent.Clear();
}

void WeaponDropManager::Clear() {
    dropCounter = 0;
    dropCalls.Clear();
    droppedBy.clear();
    for (const auto& [id, weapon] : std::exchange(drops, {})) pool->Return(weapon);
    inProgress = false;
    ClearEvent();
}

void WeaponDropManager::UnbindPlayer(const Ref<WeaponryController>& value) {
    if (weaponry == value) weaponry = nullptr;
}

Ref<WeaponDropController> WeaponDropManager::GetDroppedWeapon(int dropId) const {
    const auto found = drops.find(dropId);
    return found == drops.end() ? nullptr : found->second;
}

// --- requests ---

void WeaponDropManager::EnsureReady() const {
    if (!pool) throw Exception("WeaponDropManager not initialized");
    if (!weaponry) throw Exception("Player is not set");
    if (weaponry->PhotonViewId() <= 0) throw Exception("ViewId is invalid");
}

void WeaponDropManager::Drop(const WeaponDropMessage& record) {
    EnsureReady();
    if (inProgress) return log.Warning("Drop/Take already in progress!");
    inProgress = true;
    CallAll(&WeaponDropManager::DropViaServer, WriteRecord(record));
}

void WeaponDropManager::DropImmediately(const WeaponDropMessage& record) {
    log.Info("DropImmediately");
    EnsureReady();
    CallAll(&WeaponDropManager::DropImmediatelyViaServer, WriteRecord(record));
}

void WeaponDropManager::Take(int dropId) {
    EnsureReady();
    if (inProgress) return log.Warning("Drop/Take already in progress!");
    const Ref<WeaponDropController> weapon = GetDroppedWeapon(dropId);
    if (!weapon) return log.Warning("Dropped weapon {0} not found", dropId);
    if (!TakeRule(weapon->WeaponId())) return;
    inProgress = true;
    CallAll(&WeaponDropManager::TakeViaServer,
            WriteRecord(WeaponTakeMessage{dropId, weaponry->PhotonViewId()}));
}

void WeaponDropManager::Generate(const WeaponDropStateMessage& batch) {
    EnsureReady();
    CallAll(&WeaponDropManager::GenerateViaServer, WriteRecord(batch));
}

// --- what comes back ---

const RoomCalls& WeaponDropManager::Calls() const {
    static const RoomCalls calls{
        {"DropViaServer", &WeaponDropManager::DropViaServer, RoomSender::Anybody, RoomCalls::Buffered},
        {"DropImmediatelyViaServer", &WeaponDropManager::DropImmediatelyViaServer, RoomSender::Anybody,
         RoomCalls::Buffered},
        {"TakeViaServer", &WeaponDropManager::TakeViaServer, RoomSender::Anybody, RoomCalls::Buffered},
        {"GenerateViaServer", &WeaponDropManager::GenerateViaServer, RoomSender::Master, RoomCalls::Buffered},
    };
    return calls;
}

// Nobody else can speak for this player. After a lost connection old calls come again, for which nobody
// waits.
bool WeaponDropManager::EndRequest(const RoomMessageInfo& info) {
    return IsLocalMessage(info) && std::exchange(inProgress, false);
}

bool WeaponDropManager::IsBound(int viewId) const {
    return weaponry && weaponry->PhotonViewId() == viewId;
}

// Numbers from other clients must not get into the physics of the level unless they make sense there.
static void KeepWithin(float most, Vector3& value) {
    for (float* part : {&value.x, &value.y, &value.z}) {
        if (!(std::abs(*part) < most)) *part = 0;
    }
}

void WeaponDropManager::DropInternal(const WeaponDropMessage& record) {
    // Used up even when the drop fails: it fails everywhere.
    const int id = dropCounter++;
    log.Info(FormatText("Executed Drop {0} ({1}, owner {2})", id, record.weaponId, ToOwnerId(record.viewId)));
    WeaponDropMessage drop = record;
    KeepWithin(LevelDefinition::Reach, drop.position);
    for (Vector3* value : {&drop.rotation, &drop.velocity, &drop.angularVelocity}) KeepWithin(1000, *value);
    const Ref<WeaponDropController> weapon = pool->Get(record.weaponId);
    drops[id] = weapon;
    weapon->Initialize(id, InventoryItemId(record.skinId));
    weapon->GetObject().SetActive(true);
    weapon->Drop(drop);
    WeaponDropEvent(weapon, drop);
    if (drops.size() > MostWeapons) RemoveOldest();
}

void WeaponDropManager::BoundThoseOf(int playerNumber, int newest) {
    std::deque<int>& own = droppedBy[playerNumber];
    std::erase_if(own, [&](int id) { return !drops.contains(id); });
    own.push_back(newest);
    if (own.size() <= MostOfPlayer) return;
    Remove(own.front());
    own.pop_front();
}

void WeaponDropManager::RemoveOldest() {
    const auto oldest = std::ranges::find_if(
        drops, [](const auto& drop) { return drop.second->WeaponId() != WeaponId::Bomb; });
    if (oldest != drops.end()) Remove(oldest->first);
}

void WeaponDropManager::Remove(int dropId) {
    const auto found = drops.find(dropId);
    const Ref<WeaponDropController> weapon = found->second;
    drops.erase(found);
    pool->Return(weapon);
}

bool WeaponDropManager::DropFor(const WeaponDropMessage& record, const RoomMessageInfo& info) {
    const bool isTooMuch = !dropCalls.Count(info);
    if (!isTooMuch && DropRule(record.weaponId, info.senderNumber)) {
        DropInternal(record);
        if (record.weaponId != WeaponId::Bomb) BoundThoseOf(info.senderNumber, dropCounter - 1);
        return true;
    }
    // For a carrier on a bad line the master may have dropped the bomb already.
    if (isTooMuch) Refuse(info, "drops too much");
    ++dropCounter;
    return false;
}

void WeaponDropManager::DropViaServer(const RoomBytes& data, const RoomMessageInfo& info) {
    const bool isOwn = EndRequest(info);
    const auto record = ReadRecord<WeaponDropMessage>(data);
    if (DropFor(record, info) && isOwn && IsBound(record.viewId) && DropListener) {
        DropListener->OnWeaponDrop(GetDroppedWeapon(dropCounter - 1)->WeaponParameters());
    }
}

void WeaponDropManager::DropImmediatelyViaServer(const RoomBytes& data, const RoomMessageInfo& info) {
    DropFor(ReadRecord<WeaponDropMessage>(data), info);
}

void WeaponDropManager::GenerateViaServer(const RoomBytes& data) {
    for (const WeaponPlacement& placed : ReadRecord<WeaponDropStateMessage>(data).weapons) {
        WeaponDropMessage record;
        record.weaponId = placed.weaponId;
        record.position = placed.position;
        record.rotation = placed.rotation;
        record.velocity = placed.velocity;
        record.capacity = placed.capacity;
        record.magazineCapacity = placed.magazineCapacity;
        DropInternal(record);
    }
}

void WeaponDropManager::TakeViaServer(const RoomBytes& data, const RoomMessageInfo& info) {
    const bool isOwn = EndRequest(info);
    const auto take = ReadRecord<WeaponTakeMessage>(data);
    log.Info(FormatText("Execute Take RPC {0}, owner {1}", take.dropId, ToOwnerId(take.viewId)));
    if (!IsOwnersMessage(take.viewId, info)) return Refuse(info, "took a weapon for another one");
    const Ref<WeaponDropController> weapon = GetDroppedWeapon(take.dropId);
    // Somebody else was faster.
    if (!weapon) return log.Warning("Dropped weaponDrop not found {0}", take.dropId);
    if (!TakerRule(weapon->WeaponId(), PlayerPropertiesExtensions::GetSendersTeam(info)))
        return Refuse(info, "may not take the bomb");
    weapon->PlayTakeSound();
    const WeaponDropMessage record = weapon->DropData();
    Remove(take.dropId);

    if (isOwn && IsBound(take.viewId)) {
        GiveToPlayer(*weapon, record);
    } else if (isOwn) {
        // The one who asked has died since.
        log.Info("ViewId was changed, DropImmediately");
        CallAll(&WeaponDropManager::DropImmediatelyViaServer, WriteRecord(record));
    }
    WeaponTakeEvent(take, record);
}

void WeaponDropManager::GiveToPlayer(const WeaponDropController& dropped, const WeaponDropMessage& record) {
    const Ref<WeaponController> weapon =
        WeaponManager::Instance()->Get(dropped.WeaponId(), record.ownerId, dropped.SkinId());
    if (auto* gun = dynamic_cast<GunController*>(weapon.Get())) {
        // Whoever dropped it can say anything.
        const AmmunitionValues& most = gun->GunParameters()->Ammunition();
        gun->SetCapacity(std::clamp(record.capacity, int16_t(), most.Capacity()));
        gun->SetMagazineCapacity(std::clamp(record.magazineCapacity, int16_t(), most.MagazineCapacity()));
    }
    weaponry->SetWeapon(weapon, GameSettingsManager::Instance()->Settings()->SwitchWeaponOnPickup
                                    ? WeaponSetMode::SetAndTakeByPriority
                                    : WeaponSetMode::OnlySet);
    if (DropListener) DropListener->OnWeaponTake(dropped.WeaponParameters());
}

}  // namespace game
