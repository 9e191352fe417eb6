#include "match/seasonal/santa_claus_controller.h"

#include <algorithm>

#include "core/texts/localized_texts.h"
#include "engine/maths/random.h"
#include "engine/objects/loop.h"
#include "hud/alert_view.h"
#include "hud/boards/personal_game_stats_view.h"
#include "hud/boards/team_game_stats_view.h"
#include "hud/chat/game_chat_hud.h"
#include "hud/game_hud.h"
#include "hud/level_up_indicator.h"
#include "hud/player_controls.h"
#include "hud/santa_clause_mode_view.h"
#include "hud/who_kill_view.h"
#include "match/game_manager.h"
#include "match/seasonal/santa_clause_manager.h"
#include "match/seasonal/santa_player_controller.h"
#include "match/seasonal/santa_radar_drawers.h"
#include "match/seasonal/santa_spawn_points.h"
#include "match/seasonal/santa_states.h"
#include "matchdata/game_state_id.h"
#include "matchdata/game_template_pool.h"
#include "matchdata/player_properties_extensions.h"
#include "player/player_controller.h"
#include "player/player_manager.h"
#include "player/radar/radar_manager.h"
#include "player/weapons/weapon_asset_names.h"
#include "player/weapons/weapon_manager.h"

namespace game {

REGISTER_CLASS(SantaClausController);

// Metres above the ground from which the hat falls into the match.
static constexpr float hatHeight = 2;
// Canvas units of players on the radar.
static constexpr float ballonSize = 40;

SantaClausController::SantaClausController()
    : _hatDrawer(std::make_shared<SantaClausHatDrawer>()),
      _playerDrawer(std::make_shared<SantaClausPlayerDrawer>()) {}
SantaClausController::~SantaClausController() = default;

void SantaClausController::VisitFields(FieldVisitor& visit) {
    DeathmatchController::VisitFields(visit);
    visit(FIELD(_santaHealth));
    visit("_hatDrawer", *_hatDrawer);
    visit("_playerDrawer", *_playerDrawer);
    visit(FIELD(_arrowSprite));
    visit(FIELD(_diedSprite));
    visit(FIELD(_lastPositionSprite));
    visit(FIELD(_santaScorePerSecond));
    visit(FIELD(_santaScorePerKill));
    visit(FIELD(_penaltyForTeammateKill));
    visit(FIELD(_scorePerBuffer));
    visit(FIELD(_santaDamageBuffer));
    visit(FIELD(_alertScore));
    visit(FIELD(_kickScore));
    visit(FIELD(_kickWaitTime));
    visit(FIELD(_santaClausSoundEvents));
}

// --- what the match is made of ---

std::vector<WeaponId> SantaClausController::GetWeaponIds() const {
    std::vector<WeaponId> ids = WeaponAssetNames::GetBaseWeaponIds();
    std::erase(ids, WeaponId::M40);
    ids.insert(ids.end(), {WeaponId::GrenadeSnowball, WeaponId::CandyCane});
    return ids;
}

std::vector<WeaponId> SantaClausController::GetBuyableWeaponIds() const {
    return WeaponAssetNames::GetBaseWeaponIds();
}

std::vector<const ClassInfo*> SantaClausController::GetPlayerControllerTypes() const {
    return {&ClassInfo::Of<SantaPlayerController>()};
}

void SantaClausController::InitManagers() {
    DeathmatchController::InitManagers();
    PlayerController::Limits->MaxTrHealth = _santaHealth;
}

void SantaClausController::PostInitManagers() {
    DeathmatchController::PostInitManagers();
    LoadSound(_santaClausSoundEvents.OnSantaKillEvent());
    LoadSound(_santaClausSoundEvents.OnSantaSpawnedEvent());
}

void SantaClausController::InitSpawnZones() {
    spawnPoints = std::make_unique<SantaSpawnPoints>();
}

void SantaClausController::RegisterSceneManagers(GameTemplatePool& pool) {
    DeathmatchController::RegisterSceneManagers(pool);
    pool.RegisterTemplate<SantaClauseManager>();
}

Routine SantaClausController::InstantiateSceneManagers() {
    co_yield DeathmatchController::InstantiateSceneManagers();
    co_yield SantaClauseManager::Instantiate();
    OnSantaClauseManagerCreated();
}

void SantaClausController::OnSantaClauseManagerCreated() {
    SantaClauseManager::Instance()->OnSantaChangedToMeHandler = {this,
                                                                 &SantaClausController::OnSantaChangedToMe};
}

// --- what is on the screen ---

void SantaClausController::InitViews() {
    DeathmatchController::InitViews();
    teamGameStatsView->Hide();
    personalGameStatsView->HighlightLeaders = true;
    personalGameStatsView->Show();
    personalGameStatsView->SetTimerVisible(true);
    modeView = GameHud()->GetView<SantaClauseModeView>();
    modeView->Show();
    modeView->RadarEffect()->Hide();
    modeView->SantaDamageView()->SetProgress(0);
    modeView->SantaDamageView()->Hide();
    modeView->GameOverView()->Hide();
}

void SantaClausController::InitRadar() {
    DeathmatchController::InitRadar();
    radarView->OnFullVersionChangedHandler = [this](bool isFull) { OnRadarFullVersionChanged(isFull); };
    // The effect belongs to a map, which nobody has who isn't in the level.
    radarView->VisibleChanged.Add([this](bool isVisible) { modeView->RadarEffect()->SetVisible(isVisible); });
    radarView->SetLastPositionSprite(_lastPositionSprite);
    radarView->SetArrowSprite(_arrowSprite);
    radarView->SetDiedSprite(_diedSprite);
}

void SantaClausController::OnRadarFullVersionChanged(bool fullVersion) {
    modeView->RadarEffect()->SetVisible(!fullVersion);
}

void SantaClausController::OnRadarManagerCreated() {
    DeathmatchController::OnRadarManagerCreated();
    radarView->RadarPlayerDrawer = _playerDrawer;
    radarView->SetBallonSize(ballonSize, ballonSize);
    RadarManager::Instance()->AddDrawer(std::shared_ptr<IRadarObjectDrawer>(_hatDrawer));
}

// --- the course of the match ---

void SantaClausController::CreateStates(GameStateMachine& machine) {
    DeathmatchController::CreateStates(machine);
    machine.AddState(std::make_shared<SantaWaitingState>());
    machine.AddState(std::make_shared<SantaStartingState>(StartingDuration()));
    machine.AddState(std::make_shared<SantaWinnersState>(WinnersDuration()));
    machine.AddState(std::make_shared<SantaFinishedState>(StatisticsDuration()));
}

void SantaClausController::OnGameInit() {
    DeathmatchController::OnGameInit();
    PlayerPropertiesExtensions::SetTeam(Player(), Team::Ct);
    // Spawns them.
    OnTeamSelected();
}

void SantaClausController::OnUpdate() {
    DeathmatchController::OnUpdate();
    if (GetCurrentStateId() == GameStateId::Playing) LocalSantaUpdate();
}

void SantaClausController::OnPlayerTeamChanged(const RoomPlayer&) {
    gameChatHud->Refresh();
}

// --- hunters and Santa ---

SpawnPoint SantaClausController::GetSpawnPoint() const {
    return spawnPoints->GetRandomPoint(RankInTeam(), MaxPlayers());
}

Vector3 SantaClausController::GetHatSpawnPoint() const {
    return GetSpawnPoint().position + Vector3::Up * hatHeight;
}

void SantaClausController::SpawnPlayer() {
    if (GetTeam() == Team::Tr && CanSpawnPlayer()) {
        DestroyPlayer();
        // Only the hat makes one.
        throw InvalidOperationException("Can't spawn Santa Clause");
    }
    DeathmatchController::SpawnPlayer();
}

void SantaClausController::InstantiatePlayer(Team team, const SpawnPoint& point) {
    PlayerManager::Instance()->Instantiate(team, point.position, point.rotation,
                                           team == Team::Tr ? _santaHealth : 100, 100, true, true,
                                           untouchableDuration);
}

void SantaClausController::AfterPlayerSpawned(const Ref<game::PlayerController>& player) {
    const bool isSanta = player->GetTeam() == Team::Tr;
    if (isSanta) {
        SetPlayerWeapon(WeaponId::CandyCane);
        SetPlayerWeapon(WeaponId::GrenadeSnowball);
        PlaySantaSpawnedSound();
    } else {
        static constexpr GunType pistols[] = {GunType::Pistol};
        static constexpr GunType guns[] = {GunType::Heavy, GunType::Rifels, GunType::Smg, GunType::Shotgun};
        SetPlayerWeapon(WeaponManager::Instance()->GetRandomGunId(pistols));
        SetPlayerWeapon(WeaponManager::Instance()->GetRandomGunId(guns));
        modeView->SantaDamageView()->SetProgress(damageAccumulator);
    }
    modeView->SantaDamageView()->SetVisible(!isSanta);
    StartUntouchableTimer(untouchableDuration);
}

void SantaClausController::LocalSantaUpdate() {
    if (!PlayerController()) return;
    const Ref<SantaClauseManager>& manager = SantaClauseManager::Instance();
    if (manager->CanBeSanta(*PlayerController())) manager->TryBeSanta(*PlayerController());
    if (!manager->IsSantaClause(Player())) return;
    santaScoreAccumulator += double(_santaScorePerSecond) * Time::Delta();
    if (santaScoreAccumulator < 1) return;
    santaScoreAccumulator -= 1;
    PlayerPropertiesExtensions::AddScore(Player(), 1);
}

void SantaClausController::OnSantaChangedToMe(int) {
    const Vector3 position = PlayerController()->Transform().Position();
    const Quaternion rotation = PlayerController()->Transform().Rotation();
    DestroyPlayer();
    PlayerPropertiesExtensions::SetTeam(Player(), Team::Tr);
    SpawnSantaAt(position, rotation);
}

void SantaClausController::SpawnSantaAt(Vector3 position, const Quaternion& rotation) {
    if (PlayerController()) DestroyPlayer();
    if (CanSpawnPlayer()) InstantiatePlayer(Team::Tr, {position, rotation});
}

void SantaClausController::OnRemotePlayerSpawned(const Ref<game::PlayerController>& player) {
    DeathmatchController::OnRemotePlayerSpawned(player);
    if (player->GetTeam() == Team::Tr) PlaySantaSpawnedSound();
}

void SantaClausController::PlaySantaSpawnedSound() {
    PlaySound(_santaClausSoundEvents.OnSantaSpawnedEvent());
}

// --- the end of a Santa ---

void SantaClausController::ReportSantaDied(const Ref<game::PlayerController>& player) const {
    const Ref<SantaClauseManager>& manager = SantaClauseManager::Instance();
    const bool isHeard = player->IsMine() || RoomClient::Current().IsMaster();
    if (isHeard && manager->IsSantaClause(player->Player()))
        manager->SantaClauseDied(*player->GetController<SantaPlayerController>());
}

void SantaClausController::OnRemotePlayerDestroyed(const Ref<game::PlayerController>& player) {
    DeathmatchController::OnRemotePlayerDestroyed(player);
    // All others have told everybody by now.
    if (player->GetTeam() == Team::Tr && player->Player().IsInactive()) ReportSantaDied(player);
}

void SantaClausController::OnPlayerDestroyed(const Ref<game::PlayerController>& player) {
    DeathmatchController::OnPlayerDestroyed(player);
    if (GetTeam() == Team::Tr) ReportSantaDied(player);
    modeView->SantaDamageView()->Hide();
}

void SantaClausController::OnPlayerWasKilled(const HitEventArgs& kill, int takenDamage, int givenDamage) {
    // Santa comes back as a hunter.
    if (GetTeam() == Team::Tr) PlayerPropertiesExtensions::SetTeam(Player(), Team::Ct);
    DeathmatchController::OnPlayerWasKilled(kill, takenDamage, givenDamage);
}

void SantaClausController::OnOtherPlayerWasKilled(const HitEventArgs& kill, int takenDamage,
                                                  int givenDamage) {
    DeathmatchController::OnOtherPlayerWasKilled(kill, takenDamage, givenDamage);
    const Ref<game::PlayerController> victim = PlayerManager::Instance()->GetController(kill.Victim.Number());
    if (victim && victim->GetTeam() == Team::Tr) ReportSantaDied(victim);
}

Routine SantaClausController::PlayerWasKilledRoutine(HitEventArgs kill, int takenDamage, int givenDamage) {
    const Ref<game::PlayerController> killer =
        PlayerManager::Instance()->GetController(kill.Shooter.Number());
    const bool wasSanta = killer && killer->GetTeam() == Team::Tr;
    co_yield ShowKillerRoutine(kill.Shooter);
    if (wasSanta) PlaySound(_santaClausSoundEvents.OnSantaKillEvent());
    whoKillView->Show(kill, takenDamage, givenDamage);
    co_yield RespawnRoutine();
}

Routine SantaClausController::PlayerSuicideRoutine() {
    PlayerPropertiesExtensions::SetTeam(Player(), Team::Ct);
    return DeathmatchController::PlayerSuicideRoutine();
}

void SantaClausController::OnReconnected() {
    // Whoever was Santa has lost the hat: the manager hears their old call for it again, and finds nobody.
    PlayerPropertiesExtensions::SetTeam(Player(), Team::Ct);
    DeathmatchController::OnReconnected();
}

// --- scores ---

void SantaClausController::AwardScore(int points) {
    PlayerPropertiesExtensions::AddScore(Player(), points);
    levelUpIndicator->Show(points);
}

void SantaClausController::OnLocalPlayerHit(const HitEventArgs& hit) {
    DeathmatchController::OnLocalPlayerHit(hit);
    if (PlayerPropertiesExtensions::GetTeam(hit.Shooter) != Team::Ct ||
        PlayerPropertiesExtensions::GetTeam(hit.Victim) != Team::Tr)
        return;
    damageAccumulator += double(hit.Damage) / _santaDamageBuffer;
    if (damageAccumulator >= 1) {
        // One reward for a hit; the rest counts for the next one.
        damageAccumulator -= 1;
        AwardScore(_scorePerBuffer);
    }
    modeView->SantaDamageView()->SetProgress(damageAccumulator);
}

void SantaClausController::OnPlayerKilled(const HitEventArgs& kill) {
    if (kill.Victim.IsLocal()) return;
    PlayerPropertiesExtensions::AddKill(Player());
    if (GetTeam() == Team::Tr) {
        AwardScore(_santaScorePerKill);
        if (Random::Value() < _santaClausSoundEvents.SantaKillEventProbability())
            PlaySound(_santaClausSoundEvents.OnSantaKillEvent());
    } else if (SantaClauseManager::Instance()->IsSantaClausExists() && IsTeammatePlayer(kill.Victim)) {
        PunishTeammateKill();
    }
}

void SantaClausController::PunishTeammateKill() {
    AwardScore(-_penaltyForTeammateKill);
    const int score = PlayerPropertiesExtensions::GetScore(Player());
    if (score <= _kickScore) {
        KickLocalPlayer();
    } else if (score <= _alertScore) {
        alertView->ShowAttention(LocalizedTexts::SantaClaus::TeammateKillWarningTitle(),
                                 LocalizedTexts::SantaClausMode::TeammateKillWarning());
    }
}

void SantaClausController::KickLocalPlayer() {
    modeView->GameOverView()->Show();
    PlayerControls()->RequestDisable(this);
    StartRoutine(KickRoutine(_kickWaitTime));
}

Routine SantaClausController::KickRoutine(float seconds) {
    co_yield Wait::Seconds(seconds);
    GameManager::Instance()->ExitGame(LocalizedTexts::SantaClausMode::YouLostMessage());
}

}  // namespace game
