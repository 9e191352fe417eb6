#include "player/hits/player_hit_controller.h"

#include <algorithm>
#include <cmath>

#include "core/log/tags.h"
#include "core/world/component_extensions.h"
#include "engine/physics/capsule_collider.h"
#include "engine/widgets/input.h"
#include "matchdata/player_properties.h"
#include "player/effects/character_impacts_emitter.h"
#include "player/effects/surface_impacts_emitter.h"
#include "player/hits/hit_manager.h"
#include "player/hits/player_hitbox.h"
#include "player/movement/movement_controller.h"
#include "player/occlusion/occlusion_control.h"
#include "player/occlusion/player_occlusion_controller.h"
#include "player/player_controller.h"
#include "player/weapons/weapon_manager.h"
#include "room/room_client.h"
#include "weapons/gun_parameters.h"

namespace game {

REGISTER_CLASS(PlayerHitController);

namespace {

constexpr int MaxHitCount = 3;
// Records of one message: more than a shell has pellets.
constexpr size_t MostRecords = 40;

// A message that makes sense; none for anything else that another client may have sent.
std::optional<HitsMessage> ReadHits(const RoomBytes& data) {
    HitsMessage message;
    try {
        message = ReadRecord<HitsMessage>(data);
    } catch (const ArgumentOutOfRangeException&) {
        return std::nullopt;
    }
    const bool isFinite =
        message.direction.IsFinite() && std::ranges::all_of(message.hits, [](const HitInfoMessage& hit) {
            return hit.Point.IsFinite() && std::isfinite(hit.Impulse);
        });
    if (message.hits.empty() || message.hits.size() > MostRecords || !isFinite) return std::nullopt;
    return message;
}

}  // namespace

PlayerHitController::PlayerHitController() = default;
PlayerHitController::~PlayerHitController() = default;

// --- sending ---

void PlayerHitController::StrictHit(const HitsMessage& message, const Ref<PlayerHitController>& shooter) {
    if (!shooter) throw ArgumentNullException("shooter");
    const RoomPlayer& player = shooter->Player();
    NotifyShooter(*shooter);
    Hit(message, player, shooter->PhotonViewId(), shooter->playerController->PacketId());
}

void PlayerHitController::Hit(const HitsMessage& message, const Ref<PlayerHitController>& shooter) {
    const RoomPlayer player = shooter ? shooter->Player() : RoomClient::Current().LocalPlayer();
    if (shooter) NotifyShooter(*shooter);
    Hit(message, player, 0, 0);
}

void PlayerHitController::Hit(const HitsMessage& message, const RoomPlayer& shooter, int32_t shooterViewId,
                              int32_t shooterPacketId) {
    RecordStream stream;
    HitsMessage(message).Serialize(stream);
    CallAll(&PlayerHitController::HitViaServer, stream.PaddedBytes(), shooter, shooterViewId,
            shooterPacketId);
    // Whoever is hit shall know it before they are round the corner.
    RoomClient::Current().Hurry();
}

void PlayerHitController::NotifyShooter(PlayerHitController& shooter) {
    shooter.OnHitCharacter(playerController);
    if (!HitManager::Instance()->CanGiveDamage(shooter.Player(), Player())) return;
    for (const Ref<IPlayerHitListener>& listener : shooter.hitListeners) listener->OnGivePlayerHit();
}

// --- receiving ---

const RoomCalls& PlayerHitController::Calls() const {
    static const RoomCalls calls{
        {"HitViaServer", &PlayerHitController::HitViaServer, RoomSender::Anybody, RoomCalls::Buffered},
        {"HealthViaServer", &PlayerHitController::HealthViaServer, RoomSender::Owner}};
    return calls;
}

void PlayerHitController::TellHealth() {
    CallAll(&PlayerHitController::HealthViaServer, int32_t(PlayerProperties::GetHealth(Player())),
            int32_t(PlayerProperties::GetArmor(Player())), hitsHeard);
}

void PlayerHitController::SetKnownByReplay() {
    constexpr double longestDoubt = 5;
    doubtEnd = RoomClient::Current().Time() + longestDoubt;
}

void PlayerHitController::HealthViaServer(int32_t health, int32_t armor, int32_t hits,
                                          const RoomMessageInfo& info) {
    const int knownHealth = PlayerProperties::GetHealth(Player());
    const int knownArmor = PlayerProperties::GetArmor(Player());
    // Nobody heals: whoever knows of a hit that its sender hadn't heard of keeps the lower value. Only who
    // came later may have counted too much, such as the last shot of somebody whose death they haven't seen.
    const bool isCorrection =
        IsInDoubt(info) && hits == hitsHeard && health > 0 && playerController->IsPresent();
    const int mostHealth = isCorrection ? playerController->GetMaxHealth() : knownHealth;
    const int mostArmor = isCorrection ? 100 : knownArmor;
    PlayerProperties::SetHealth(Player(), std::clamp(health, std::min(1, mostHealth), mostHealth));
    PlayerProperties::SetArmor(Player(), std::clamp(armor, 0, mostArmor));
    if (knownHealth < 1 && !PlayerProperties::IsDead(Player())) playerController->ComeBack();
    // Newcomers shall know of it as well.
    if (IsMine() && knownHealth > 0 && (hits != hitsHeard || health != knownHealth || armor != knownArmor))
        TellHealth();
}

void PlayerHitController::HitViaServer(const RoomBytes& data, const RoomPlayer& shooter, int32_t, int32_t,
                                       const RoomMessageInfo& info) {
    ++hitsHeard;
    // Whether an old one counted can't be seen any more. The player tells what it has left of them.
    if (info.isReplay || !shooter || !HitManager::Instance()->CountReport(info)) return;
    std::optional<HitsMessage> message = ReadHits(data);
    if (!message || !MayReport(*message, shooter, info))
        return Refuse(info, "told of a hit that nobody can have made");
    lastShooter = shooter;
    const bool isLate = PlayerProperties::IsDead(shooter);
    HitManager::Instance()->Hit(shooter, Player(), info.Time(), std::move(*message),
                                [this](const HitEventArgs& hit) { OnHitApplied(hit); });
    // Newcomers may have taken it for the shot of somebody alive.
    if (IsMine() && isLate && !PlayerProperties::IsDead(Player())) TellHealth();
}

bool PlayerHitController::MayReport(const HitsMessage& message, const RoomPlayer& shooter,
                                    const RoomMessageInfo& info) const {
    const bool isExplosion =
        WeaponIdExtensions::IsGrenade(message.weaponId) || message.weaponId == WeaponId::Bomb;
    return info.senderNumber == (isExplosion ? Player() : shooter).Number();
}

void PlayerHitController::OnHitApplied(const HitEventArgs& hit) {
    ShowImpacts(hit);
    for (const Ref<IPlayerHitListener>& listener : hitListeners) listener->OnPlayerHit(hit);
    ApplyHitSlowdown(hit);
    OnHit(hit.HitsMessage);
    if (PlayerProperties::IsDead(hit.Victim)) playerController->OnWasKilled(hit);
}

void PlayerHitController::ShowImpacts(const HitEventArgs& hit) {
    const Vector3 point = hit.HitsMessage.FirstHit().Point;
    const Vector3 direction = hit.HitsMessage.direction;
    if (point.Length() < 1e-5f) return;
    // Who looks through the player's own eyes sees blood only when it is over.
    const bool isSeen = IsFpsViewMode() ? PlayerProperties::IsDead(hit.Victim)
                                        : OcclusionControl::Instance()->IsVisible(point);
    if (!isSeen) return;
    CharacterImpactsEmitter::Instance()->Emit(point, direction, hit.Shooter.IsLocal());
    if (hit.IsHeadshot) {
        SurfaceImpactsEmitter::Instance()->EmitParticles({point, -direction, SurfaceType::Metal},
                                                         GetViewMode());
    }
}

void PlayerHitController::ApplyHitSlowdown(const HitEventArgs& hit) {
    hitCount = hitAffectWindow > localTime - lastHitTime ? std::min(hitCount + 1, MaxHitCount) : 0;
    float share = float(hitCount) / MaxHitCount;
    const auto* gun = dynamic_cast<const GunParameters*>(hit.WeaponParameters.Get());
    if (gun && gun->AmmunitionType() == AmmunitionType::ShotgunShell && !hit.HitsMessage.hits.empty()) {
        const int pellets = std::max(gun->ShotgunShellParameters().BulletCount(), 1);
        share = float(hit.HitsMessage.hits.size()) / float(pellets);
    }
    const WeaponHitDelayParameters& delay = hit.WeaponParameters->HitDelayParameters();
    const float amount =
        delay.MinHitAffect() + Clamp01(share) * (delay.MaxHitAffect() - delay.MinHitAffect());
    playerController->MovementController()->SetDelay(HitAffectCurve, amount, delay.HitDuration());
    lastHitTime = localTime;
    hitAffectWindow = delay.HitAffectDuration();
}

// --- what can be hit ---

void PlayerHitController::EnableBoneHit() {
    forcedVisible = !occlusionController->IsVisible();
    if (forcedVisible) occlusionController->SetVisible(true);
    trigger->SetEnabled(false);
    for (const auto& [bone, hitbox] : hitboxes) hitbox->Enable();
}

void PlayerHitController::DisableBoneHit() {
    if (forcedVisible && occlusionController->IsVisible()) {
        occlusionController->SetVisible(false);
        forcedVisible = false;
    }
    trigger->SetEnabled(true);
    for (const auto& [bone, hitbox] : hitboxes) hitbox->Disable();
}

void PlayerHitController::CreateTrigger() {
    const Ref<Object> object = Object::Make(Tags::PlayerHitTriggerTag, &GetObject());
    object->SetTag(Tags::PlayerHitTriggerTag);
    object->SetLayer(Layers::PlayerHitbox);
    trigger = object->Add<CapsuleCollider>();
    trigger->SetTrigger(true);
    trigger->SetCentre(_config->trigger.center);
    trigger->SetDirection(_config->trigger.direction);
    trigger->SetHeight(_config->trigger.height);
    trigger->SetRadius(_config->trigger.radius);
}

// --- hooks ---

void PlayerHitController::OnPreInitialize() {
    Controller::OnPreInitialize();
    playerController = Find<game::PlayerController>();
    occlusionController = GetRequiredComponent<PlayerOcclusionController>(*this);
    hitListeners = GetObject().FindAll<IPlayerHitListener>();
    CreateTrigger();
    lastShooter = nullptr;
}

void PlayerHitController::OnInitialize(game::Team team) {
    Controller::OnInitialize(team);
    localTime = 0;
    lastShooter = nullptr;
    hitsHeard = 0;
    doubtEnd = 0;
}

void PlayerHitController::PrepareCharacterBipedMap(const Ref<game::BipedMap>& character) {
    Controller::PrepareCharacterBipedMap(character);
    hitboxes.clear();
    for (const HitboxConfig& config : _config->hitboxes) {
        const Ref<PlayerHitbox> hitbox = character->GetBone(config.bone)->Add<PlayerHitbox>();
        hitbox->SetPlayerHitController(this);
        hitbox->Initialize(config, _config->layer);
        hitboxes[config.bone] = hitbox;
    }
}

void PlayerHitController::OnFrame() {
    if (!*IsTestKeyOn || !Input::WentDown(Key::O) || Input::WantsText()) return;
    HitEventArgs hit;
    hit.WeaponParameters = WeaponManager::Instance()->GetParameters(_testWeapon);
    ApplyHitSlowdown(hit);
}

void PlayerHitController::VisitFields(FieldVisitor& visit) {
    Controller::VisitFields(visit);
    visit(FIELD(_config));
    visit(FIELD(HitAffectCurve));
    visit(FIELD(_testWeapon));
}

}  // namespace game
