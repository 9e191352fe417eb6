#include "player/bomb/bomb_manager.h"

#include <algorithm>
#include <cmath>

#include "core/rooms/photon_network_extension.h"
#include "core/world/main_camera.h"
#include "engine/objects/loop.h"
#include "matchdata/game_state_id.h"
#include "matchdata/player_properties.h"
#include "matchdata/player_properties_extensions.h"
#include "player/bomb/bomb_controller.h"
#include "player/bomb/bomb_extended_parameters.h"
#include "player/bomb/bomb_indicator.h"
#include "player/bomb/bomb_site.h"
#include "player/bomb/bomb_sound_parameters.h"
#include "player/camera/player_main_camera.h"
#include "player/drops/weapon_drop_manager.h"
#include "player/hits/hits_message.h"
#include "player/hits/player_hit_controller.h"
#include "player/player_controller.h"
#include "player/player_manager.h"
#include "player/weaponry_controller.h"
#include "player/weapons/weapon_asset_names.h"
#include "weapons/bomb_parameters.h"
#include "weapons/defuse_kit_parameters.h"

namespace game {

namespace {

// Seconds by which a client's clock and the way of its call may differ from the others.
constexpr double ClockTolerance = 1;
// Seconds for which whoever breaks off defusing leaves it to others, who hear of it and ask in that time. One
// who began again and again would keep them from it.
constexpr double RestAfterBreak = 0.4;

template <class T>
Ref<T> LoadParameters(WeaponId id) {
    return Ref<T>(&dynamic_cast<T&>(*WeaponAssetNames::LoadWeaponParameters(id)));
}

std::string ToText(Vector3 v) {
    return FormatText("({0}, {1}, {2})", v.x, v.y, v.z);
}

RoomPlayer FindPlayer(int number) {
    for (const RoomPlayer& player : RoomClient::Current().Players()) {
        if (player.Number() == number) return player;
    }
    return nullptr;
}

}  // namespace

// --- its life ---

void BombManager::OnInstantiate(const RoomList&) {
    if (!plantedBomb) {
        bombSites = Scenes::FindComponents<BombSite>();
        if (bombSites.empty()) throw Exception("BombSite's not found");
        bombParameters = LoadParameters<BombParameters>(WeaponId::Bomb);
        extendedParameters = WeaponAssetNames::LoadExtendedParameters<BombExtendedParameters>(WeaponId::Bomb);
        defuseDuration = LoadParameters<DefuseKitParameters>(WeaponId::DefuseKit)->DefuseDuration();
        const Ref<WeaponSoundParameters> sounds = WeaponAssetNames::LoadWeaponSoundParameters(WeaponId::Bomb);
        // The radar knows it by this name.
        const auto bomb = Object::MakeWith<PlantedBombController>("Bomb", Ref<Object>(&GetObject()));
        bomb->PreInitialize(bombParameters,
                            Ref<BombSoundParameters>(&dynamic_cast<BombSoundParameters&>(*sounds)),
                            extendedParameters);
        plantedBomb = bomb;
    }
    drops = WeaponDropManager::Instance();
    drops->WeaponDropEvent.Add(this, &BombManager::HandleWeaponDrop);
    drops->WeaponTakeEvent.Add(this, &BombManager::HandleWeaponTake);
    drops->DropRule = [this](WeaponId weapon, int player) {
        return weapon != WeaponId::Bomb || (bomberId > 0 && ToOwnerId(bomberId) == player);
    };
    drops->TakerRule = [](WeaponId weapon, Team taker) {
        return weapon != WeaponId::Bomb || taker == Team::Tr;
    };
    PhotonNetworkExtension::Listeners->Add(this);
}

void BombManager::Leave() {
    PhotonNetworkExtension::Listeners->Remove(this);
    if (!drops) return;
    drops->WeaponDropEvent.Remove(this, &BombManager::HandleWeaponDrop);
    drops->WeaponTakeEvent.Remove(this, &BombManager::HandleWeaponTake);
    drops->DropRule = [](WeaponId, int) { return true; };
    drops->TakerRule = [](WeaponId, Team) { return true; };
    drops = nullptr;
}

void BombManager::OnReturnToPool() {
    ScenePhotonBehavior::OnReturnToPool();
    Leave();
    bomberId = NotChosen;
    sapperId = dismissedSapperId = Nobody;
    lastSapper = 0;
    doneSent = isDone = isDefused = isDefuseLock = false;
    finalBomber = finalSapper = nullptr;
    if (plantedBomb) plantedBomb->OnReturnToPool();
}

void BombManager::OnRemoved() {
    ScenePhotonBehavior::OnRemoved();
    Leave();
}

void BombManager::BindPlayer(const Ref<WeaponryController>& weapons, const Ref<PlayerHitController>& hits) {
    if (!weapons) throw ArgumentNullException("weaponryController");
    if (!hits) throw ArgumentNullException("hitController");
    weaponry = weapons;
    hitController = hits;
}

void BombManager::UnbindPlayer(const Ref<WeaponryController>& weapons) {
    if (weaponry != weapons) return;
    weaponry = nullptr;
    hitController = nullptr;
}

const RoomCalls& BombManager::Calls() const {
    static const RoomCalls calls{
        {"SetInitBomberIsMeViaServer", &BombManager::SetInitBomberIsMeViaServer, RoomSender::OwnerOfFirst,
         RoomCalls::Buffered},
        {"PlantBombViaServer", &BombManager::PlantBombViaServer, RoomSender::OwnerOfFirst,
         RoomCalls::Buffered},
        {"StartDefuseViaServer", &BombManager::StartDefuseViaServer, RoomSender::OwnerOfFirst,
         RoomCalls::Buffered},
        {"BreakDefuseViaServer", &BombManager::BreakDefuseViaServer, RoomSender::Anybody,
         RoomCalls::Buffered},
        {"FixInactiveBomberViaServer", &BombManager::FixInactiveBomberViaServer, RoomSender::Master,
         RoomCalls::Buffered},
        {"DoneViaServer", &BombManager::DoneViaServer, RoomSender::Anybody, RoomCalls::Buffered},
    };
    return calls;
}

// --- its carrier ---

bool BombManager::IsMe(int id) const {
    return id > 0 && weaponry && weaponry->PhotonViewId() == id;
}

void BombManager::SetBomberId(int id) {
    bomberId = id;
    log.Info("BomberId changed to " + std::to_string(id));
}

void BombManager::SetInitBomberIsMe() {
    if (!weaponry) throw Exception("Player not binded");
    if (IsBomberInitialized()) throw Exception("Bomber already initialized");
    CallAll(&BombManager::SetInitBomberIsMeViaServer, weaponry->PhotonViewId(),
            weaponry->CurrentWeaponPosition(), weaponry->CurrentWeaponDirection());
}

void BombManager::SetInitBomberIsMeViaServer(int32_t id, Vector3 position, Vector3 direction,
                                             const RoomMessageInfo& info) {
    log.Info("SetInitBomberIsMeViaServer");
    if (PlayerPropertiesExtensions::GetSendersTeam(info) != Team::Tr)
        return Refuse(info, "doesn't attack, and wants the bomb");
    // Somebody else was faster.
    if (IsBomberInitialized()) return log.Warning("Init bomber already initialized!");
    SetBomberId(id);
    initBomberPosition = position;
    initBomberDirection = direction;
    TryTakeBomb();
}

void BombManager::TryTakeBomb() {
    if (IsBomberMe() && !weaponry->HasWeapon(WeaponId::Bomb))
        weaponry->SetWeapon(WeaponId::Bomb, WeaponSetMode::SetAndTake);
}

void BombManager::TryLoseBomb() {
    if (IsBomberMe() && weaponry->HasWeapon(WeaponId::Bomb)) weaponry->ClearByWeaponId(WeaponId::Bomb);
}

void BombManager::HandleWeaponDrop(const Ref<WeaponDropController>& weapon,
                                   const WeaponDropMessage& message) {
    if (message.weaponId != WeaponId::Bomb) return;
    TryLoseBomb();
    SetBomberId(Nobody);
    const Ref<BombIndicator> indicator = weapon->GetObject().FindInChildren<BombIndicator>(true);
    indicator->Init();
    indicator->SetFlare(extendedParameters->DetonatedIndicatorFlare());
    indicator->Play(extendedParameters->IndicatorSignalInterval(), extendedParameters->IndicatorBrigthnes(),
                    true);
}

void BombManager::HandleWeaponTake(const WeaponTakeMessage& take, const WeaponDropMessage& message) {
    if (message.weaponId != WeaponId::Bomb) return;
    if (bomberId != Nobody) throw Exception("Invalid state, bomber already changed!");
    SetBomberId(take.viewId);
    TryTakeBomb();
}

void BombManager::OnPlayerLeft(const RoomPlayer& player) {
    if (RoomClient::Current().IsMaster() && IsBomberPlayer(player)) FixInactiveBomber();
}

void BombManager::OnPlayerActivityChanged(const RoomPlayer& player) {
    if (player.IsInactive()) OnPlayerLeft(player);
}

void BombManager::OnMasterSwitched(const RoomPlayer& master) {
    if (!master.IsLocal() || bomberId < 0) return;
    const Ref<RoomView> carrier = RoomClient::Current().Objects().Find(bomberId);
    if (!carrier || !carrier->Owner() || carrier->Owner().IsInactive()) FixInactiveBomber();
}

Ref<WeaponryController> BombManager::FindLivingAttacker() const {
    const PlayerManager& players = *PlayerManager::Instance();
    for (const RoomPlayer& player : RoomClient::Current().Players()) {
        const Ref<PlayerController> body =
            player.IsLocal() ? players.Controller() : players.GetController(player.Number());
        if (body && body->GetTeam() == Team::Tr && PlayerProperties::IsPlaying(player))
            return body->WeaponryController();
    }
    return nullptr;
}

void BombManager::FixInactiveBomber() {
    log.Info("FixInactiveBomber");
    const Ref<RoomView> carrier = RoomClient::Current().Objects().Find(bomberId);
    Ref<WeaponryController> weapons = carrier ? carrier->Find<WeaponryController>() : nullptr;
    // A first carrier without a body may have named any place.
    if (!weapons) weapons = FindLivingAttacker();
    CallAll(&BombManager::FixInactiveBomberViaServer, bomberId,
            weapons ? weapons->CurrentWeaponPosition() : initBomberPosition,
            weapons ? weapons->CurrentWeaponDirection() : initBomberDirection);
}

void BombManager::FixInactiveBomberViaServer(int32_t id, Vector3 position, Vector3 direction) {
    log.Info(FormatText("FixInactiveBomberViaServer position = {0}, direction = {1}", ToText(position),
                        ToText(direction)));
    if (id != bomberId) return log.Warning("DropBombViaServer ignored!");
    TryLoseBomb();
    WeaponDropMessage drop;
    drop.weaponId = WeaponId::Bomb;
    drop.position = position;
    drop.velocity = direction;
    // HandleWeaponDrop does the rest.
    drops->DropInternal(drop);
}

// --- planting ---

bool BombManager::IsInBombSite(const Object& object) const {
    const Vector3 place = object.Position();
    return std::ranges::any_of(bombSites, [&](const Ref<BombSite>& site) { return site->IsInZone(place); });
}

// Whether the bomb can have been planted there: its carrier stands in a site and holds it before them. Nobody
// could defuse it anywhere else.
bool BombManager::IsNearSite(Vector3 place) const {
    constexpr float tolerance = 1.5f;
    return std::ranges::any_of(bombSites, [&](const Ref<BombSite>& site) {
        const Vector3 least = site->Bounds().Minimum(), most = site->Bounds().Maximum();
        const Vector3 nearest{std::clamp(place.x, least.x, most.x), std::clamp(place.y, least.y, most.y),
                              std::clamp(place.z, least.z, most.z)};
        return Vector3::Distance(place, nearest) < tolerance;
    });
}

bool BombManager::CanPlantBomb(const BombController& bomb) const {
    const bool isInSite = IsInBombSite(bomb.GetObject());
    if (listener && isInSite) listener->OnBombPlanting();
    if (listener && !isInSite) listener->OnBombPlantError();
    return isInSite;
}

void BombManager::PlantBomb(Vector3 position, float yaw) {
    log.Info("PlantBomb");
    CallAll(&BombManager::PlantBombViaServer, bomberId, position, yaw);
}

void BombManager::PlantBombViaServer(int32_t id, Vector3 position, float yaw, const RoomMessageInfo& info) {
    log.Info("PlantBombViaServer");
    if (id != bomberId) {
        log.Error(FormatText("Invalid bomber, expected {0}, actual {1}", bomberId, id));
        throw Exception("Invalid bomber");
    }
    if (!std::isfinite(yaw) || !IsNearSite(position)) return Refuse(info, "planted the bomb nowhere");
    // Everybody still stands where they began.
    if (info.gameState == GameStateId::RoundStarting) return Refuse(info, "planted the bomb too early");
    plantedBomb->Plant(position, yaw, info.Time(), [this] {
        if (listener) listener->OnBombBeepSignal();
    });
    finalBomber = FindPlayer(ToOwnerId(bomberId));
    SetBomberId(Nobody);
    if (listener) listener->OnBombPlanted(finalBomber, bombParameters->DetonationDuration());
}

Ref<Object> BombManager::GetBombTransform() const {
    if (!IsBombPlanted()) throw Exception("Bomb is not planted");
    return Ref<Object>(&plantedBomb->Transform());
}

const Ref<BombSite>& BombManager::GetPlantedBombSite() const {
    const Vector3 place = GetBombPosition();
    const auto found =
        std::ranges::find_if(bombSites, [&](const Ref<BombSite>& site) { return site->IsInZone(place); });
    if (found == bombSites.end()) throw Exception("The bomb lies in no site");
    return *found;
}

double BombManager::TimeLeftBeforeDetonation() const {
    return PlantServerTime() + bombParameters->DetonationDuration() - RoomClient::Current().Time();
}

// --- defusing ---

bool BombManager::CanDefuse(float distance) const {
    if (!weaponry) throw Exception("Weaponry is null");
    if (!IsBombPlanted() || isDone) return false;
    return Vector3::Distance(weaponry->CurrentWeaponPosition(), GetBombPosition()) <= distance;
}

bool BombManager::IsSapperAlive() const {
    if (sapperId == Nobody) return false;
    const Ref<RoomView> sapper = RoomClient::Current().Objects().Find(sapperId);
    return sapper && sapper->Owner() && !PlayerProperties::IsDead(sapper->Owner());
}

void BombManager::StartDefuse(float distance, float duration) {
    if (isDefuseLock || !CanDefuse(distance) || IsSapperAlive()) return;
    isDefuseLock = true;
    CallAll(&BombManager::StartDefuseViaServer, weaponry->PhotonViewId(), sapperId, duration);
}

void BombManager::StartDefuseViaServer(int32_t id, int32_t expectedId, float duration,
                                       const RoomMessageInfo& info) {
    log.Info("StartDefuseViaServer");
    if (IsLocalMessage(info)) {
        isDefuseLock = false;
        if (listener) listener->OnDefusingBomb();
    }
    if (!IsBombPlanted()) throw Exception("Bomb is not planted");
    // Others would keep the defenders from it.
    if (PlayerPropertiesExtensions::GetSendersTeam(info) != Team::Ct)
        return Refuse(info, "doesn't defend, and defuses the bomb");
    if (info.senderNumber == lastSapper && info.Time() - breakTime < RestAfterBreak) return;
    // When two begin at once, the first one defuses. Who begins again and again would never be done.
    if (expectedId != sapperId || id == sapperId) return;
    sapperId = id;
    defuseStartServerTime = info.Time();
    defuseStartTime = Time::Now();
}

void BombManager::BreakDefuse() {
    if (isDefuseLock || !weaponry) return;
    isDefuseLock = true;
    CallAll(&BombManager::BreakDefuseViaServer, weaponry->PhotonViewId());
}

void BombManager::BreakDefuseViaServer(int32_t id, const RoomMessageInfo& info) {
    log.Info("BreakDefuseViaServer");
    if (!IsOwnersMessage(id, info) && !info.isFromMaster)
        return Refuse(info, "interrupts another one's defusal");
    if (id == sapperId) {
        sapperId = Nobody;
        lastSapper = ToOwnerId(id);
        breakTime = info.Time();
    }
    if (IsLocalMessage(info)) isDefuseLock = false;
}

// Whoever comes later doesn't know that they have died, and their own client may not tell.
void BombManager::DismissDeadSapper() {
    if (sapperId == Nobody || IsSapperAlive() || !RoomClient::Current().IsMaster()) return;
    if (std::exchange(dismissedSapperId, sapperId) != sapperId)
        CallAll(&BombManager::BreakDefuseViaServer, sapperId);
}

// --- its end: every client watches its own clock, and the first one that the room hears counts ---

// Clients drop it when their player dies. One may not, on a line that has just been cut, and nobody can kill a
// carrier without a body.
void BombManager::DropWhatNobodyCarries() {
    constexpr float longestAbsence = 3;
    const Ref<RoomView> carrier = RoomClient::Current().Objects().Find(bomberId);
    const bool isCarried = carrier && PlayerProperties::IsPlaying(carrier->Owner()) &&
                           PlayerPropertiesExtensions::GetTeam(carrier->Owner()) == Team::Tr;
    if (carrierAbsence.IsDue(bomberId > 0 && !isCarried, longestAbsence)) FixInactiveBomber();
}

void BombManager::OnFrame() {
    DropWhatNobodyCarries();
    if (isDone || !IsBombPlanted()) return;
    DismissDeadSapper();
    if (doneSent) return;
    const float detonation = plantedBomb->PlantTime() + bombParameters->DetonationDuration();
    const float defusal = defuseStartTime + defuseDuration;
    if (sapperId != Nobody && Time::Now() >= defusal && IsSapperAlive()) {
        SendDone(detonation > defusal, detonation - defusal);
    } else if (Time::Now() >= detonation) {
        SendDone(false, 0);
    }
}

void BombManager::SendDone(bool defused, float timeLeft) {
    doneSent = true;
    CallAll(&BombManager::DoneViaServer, defused, defused ? ToOwnerId(sapperId) : 0, timeLeft);
}

// By the times of the calls alone, so that whoever joins later comes to the same result.
bool BombManager::IsEndPlausible(bool defused, int sapperNumber, double time) const {
    if (!IsBombPlanted()) return false;
    const double due = defused ? defuseStartServerTime + defuseDuration
                               : PlantServerTime() + bombParameters->DetonationDuration();
    if (time < due - ClockTolerance) return false;
    return !defused || (sapperId > 0 && sapperNumber == ToOwnerId(sapperId));
}

void BombManager::DoneViaServer(bool defused, int32_t sapperNumber, float timeLeft,
                                const RoomMessageInfo& info) {
    if (isDone) return;
    log.Info("DoneViaServer");
    if (!IsEndPlausible(defused, sapperNumber, info.Time())) {
        log.Info("An end of the bomb was refused");
        // The bomb's time may still come.
        if (IsLocalMessage(info)) doneSent = false;
        return;
    }
    isDone = true;
    isDefused = defused;
    if (defused) {
        plantedBomb->Defused();
        finalSapper = FindPlayer(sapperNumber);
        if (listener) listener->OnDefused(finalSapper, timeLeft);
        return;
    }
    plantedBomb->Detonate();
    if (listener) listener->OnDetonated(finalBomber);
    // There is none before the player's first life.
    if (const auto camera = MainCamera::Instance()->Find<PlayerMainCamera>()) camera->PlayExplosionShake();
    if (hitController && !PlayerProperties::IsDead(hitController->Player())) HitPlayer();
}

void BombManager::Remove() {
    if (IsBombPlanted() && !isDone) plantedBomb->OnReturnToPool();
}

// Each client tells what becomes of its own player.
void BombManager::HitPlayer() const {
    const PlayerController& player = *hitController->PlayerController();
    const Vector3 way = GetBombPosition() - player.Transform().Position();
    const float distance = way.Length();
    if (distance > bombParameters->DamageRadius()) return;
    const float part = distance / bombParameters->DamageRadius();
    const float force = bombParameters->DamageCurve()(part);
    HitsMessage message;
    message.weaponId = WeaponId::Bomb;
    // Towards the bomb.
    if (distance > 1e-5f) message.direction = way / distance;
    message.hits = {{.Impulse = force * bombParameters->Impulse(),
                     .Damage = int32_t(force * bombParameters->Damage()),
                     .ArmorPenetration = bombParameters->ArmorPenetrationCurve()(part) * 100,
                     .Bone = BoneId::Spine2}};
    hitController->Hit(message, nullptr);
}

double BombManager::DetonatedTime() const {
    if (!IsDetonated()) throw Exception("Bomb is not detonated");
    return PlantServerTime() + bombParameters->DetonationDuration();
}

double BombManager::DefuseTime() const {
    if (!isDefused) throw Exception("Bomb is not defused");
    return defuseStartServerTime + defuseDuration;
}

}  // namespace game
