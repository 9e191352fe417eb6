#include "match/armsrace/arms_race_controller.h"

#include "core/texts/localized_texts.h"
#include "engine/render/camera.h"
#include "hud/alert_view.h"
#include "hud/boards/personal_game_stats_view.h"
#include "hud/boards/statistics_view.h"
#include "hud/game_hud.h"
#include "hud/level_up_indicator.h"
#include "hud/who_kill_view.h"
#include "match/armsrace/arms_race_levels.h"
#include "match/armsrace/arms_race_next_weapon_indicator.h"
#include "match/armsrace/arms_race_rpc_helper.h"
#include "match/armsrace/arms_race_running_state.h"
#include "match/game_finished_state.h"
#include "match/game_starting_state.h"
#include "match/player_winners_state.h"
#include "match/waiting_for_players_state.h"
#include "match/warmup_state.h"
#include "matchdata/game_state_id.h"
#include "matchdata/game_template_pool.h"
#include "matchdata/player_properties_extensions.h"
#include "player/camera/highlight_effect.h"
#include "player/player_controller.h"
#include "player/player_manager.h"
#include "player/weaponry_controller.h"
#include "player/weapons/weapon_manager.h"
#include "weapons/weapon_parameters.h"

namespace game {

REGISTER_CLASS(ArmsRaceController);

void ArmsRaceController::VisitFields(FieldVisitor& visit) {
    GameController::VisitFields(visit);
    visit(FIELD(_warmupDuration));
    visit(FIELD(_startingDuration));
    visit(FIELD(_winnersDuration));
    visit(FIELD(_statisticsDuration));
    visit("_levelUpTime", finalPhase.levelUpDuration);
    visit(FIELD(_weapons));
    visit("_untouchableTime", untouchableDuration);
    visit(FIELD(_armsRaceSoundEvents));
}

std::shared_ptr<PlayerScoreComparer> ArmsRaceController::GetPlayerComparer() const {
    return std::make_shared<ArmsRacePlayerComparer>();
}

// --- the course of the match ---

GameStateRouter ArmsRaceController::CreateStateRouter() {
    return FinalPhase::RouteOfOneFight();
}

void ArmsRaceController::CreateStates(GameStateMachine& machine) {
    machine.AddState(std::make_shared<WaitingForPlayersState>());
    machine.AddState(std::make_shared<WarmupState>(_warmupDuration));
    machine.AddState(std::make_shared<GameStartingState>(_startingDuration));
    machine.AddState(std::make_shared<ArmsRaceRunningState>());
    machine.AddState(std::make_shared<PlayerWinnersState>(_winnersDuration));
    machine.AddState(std::make_shared<GameFinishedState>(_statisticsDuration));
    finalPhase.AddStates(machine);
}

void ArmsRaceController::InitCameras() {
    GameController::InitCameras();
    highlightEffect = mainCamera->GetObject().Add<HighlightEffect>();
}

void ArmsRaceController::InitViews() {
    GameController::InitViews();
    personalGameStatsView->Show();
    personalGameStatsView->ScoreVisible = true;
    personalGameStatsView->SetTimerVisible(false);
    personalGameStatsView->HighlightLeaders = true;
    statisticsView->SetCtScore(0);
    statisticsView->SetTrScore(0);
}

std::vector<Ref<HudComponentView>> ArmsRaceController::GetHudComponents() const {
    std::vector<Ref<HudComponentView>> components = GameController::GetHudComponents();
    const Ref<ArmsRaceNextWeaponIndicator> indicator = GameHud()->GetView<ArmsRaceNextWeaponIndicator>();
    indicator->Init(this);
    components.push_back(indicator);
    return components;
}

void ArmsRaceController::InitManagers() {
    GameController::InitManagers();
    WeaponManager::Instance()->SetInfinityAmmo(true);
}

void ArmsRaceController::PostInitManagers() {
    GameController::PostInitManagers();
    LoadSound(_armsRaceSoundEvents.KillSound());
    LoadSound(_armsRaceSoundEvents.LevelUpSound());
}

void ArmsRaceController::RegisterSceneManagers(GameTemplatePool& pool) {
    GameController::RegisterSceneManagers(pool);
    pool.RegisterTemplate<ArmsRaceRpcHelper>();
}

Routine ArmsRaceController::InstantiateSceneManagers() {
    co_yield GameController::InstantiateSceneManagers();
    co_yield ArmsRaceRpcHelper::Instantiate();
    ArmsRaceRpcHelper::Instance()->OnLevelUp = {this, &ArmsRaceController::OnPlayerLevelUp};
    ArmsRaceRpcHelper::Instance()->OnLevelDown = {this, &ArmsRaceController::OnPlayerLevelDown};
}

// --- the best of each team ---

RoomPlayer ArmsRaceController::FindLeader(Team team) {
    using Properties = PlayerPropertiesExtensions;
    const std::vector<RoomPlayer> players =
        ArmsRaceLevels::OrderByLevel(Properties::GetByTeam(RoomClient::Current().Players(), team, false));
    return !players.empty() && ArmsRaceLevels::GetLevel(players.front()) > 0 ? players.front() : nullptr;
}

RoomPlayer ArmsRaceController::FindEnemyTeamLeader() const {
    return FindLeader(GetTeam() == Team::Ct ? Team::Tr : Team::Ct);
}

RoomPlayer ArmsRaceController::FindOwnTeamLeader() const {
    return FindLeader(GetTeam());
}

void ArmsRaceController::ReplaceLeader(const RoomPlayer& player) {
    if (player == enemyTeamLeader) enemyTeamLeader = FindEnemyTeamLeader();
    if (player == ownTeamLeader) ownTeamLeader = FindOwnTeamLeader();
}

void ArmsRaceController::HighlightEnemyLeader() {
    highlightEffect->SetPlayerController(
        enemyTeamLeader && !IsOwnTeamLeader()
            ? PlayerManager::Instance()->GetController(enemyTeamLeader.Number())
            : nullptr);
}

void ArmsRaceController::OnPlayerTeamChanged(const RoomPlayer& player) {
    GameController::OnPlayerTeamChanged(player);
    ReplaceLeader(player);
}

void ArmsRaceController::OnPlayerLeft(const RoomPlayer& player) {
    GameController::OnPlayerLeft(player);
    ReplaceLeader(player);
}

void ArmsRaceController::OnRemotePlayerSpawned(const Ref<game::PlayerController>& player) {
    GameController::OnRemotePlayerSpawned(player);
    if (player->Player() == enemyTeamLeader && !IsOwnTeamLeader())
        highlightEffect->SetPlayerController(player);
}

void ArmsRaceController::OnRemotePlayerDestroyed(const Ref<game::PlayerController>& player) {
    GameController::OnRemotePlayerDestroyed(player);
    if (player->Player() == enemyTeamLeader) highlightEffect->SetPlayerController(nullptr);
}

// --- lives ---

void ArmsRaceController::OnTeamSelected() {
    GameController::OnTeamSelected();
    enemyTeamLeader = FindEnemyTeamLeader();
    SpawnPlayer();
}

void ArmsRaceController::OnTeamChanged() {
    GameController::OnTeamChanged();
    enemyTeamLeader = FindEnemyTeamLeader();
    if (IsPlayerAlive()) {
        KillPlayer();
    } else {
        SpawnPlayer();
    }
}

bool ArmsRaceController::CanSpawnPlayer() const {
    return GetCurrentStateId() < GameStateId::Winners;
}

void ArmsRaceController::InstantiatePlayer(Team team, const SpawnPoint& point) {
    PlayerManager::Instance()->Instantiate(team, point.position, point.rotation, 100, 100, true, true,
                                           untouchableDuration);
}

void ArmsRaceController::AfterPlayerSpawned(const Ref<game::PlayerController>& player) {
    GameController::AfterPlayerSpawned(player);
    GiveLevelWeapon();
    HighlightEnemyLeader();
    StartUntouchableTimer(untouchableDuration);
}

Routine ArmsRaceController::PlayerWasKilledRoutine(HitEventArgs kill, int takenDamage, int givenDamage) {
    if (WeaponIdExtensions::IsKnife(kill.WeaponParameters->Id())) ArmsRaceRpcHelper::Instance()->LevelDown();
    co_yield ShowKillerRoutine(kill.Shooter);
    whoKillView->Show(kill, takenDamage, givenDamage);
    co_yield RespawnRoutine();
}

Routine ArmsRaceController::PlayerSuicideRoutine() {
    ArmsRaceRpcHelper::Instance()->LevelDown();
    co_yield RespawnRoutine();
}

// --- the ladder ---

int ArmsRaceController::GetLevel() const {
    return ArmsRaceLevels::GetLevel(Player());
}

void ArmsRaceController::GiveLevelWeapon() {
    const int level = GetLevel();
    if (!IsPlayerAlive() || level >= int(_weapons.size())) return;
    const WeaponId id = _weapons[level].Id();
    SetPlayerWeapon(id);
    const Ref<WeaponryController>& weaponry = PlayerController()->WeaponryController();
    for (const uint8_t gunSlot : {1, 2}) {
        if (WeaponIdExtensions::GetSlot(id) != gunSlot) weaponry->ClearBySlotIndex(gunSlot);
    }
}

void ArmsRaceController::OnPlayerKilled(const HitEventArgs& kill) {
    GameController::OnPlayerKilled(kill);
    if (dynamic_cast<ArmsRaceRunningState*>(GetCurrentState()))
        CountKill(kill.WeaponParameters->Id(), kill.Victim);
}

void ArmsRaceController::CountKill(WeaponId weapon, const RoomPlayer& victim) {
    const int level = GetLevel();
    if (level >= int(_weapons.size())) return;
    const bool isKnife = WeaponIdExtensions::IsKnife(weapon);
    if (weapon != _weapons[level].Id() && !isKnife) return;
    const int kills = ArmsRaceLevels::AddWeaponKill(Player());
    const bool isLeaderKill = victim == enemyTeamLeader && !IsOwnTeamLeader();
    if (kills == _weapons[level].Score() || isKnife || isLeaderKill) ArmsRaceRpcHelper::Instance()->LevelUp();
    if (isLeaderKill) alertView->ShowAttention(LocalizedTexts::ArmsRace::YouKilledLeader());
    PlaySound(_armsRaceSoundEvents.KillSound());
}

void ArmsRaceController::OnPlayerLevelUp(const RoomPlayer& player, bool isNew) {
    if (player.IsLocal()) {
        const int level = GetLevel();
        // The player has won.
        if (level >= int(_weapons.size())) return;
        if (isNew) ShowLevelUp(level);
        GiveLevelWeapon();
    }
    enemyTeamLeader = FindEnemyTeamLeader();
    ownTeamLeader = FindOwnTeamLeader();
    if (player == enemyTeamLeader || IsOwnTeamLeader()) HighlightEnemyLeader();
}

void ArmsRaceController::ShowLevelUp(int level) {
    const int count = int(_weapons.size());
    if (level == count - 1) alertView->ShowAttention(LocalizedTexts::ArmsRace::YouReachedLastWeapon());
    levelUpIndicator->Show(level, count);
    PlaySound(_armsRaceSoundEvents.LevelUpSound());
}

void ArmsRaceController::OnPlayerLevelDown(const RoomPlayer& player, bool) {
    if (player.IsLocal()) GiveLevelWeapon();
}

}  // namespace game
