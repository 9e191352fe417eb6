#include "player/grenades/grenade_manager.h"

#include <algorithm>
#include <cmath>

#include "engine/objects/loop.h"
#include "matchdata/player_properties.h"
#include "modes/level_definition.h"
#include "player/biped_map.h"
#include "player/grenades/dropped_grenade_controller.h"
#include "player/grenades/grenade_ear_ringing_emitter.h"
#include "player/grenades/grenade_effect_emitter.h"
#include "player/grenades/grenade_manager_settings.h"
#include "player/grenades/grenade_messages.h"
#include "player/grenades/grenade_particles_emitter.h"
#include "player/grenades/grenade_pool.h"
#include "player/hits/damage_calculator.h"
#include "player/hits/hit_caster.h"
#include "player/hits/hits_message.h"
#include "player/hits/player_hit_controller.h"
#include "player/occlusion/player_occlusion_controller.h"
#include "player/player_controller.h"
#include "player/player_manager.h"
#include "player/weapons/weapon_asset_names.h"

namespace game {

// From a player's feet to where a blast is measured.
static constexpr float BodyHeight = 0.9f;
// By how much a client's clock may be ahead.
static constexpr double ClockTolerance = 0.5;

GrenadeManager::GrenadeManager() = default;
GrenadeManager::~GrenadeManager() = default;

Routine GrenadeManager::Instantiate(const std::vector<Ref<WeaponParameters>>& weapons) {
    RoomList ids;
    for (const Ref<WeaponParameters>& weapon : weapons) {
        if (dynamic_cast<const GrenadeParameters*>(weapon.Get())) ids.push_back(uint8_t(weapon->Id()));
    }
    return ScenePhotonBehavior::Instantiate(std::move(ids));
}

void GrenadeManager::OnInstantiate(const RoomList& data) {
    // All that follows stays from round to round.
    if (pool) return;
    std::vector<Ref<GrenadeParameters>> grenades;
    for (const RoomValue& id : data) {
        const Ref<WeaponParameters> weapon =
            WeaponAssetNames::LoadWeaponParameters(WeaponId(id.As<uint8_t>()));
        grenades.push_back(Ref<GrenadeParameters>(&dynamic_cast<GrenadeParameters&>(*weapon)));
    }
    const auto settings = LoadSettings<GrenadeManagerSettings>();
    auto made = std::make_unique<GrenadePool>();
    made->Init(settings, grenades, Ref<Object>(&GetObject()));
    GrenadeEarRingingEmitter::Init(settings->EarRingingEvent(), settings->DurableEarRingingEvent());
    GrenadeParticlesEmitter::Instance()->Init(grenades, *settings);
    GrenadeEffectEmitter::Instance()->Init(grenades);
    pool = std::move(made);
    localPlayer = PlayerManager::Instance()->Controller();
    PlayerManager::Instance()->PlayerInstantiatedEvent.Add(this, &GrenadeManager::BindPlayer);
    PlayerManager::Instance()->PlayerDestroyedEvent.Add(this, &GrenadeManager::UnbindPlayer);
}

void GrenadeManager::BindPlayer(const Ref<PlayerController>& player) {
    log.Debug("BindPlayer");
    localPlayer = player;
}

void GrenadeManager::UnbindPlayer(const Ref<PlayerController>& player) {
    log.Debug("UnbindPlayer");
    if (localPlayer == player) localPlayer = nullptr;
}

void GrenadeManager::OnReturnToPool() {
    ScenePhotonBehavior::OnReturnToPool();
    nextGrenadeId = 0;
    throws.Clear();
    if (!pool) return;
    for (const auto& [id, flight] : std::exchange(activeGrenades, {})) pool->Return(flight.grenade);
    for (const Spent& spent : std::exchange(spentGrenades, {})) pool->Return(spent.grenade);
    GrenadeEarRingingEmitter::Instance().StopAll();
    GrenadeParticlesEmitter::Instance()->ReturnToPoolAll();
    GrenadeEffectEmitter::Instance()->ReturnToPoolAll();
}

void GrenadeManager::OnRemoved() {
    ScenePhotonBehavior::OnRemoved();
    // The match is over; nobody's ears go on ringing.
    if (pool) GrenadeEarRingingEmitter::Instance().StopAll();
}

void GrenadeManager::OnFrame() {
    if (!pool) return;
    GrenadeEarRingingEmitter::Instance().UpdateRinging();
    ReturnSpent();
    ReportDetonations();
}

void GrenadeManager::ReturnSpent() {
    std::erase_if(spentGrenades, [this](const Spent& spent) {
        if (Time::Now() < spent.until) return false;
        pool->Return(spent.grenade);
        return true;
    });
}

const RoomCalls& GrenadeManager::Calls() const {
    static const RoomCalls calls{
        {"ThrowGrenadeViaServer", &GrenadeManager::ThrowGrenadeViaServer, RoomSender::Anybody,
         RoomCalls::Buffered},
        {"DetonateViaServer", &GrenadeManager::DetonateViaServer, RoomSender::Anybody, RoomCalls::Buffered}};
    return calls;
}

// --- throws ---

void GrenadeManager::ThrowGrenade(WeaponId weaponId, Vector3 position, Vector3 direction, float throwerSpeed,
                                  ThrowType throwType, InventoryItemId skinId) {
    const GrenadeThrowMessage record{weaponId, position, direction, throwType, throwerSpeed, int32_t(skinId)};
    CallAll(&GrenadeManager::ThrowGrenadeViaServer, WriteRecord(record));
}

// Another client can send anything.
static bool MakesSense(const GrenadeThrowMessage& record) {
    return (record.throwType == ThrowType::Near || record.throwType == ThrowType::Far) &&
           LevelDefinition::Reaches(record.position) && record.direction.IsFinite() &&
           record.throwerSpeed >= 0;
}

// The dead throw nothing but what was on its way when they died. Old throws can't be judged, and hurt nobody.
static bool CanThrow(const RoomMessageInfo& info) {
    constexpr double longestWay = 2;
    return info.isReplay || PlayerProperties::IsPlaying(info.sender) ||
           (info.sender && info.Time() - PlayerProperties::GetDeathTime(info.sender) < longestWay);
}

void GrenadeManager::ThrowGrenadeViaServer(const RoomBytes& data, const RoomMessageInfo& info) {
    // Used up even when the throw fails: every client must give the next one the same number.
    const int id = nextGrenadeId++;
    const auto record = ReadRecord<GrenadeThrowMessage>(data);
    if (!pool || !MakesSense(record) || !CanThrow(info) || !throws.Count(info))
        return log.Info(FormatText("Throw {0} refused", id));
    const Ref<DroppedGrenadeController> grenade = pool->Get(record.weaponId);
    activeGrenades[id] = {grenade, info.Time()};
    grenade->GetObject().SetActive(true);
    grenade->OnInitialize(info.sender, InventoryItemId(record.skinId));
    grenade->Throw(record.position, record.direction, record.throwType, record.throwerSpeed, info.Time());
}

// --- detonations ---

void GrenadeManager::ReportDetonations() {
    GrenadeDetonationMessage batch;
    for (auto& [id, flight] : activeGrenades) {
        if (flight.isReported || !flight.grenade->IsTimeToDetonate()) continue;
        flight.isReported = true;
        batch.grenadeIds.push_back(id);
        batch.positions.push_back(flight.grenade->GetObject().Position());
    }
    if (!batch.grenadeIds.empty()) CallAll(&GrenadeManager::DetonateViaServer, WriteRecord(batch));
}

void GrenadeManager::DetonateViaServer(const RoomBytes& data, const RoomMessageInfo& info) {
    const auto batch = ReadRecord<GrenadeDetonationMessage>(data);
    const size_t count = std::min(batch.grenadeIds.size(), batch.positions.size());
    for (size_t i = 0; i < count; ++i) {
        const auto found = activeGrenades.find(batch.grenadeIds[i]);
        // Mostly somebody else was faster.
        if (found == activeGrenades.end() || !LevelDefinition::Reaches(batch.positions[i])) continue;
        const Ref<DroppedGrenadeController> grenade = found->second.grenade;
        const double due = found->second.thrownAt + grenade->Parameters()->DetonationDuration();
        const bool isTimed = grenade->Parameters()->DetonationType() == DetonationType::ByTimer;
        if (isTimed && info.Time() < due - ClockTolerance) continue;
        activeGrenades.erase(found);
        // Whatever fails here, the others of the batch have gone off as well.
        try {
            DetonateGrenade(*grenade, batch.positions[i], info.Time());
        } catch (const std::exception& failure) {
            log.Error(FormatText("Detonation {0}: {1}", batch.grenadeIds[i], failure.what()));
        }
        const float delay = grenade->Parameters()->BackToPoolDelay();
        spentGrenades.push_back({grenade, Time::Now() + (delay > 0.01f ? delay : 0)});
    }
    ReturnSpent();
}

void GrenadeManager::DetonateGrenade(DroppedGrenadeController& grenade, Vector3 position,
                                     double detonationTime) {
    const GrenadeParameters& parameters = *grenade.Parameters();
    const auto age = float(RoomClient::Current().Time() - detonationTime);
    const bool isFelt = age < GrenadeEffectEmitter::LongAgo;
    if (isFelt) grenade.Detonated(position);
    if (parameters.Damage() < 1 || (isFelt && ApplyGrenadeDamage(grenade, position))) {
        GrenadeEffectEmitter::Instance()->Emit(parameters.Id(), position, localPlayer, age);
    }
    GrenadeParticlesEmitter::Instance()->Emit(parameters.Id(), position, grenade.LastContact(),
                                              detonationTime);
}

// The share of the blast that reaches the player past walls and other obstacles.
static float GetExposure(const GrenadeParameters& grenade, Vector3 position, const PlayerController& player) {
    const DamageCalculator blast(float(grenade.PenetrationPower()), grenade.ArmorPenetration(),
                                 grenade.Impulse(), DamageValues());
    const std::vector<Vector3> points = player.PlayerOcclusionController()->GetRaycastHitPoints(position);
    float exposure = 0;
    for (const Vector3 point : points) {
        const Vector3 way = point - position;
        const float power = HitCaster::CastHits(position, way, way.Length(), blast).Power;
        if (power > 0.0001f) exposure += power / blast.PenetrationPower() / float(points.size());
    }
    return exposure;
}

bool GrenadeManager::ApplyGrenadeDamage(const DroppedGrenadeController& grenade, Vector3 position) {
    const Ref<PlayerController>& player = localPlayer;
    if (!player || player->IsDeath()) return false;
    const GrenadeParameters& parameters = *grenade.Parameters();
    const Vector3 way = player->Transform().Position() + Vector3::Up * BodyHeight - position;
    const float distance = way.Length();
    if (distance > parameters.DamageRadius()) return false;
    const float exposure = GetExposure(parameters, position, *player);
    if (exposure <= 0.01f) return false;

    const float damage = exposure * parameters.DamageCurve()(distance / parameters.DamageRadius()) *
                         float(parameters.Damage());
    HitsMessage hits;
    hits.direction = way;
    hits.weaponId = parameters.Id();
    hits.hits = {{.Point = player->CharacterBiped()->Spine1->Position(),
                  .Impulse = float(parameters.Impulse()),
                  .Damage = int32_t(std::nearbyint(damage)),
                  .ArmorPenetration = parameters.ArmorPenetration(),
                  .Bone = BoneId::Spine1}};
    const RoomPlayer& thrower = grenade.Player();
    const Ref<PlayerController> shooter =
        thrower ? PlayerManager::Instance()->GetController(thrower.Number()) : nullptr;
    if (shooter) {
        player->HitController()->Hit(hits, shooter->HitController());
    } else {
        player->HitController()->Hit(hits, thrower, 0, 0);
    }
    return true;
}

}  // namespace game
