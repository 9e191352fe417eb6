#include "match/defuse/defuse_controller.h"

#include <algorithm>
#include <limits>

#include "core/log/tagged_logger.h"
#include "core/texts/localized_texts.h"
#include "engine/objects/loop.h"
#include "engine/objects/scene.h"
#include "engine/render/camera.h"
#include "engine/text/format_text.h"
#include "hud/alert_view.h"
#include "hud/boards/statistics_view.h"
#include "hud/boards/team_game_stats_view.h"
#include "hud/bomb_owner_indicator.h"
#include "hud/game_hud.h"
#include "hud/match_state_view.h"
#include "hud/money_view.h"
#include "hud/who_kill_view.h"
#include "match/defuse/defuse_bomb_drawer.h"
#include "match/defuse/defuse_bomb_planted_state.h"
#include "match/defuse/defuse_round_ending_state.h"
#include "match/defuse/defuse_round_running_state.h"
#include "match/defuse/defuse_round_starting_state.h"
#include "match/defuse/defuse_statistics_state.h"
#include "match/defuse/weapon_buy_zone.h"
#include "match/game_starting_state.h"
#include "match/spectator_controller.h"
#include "match/team_select_hud.h"
#include "match/waiting_for_players_state.h"
#include "match/warmup_state.h"
#include "match/weapon_buy_hud.h"
#include "matchdata/current_room.h"
#include "matchdata/game_state_id.h"
#include "matchdata/game_template_pool.h"
#include "matchdata/player_properties_extensions.h"
#include "matchdata/room_properties_extensions.h"
#include "player/bomb/bomb_manager.h"
#include "player/bomb/bomb_room_properties.h"
#include "player/bomb/bomb_site.h"
#include "player/player_controller.h"
#include "player/player_manager.h"
#include "player/radar/radar_manager.h"
#include "player/snapshot_settings.h"
#include "player/weaponry_controller.h"
#include "player/weapons/weapon_asset_names.h"
#include "player/weapons/weapon_manager.h"
#include "room/room_client.h"
#include "ui/sound/sound_manager.h"
#include "weapons/bomb_parameters.h"
#include "weapons/defuse_kit_parameters.h"

namespace game {

REGISTER_CLASS(DefuseController);

DefuseController::DefuseController()
    : _radarBombDrawer(std::make_shared<DefuseBombDrawer>()),
      _plantedBombDrawer(std::make_shared<DefusePlantedBombDrawer>()) {}
DefuseController::~DefuseController() = default;

void DefuseController::VisitFields(FieldVisitor& visit) {
    GameController::VisitFields(visit);
    visit(FIELD(_warmupTime));
    visit(FIELD(_startingTime));
    visit(FIELD(_roundStartingTime));
    visit(FIELD(_roundRunningTime));
    visit(FIELD(_roundEndingTime));
    visit(FIELD(_statisticsTime));
    visit(FIELD(_weaponBuyTime));
    visit(FIELD(_whoKillViewTime));
    visit("_levelUpTime", finalPhase.levelUpDuration);
    visit(FIELD(_roundsCount));
    visit(FIELD(_startMoney));
    visit(FIELD(_maxMoney));
    visit(FIELD(_winTeamReward));
    visit(FIELD(_lossReward));
    visit(FIELD(_consecutiveLossReward));
    visit(FIELD(_maxLossReward));
    visit(FIELD(_bombPlantReward));
    visit(FIELD(_bombDefusedReward));
    visit(FIELD(_killPoints));
    visit(FIELD(_assistancePoints));
    visit(FIELD(_suicidePoints));
    visit(FIELD(_bombPlantPoints));
    visit(FIELD(_bombExplodesPoints));
    visit(FIELD(_defusingBombPoints));
    visit("_radarBombDrawer", *_radarBombDrawer);
    visit("_plantedBombDrawer", *_plantedBombDrawer);
    visit(FIELD(_bombSiteASprite));
    visit(FIELD(_bombSiteBSprite));
    visit(FIELD(_bombAlertInteval));
    visit(FIELD(_gunTypeRewards));
    visit(FIELD(_weaponIdRewards));
    visit(FIELD(_defaultCtPistolId));
    visit(FIELD(_defaultTrPistolId));
    visit(FIELD(_defuseSoundEvents));
}

static bool IsWarmup(uint8_t state) {
    return state == GameStateId::WaitingForPlayers || state == GameStateId::Warmup;
}

// --- the way into the match ---

void DefuseController::InitWeapons() {
    GameController::InitWeapons();
    const auto load = [](WeaponId id) { return WeaponAssetNames::LoadWeaponParameters(id); };
    bombParameters = &dynamic_cast<game::BombParameters&>(*load(WeaponId::Bomb));
    defuseKitParameters = &dynamic_cast<game::DefuseKitParameters&>(*load(WeaponId::DefuseKit));
    for (const DefuseGunTypeReward& reward : _gunTypeRewards)
        gunTypeRewardMap[reward.GunType()] = reward.RewardMoney();
    for (const WeaponIdReward& reward : _weaponIdRewards)
        weaponIdRewardMap[reward.WeaponId()] = reward.RewardMoney();
}

std::vector<WeaponId> DefuseController::GetBuyableWeaponIds() const {
    std::vector<WeaponId> ids = WeaponAssetNames::GetBaseWeaponIds();
    const std::vector<WeaponId> grenades = WeaponAssetNames::GetGrenadeWeaponIds();
    ids.insert(ids.end(), grenades.begin(), grenades.end());
    return ids;
}

std::vector<WeaponId> DefuseController::GetWeaponIds() const {
    std::vector<WeaponId> ids = GetBuyableWeaponIds();
    ids.push_back(WeaponId::Bomb);
    ids.push_back(WeaponId::DefuseKit);
    return ids;
}

void DefuseController::InitManagers() {
    // Heads turn for others as quickly as they do.
    SnapshotSettings::Current->FullAimSamples = true;
    GameController::InitManagers();
}

void DefuseController::PostInitManagers() {
    GameController::PostInitManagers();
    const DefuseSoundEvents& events = _defuseSoundEvents;
    for (const std::string& event :
         {events.BombHasBeenDefused(), events.BombHasBeenPlanted(), events.CtWin(), events.DefusingTheBomb(),
          events.PlantingTheBomb(), events.TrWin(), events.KillSound()})
        LoadSound(event);
}

void DefuseController::InitZones() {
    GameController::InitZones();
    for (const Ref<WeaponBuyZone>& zone : Scenes::FindComponents<WeaponBuyZone>()) {
        if (zone->Team() == Team::Ct) ctBuyZones.push_back(zone);
        if (zone->Team() == Team::Tr) trBuyZones.push_back(zone);
    }
    if (ctBuyZones.empty()) throw Exception("CT weapon buy zone not found");
    if (trBuyZones.empty()) throw Exception("TR weapon buy zone not found");
}

void DefuseController::InitViews() {
    GameController::InitViews();
    teamGameStatsView->Show();
    statisticsView->SetScoreEnabled(true);
    statisticsView->MoneyEnabled = true;
    statisticsView->SetStateProvider([this](const RoomPlayer& player) { return GetPlayerStateIcon(player); });
    weaponBuyHud->SetMoneyEnabled(true);
    radarView->RadarPlayerDrawer = _radarBombDrawer;
}

std::vector<Ref<HudComponentView>> DefuseController::GetHudComponents() const {
    std::vector<Ref<HudComponentView>> views = GameController::GetHudComponents();
    views.push_back(GameHud()->GetView<MoneyView>());
    views.push_back(GameHud()->GetView<BombOwnerIndicator>());
    return views;
}

void DefuseController::RegisterSceneManagers(GameTemplatePool& pool) {
    GameController::RegisterSceneManagers(pool);
    pool.RegisterTemplate<BombManager>();
}

Routine DefuseController::InstantiateSceneManagers() {
    co_yield GameController::InstantiateSceneManagers();
    co_yield BombManager::Instantiate();
    InitBombSites();
    WeaponDropManager::Instance()->TakeRule = [this](WeaponId id) { return CanTakeWeapon(id); };
    RadarManager::Instance()->AddDrawer(std::shared_ptr<IRadarWeaponDrawer>(_radarBombDrawer));
    RadarManager::Instance()->AddDrawer(std::shared_ptr<IRadarObjectDrawer>(_plantedBombDrawer));
}

bool DefuseController::CanTakeWeapon(WeaponId id) const {
    return id != WeaponId::Bomb || GetTeam() != Team::Ct;
}

void DefuseController::InitBombSites() {
    BombManager::Instance()->SetBombListener(Ref<IBombListener>(this));
    for (const Ref<BombSite>& site : BombManager::Instance()->BombSites()) {
        radarView->Metadata().AddMarker(site->GetObject().Position(),
                                        site->Type() == BombSiteType::A ? _bombSiteASprite : _bombSiteBSprite,
                                        Colour::White);
    }
}

void DefuseController::ReCreateSceneManagers() {
    GameController::ReCreateSceneManagers();
    BombManager::Instance()->ReCreate();
}

Ref<Sprite> DefuseController::GetPlayerStateIcon(const RoomPlayer& player) const {
    if (PlayerPropertiesExtensions::GetTeam(player) != Team::Tr) return defuseKitParameters->Sprites().Icon();
    return BombManager::Instance()->IsBomberPlayer(player) ? bombParameters->Sprites().Icon() : nullptr;
}

// --- the course of the match ---

GameStateRouter DefuseController::CreateStateRouter() {
    using Id = GameStateId;
    GameStateRouter router =
        GameStateRouter::Create(Id::WaitingForPlayers, [] { return Id::Warmup; })
            .AddRoute(Id::Warmup, [] { return Id::GameStarting; })
            .AddRoute(Id::GameStarting, [] { return Id::RoundStarting; })
            .AddRoute(Id::RoundStarting, [] { return Id::RoundRunning; })
            .AddRoute(Id::RoundRunning,
                      [this] { return IsBombPlantedOnTime() ? Id::BombPlanted : Id::RoundEnding; })
            .AddRoute(Id::BombPlanted, [] { return Id::RoundEnding; })
            .AddRoute(Id::RoundEnding, [this] { return RoundEndingRoute(); });
    FinalPhase::AddRoutes(router);
    return router;
}

void DefuseController::CreateStates(GameStateMachine& machine) {
    machine.AddState(std::make_shared<WaitingForPlayersState>());
    machine.AddState(std::make_shared<WarmupState>(_warmupTime));
    machine.AddState(std::make_shared<GameStartingState>(_startingTime));
    machine.AddState(std::make_shared<DefuseRoundStartingState>(_roundStartingTime));
    machine.AddState(std::make_shared<DefuseRoundRunningState>(_roundRunningTime));
    // The signal is heard to its end.
    machine.AddState(
        std::make_shared<DefuseBombPlantedState>(GetSoundLength(_defuseSoundEvents.BombHasBeenDefused())));
    machine.AddState(std::make_shared<DefuseRoundEndingState>(_roundEndingTime));
    machine.AddState(std::make_shared<DefuseStatisticsState>(_statisticsTime));
    finalPhase.AddStates(machine);
}

bool DefuseController::IsBombPlantedOnTime() const {
    const BombManager& bomb = *BombManager::Instance();
    return bomb.IsBombPlanted() &&
           bomb.PlantServerTime() - RoomPropertiesExtensions::GetRoundStartTime(CurrentRoom()) <
               _roundStartingTime + _roundRunningTime;
}

uint8_t DefuseController::RoundEndingRoute() const {
    const Room& room = CurrentRoom();
    const int most = std::max(RoomPropertiesExtensions::GetTeamScore(room, Team::Ct),
                              RoomPropertiesExtensions::GetTeamScore(room, Team::Tr));
    return most > _roundsCount / 2 ? GameStateId::GameFinished : GameStateId::RoundStarting;
}

void DefuseController::OnGameInit() {
    GameController::OnGameInit();
    RefreshTeamScores();
    StartSpectating();
}

void DefuseController::OnGameStateChanged(IGameState& state) {
    GameController::OnGameStateChanged(state);
    if (IsWarmup(state.GetId())) PlayerPropertiesExtensions::SetMoney(Player(), _maxMoney);
    if (weaponBuyHud->IsOpen()) weaponBuyHud->Refresh();
    if (state.GetId() >= GameStateId::Winners) BombManager::Instance()->Remove();
}

void DefuseController::RoundStarting() {
    const bool isFirst = RoomPropertiesExtensions::GetRound(CurrentRoom()) == 1;
    if (isFirst) PlayerPropertiesExtensions::SetMoney(Player(), _startMoney);
    _plantedBombDrawer->Hide();
    if (IsPlayerAlive() && !isFirst) SaveWeapons(*PlayerController());
    SpawnPlayer();
    AnnounceRound();
}

void DefuseController::RoundRunning() {
    heardKills.clear();
    if (GetTeam() != Team::None && !IsPlayerAlive()) StartSpectating();
}

void DefuseController::AnnounceRound() {
    const Room& room = CurrentRoom();
    const int round = RoomPropertiesExtensions::GetRound(room);
    const int half = _roundsCount / 2;
    if (round == 1) {
        MatchStateView()->ShowMatchStarted();
        SoundManager::Instance()->PlayMatchStarted();
    } else if (RoomPropertiesExtensions::GetTeamScore(room, Team::Ct) == half &&
               RoomPropertiesExtensions::GetTeamScore(room, Team::Tr) == half) {
        MatchStateView()->FinalRound();
        SoundManager::Instance()->PlayFinalRound();
    }
}

void DefuseController::SaveWeapons(const game::PlayerController& player) {
    savedWeapons.clear();
    for (const Ref<WeaponController>& weapon : player.WeaponryController()->GetWeapons()) {
        if (weapon->WeaponId() != WeaponId::Bomb)
            savedWeapons.push_back({weapon->WeaponId(), weapon->OwnerId(), weapon->SkinId()});
    }
}

void DefuseController::RoundFinished(Team winTeam, const RoomPlayer&) {
    LoggerOf<DefuseController>().Info(FormatText("RoundFinished, win team {0}", winTeam));
    const Room& room = CurrentRoom();
    if (const int round = RoomPropertiesExtensions::GetRound(room);
        std::exchange(paidRound, round) != round) {
        if (winTeam == GetTeam()) {
            AddMoney(_winTeamReward);
        } else {
            const int losses = RoomPropertiesExtensions::GetConsecutiveLosses(room, GetTeam());
            AddMoney(std::min(_maxLossReward, _lossReward + _consecutiveLossReward * (losses - 1)));
        }
    }
    PlaySound(winTeam == Team::Tr ? _defuseSoundEvents.TrWin() : _defuseSoundEvents.CtWin());
}

// --- spawns ---

void DefuseController::OnTeamSelected() {
    GameController::OnTeamSelected();
    SpawnOrSpectate();
    // Who comes into a running round only watches it.
    teamSelectHud->Close();
}

void DefuseController::OnTeamChanged() {
    GameController::OnTeamChanged();
    if (IsPlayerAlive()) {
        KillPlayer();
    } else {
        SpawnOrSpectate();
    }
    teamSelectHud->Close();
}

bool DefuseController::CanSpawnPlayer() const {
    const uint8_t state = GetCurrentStateId();
    return IsWarmup(state) || state == GameStateId::GameStarting || state == GameStateId::RoundStarting;
}

void DefuseController::InstantiatePlayer(Team team, const SpawnPoint& point) {
    PlayerManager::Instance()->Instantiate(team, point.position, point.rotation, 100, 100, true, false,
                                           std::numeric_limits<float>::max());
}

void DefuseController::SpawnOrSpectate() {
    if (CanSpawnPlayer()) return SpawnPlayer();
    screenshotView->Hide();
    whoKillView->Hide();
    StartSpectating();
}

void DefuseController::StartSpectating() {
    const uint8_t state = GetCurrentStateId();
    if (state == GameStateId::RoundRunning || state == GameStateId::BombPlanted) {
        spectatorController->ToSpectatorMode();
    } else {
        OnNobodyToSpectate();
    }
}

// Whoever comes back into a running round meets the others only after their own death.
void DefuseController::OnRemotePlayerSpawned(const Ref<game::PlayerController>& player) {
    GameController::OnRemotePlayerSpawned(player);
    if (!GetCurrentState() || IsPlayerAlive() || IsEnemyPlayer(player->Player())) return;
    if (!spectatorController->IsSpectating()) StartSpectating();
}

void DefuseController::OnNobodyToSpectate() {
    if (!BombManager::IsInitialized() || !BombManager::Instance()->IsBombPlanted()) return;
    Object& camera = mainCamera->GetObject();
    camera.SetPosition(BombManager::Instance()->GetPlantedBombSite()->Bounds().Maximum());
    camera.LookAt(BombManager::Instance()->GetBombPosition());
}

void DefuseController::OnPlayerSpawned(const Ref<game::PlayerController>& player) {
    spectatorController->CancelSpectatorMode();
    GameController::OnPlayerSpawned(player);
    SetSavedWeapons();
    InitBomber();
    GiveDefuseKit();
    StartWeaponBuy();
}

void DefuseController::OnPlayerDestroyed(const Ref<game::PlayerController>& player) {
    hasLostLine = !RoomClient::Current().IsInRoom();
    if (hasLostLine && GetCurrentStateId() == GameStateId::RoundStarting) SaveWeapons(*player);
    GameController::OnPlayerDestroyed(player);
}

void DefuseController::SetSavedWeapons() {
    const bool hasPistol = std::ranges::any_of(savedWeapons, [](const SavedWeapon& weapon) {
        return WeaponIdExtensions::GetGunType(weapon.WeaponId) == GunType::Pistol;
    });
    if (!hasPistol) {
        if (GetTeam() == Team::None) throw ArgumentOutOfRangeException("team");
        const WeaponId pistol = GetTeam() == Team::Ct ? _defaultCtPistolId : _defaultTrPistolId;
        savedWeapons.push_back(
            {pistol, Player().Number(), WeaponManager::Instance()->GetEquippedSkinId(pistol)});
    }
    for (const SavedWeapon& weapon : std::exchange(savedWeapons, {})) {
        try {
            SetPlayerWeapon(weapon);
        } catch (const Exception& failure) {
            // Another skin was equipped meanwhile. All else of the spawn goes on.
            LoggerOf<DefuseController>().Warning("{0} is not kept: {1}", weapon.WeaponId, failure.what());
        }
    }
    WeaponryController& weaponry = *PlayerController()->WeaponryController();
    weaponry.SwitchWeapon(weaponry.IsSlotFree(WeaponSlot::LargeGun) ? WeaponSlot::Pistol
                                                                    : WeaponSlot::LargeGun);
}

void DefuseController::InitBomber() {
    if (GetTeam() == Team::Tr && !BombManager::Instance()->IsBomberInitialized() &&
        GetCurrentStateId() == GameStateId::RoundStarting &&
        BombRoomProperties::GetBomberId(CurrentRoom()) == Player().Number())
        BombManager::Instance()->SetInitBomberIsMe();
}

void DefuseController::GiveDefuseKit() {
    if (GetTeam() == Team::Ct) SetPlayerWeapon(WeaponId::DefuseKit);
}

// --- buying ---

void DefuseController::StartWeaponBuy() {
    const double start = IsWarmup(GetCurrentStateId())
                             ? RoomClient::Current().Time()
                             : RoomPropertiesExtensions::GetRoundStartTime(CurrentRoom());
    StartWeaponBuyTimer(start, _weaponBuyTime);
}

bool DefuseController::IsInBuyZone() const {
    const Team team = GetTeam();
    if (team == Team::None) throw Exception("Invalid team state!");
    if (!IsPlayerAlive()) return false;
    const Vector3 place = PlayerController()->Transform().Position();
    return std::ranges::any_of(team == Team::Ct ? ctBuyZones : trBuyZones,
                               [&](const Ref<WeaponBuyZone>& zone) { return zone->IsInZone(place); });
}

bool DefuseController::CanBuyWeapon(const Ref<WeaponParameters>& weapon) const {
    return GameController::CanBuyWeapon(weapon) &&
           PlayerPropertiesExtensions::GetMoney(Player()) >= weapon->Cost();
}

void DefuseController::BuyWeapon(const Ref<WeaponParameters>& weapon) {
    // Nobody pays for what they don't get.
    if (!IsPlayerAlive() || !CanBuyWeapon(weapon)) return;
    GameController::BuyWeapon(weapon);
    PlayerPropertiesExtensions::AddMoney(Player(), -weapon->Cost());
}

void DefuseController::AddMoney(int amount) {
    const int money = PlayerPropertiesExtensions::GetMoney(Player()) + amount;
    PlayerPropertiesExtensions::SetMoney(Player(), std::min(_maxMoney, money));
}

// --- kills ---

int DefuseController::GetKillReward(const WeaponParameters& weapon) const {
    const bool isKnife = WeaponIdExtensions::IsKnife(weapon.Id());
    const auto byId = weaponIdRewardMap.find(isKnife ? WeaponId::Knife : weapon.Id());
    if (byId != weaponIdRewardMap.end()) return byId->second;
    const auto byType = gunTypeRewardMap.find(WeaponIdExtensions::GetGunType(weapon.Id()));
    if (byType != gunTypeRewardMap.end()) return byType->second;
    LoggerOf<DefuseController>().Error(FormatText("{0} kill reward not set!", weapon.Id()));
    return 0;
}

int DefuseController::GetRoundKills(const RoomPlayer& player) const {
    const auto heard = heardKills.find(player.Number());
    return std::max(PlayerPropertiesExtensions::GetRoundKills(player),
                    heard == heardKills.end() ? 0 : heard->second);
}

// Nobody is honoured for what the bomb did, or for their own death.
static bool IsCounted(const HitEventArgs& kill) {
    return kill.WeaponParameters->Id() != WeaponId::Bomb && kill.Victim != kill.Shooter;
}

void DefuseController::OnOtherPlayerKilled(const HitEventArgs& kill) {
    GameController::OnOtherPlayerKilled(kill);
    if (IsCounted(kill)) ++heardKills[kill.Shooter.Number()];
}

void DefuseController::OnPlayerKilled(const HitEventArgs& kill) {
    if (!IsCounted(kill)) return;
    GameController::OnPlayerKilled(kill);
    PlayerPropertiesExtensions::AddRoundKill(Player());
    PlayerPropertiesExtensions::AddScore(Player(), _killPoints);
    AddMoney(GetKillReward(*kill.WeaponParameters));
    PlaySound(_defuseSoundEvents.KillSound());
}

void DefuseController::OnPlayerAssist(const HitEventArgs& kill) {
    GameController::OnPlayerAssist(kill);
    PlayerPropertiesExtensions::AddRoundAssist(Player());
    PlayerPropertiesExtensions::AddScore(Player(), _assistancePoints);
}

void DefuseController::OnPlayerSuicide() {
    // So ends what was left in the room of who had lost the line. Before the round runs that costs nothing.
    if (std::exchange(hasLostLine, false) && GetCurrentStateId() == GameStateId::RoundStarting)
        return SpawnPlayer();
    GameController::OnPlayerSuicide();
    PlayerPropertiesExtensions::AddScore(Player(), _suicidePoints);
}

Routine DefuseController::PlayerWasKilledRoutine(HitEventArgs kill, int takenDamage, int givenDamage) {
    if (kill.WeaponParameters->Id() == WeaponId::Bomb) {
        co_yield ShowKillerTransformRoutine(BombManager::Instance()->GetBombTransform());
        co_return;
    }
    co_yield ShowKillerRoutine(kill.Shooter);
    whoKillView->Show(kill, takenDamage, givenDamage);
    co_yield Wait::Seconds(_whoKillViewTime);
    SpawnOrSpectate();
}

Routine DefuseController::PlayerSuicideRoutine() {
    SpawnOrSpectate();
    co_return;
}

// --- the bomb ---

bool DefuseController::TakeAlertTurn() {
    if (Time::Now() - lastBombAlertTime <= _bombAlertInteval) return false;
    lastBombAlertTime = Time::Now();
    return true;
}

void DefuseController::OnBombPlantError() {
    if (TakeAlertTurn()) alertView->ShowAttention(LocalizedTexts::Alert::BombArea());
}

void DefuseController::OnBombPlanting() {
    if (TakeAlertTurn()) PlaySound(_defuseSoundEvents.PlantingTheBomb());
}

void DefuseController::OnDefusingBomb() {
    if (TakeAlertTurn()) PlaySound(_defuseSoundEvents.DefusingTheBomb());
}

void DefuseController::OnBombPlanted(const RoomPlayer& planter, float detonationDuration) {
    if (IsBombPlantedOnTime()) {
        alertView->ShowAttention(FormatText(LocalizedTexts::Alert::BombHasBeenPlanted(), detonationDuration));
        PlaySound(_defuseSoundEvents.BombHasBeenPlanted());
    }
    const double plant = BombManager::Instance()->PlantServerTime();
    if (!planter || !planter.IsLocal() || std::exchange(paidPlant, plant) == plant) return;
    AddMoney(_bombPlantReward);
    PlayerPropertiesExtensions::AddScore(Player(), _bombPlantPoints);
}

void DefuseController::OnBombBeepSignal() {
    // The timer's animation begins anew.
    teamGameStatsView->SetBombTimerVisible(false);
    teamGameStatsView->SetBombTimerVisible(true);
    _plantedBombDrawer->Flash(Time::Now());
}

void DefuseController::OnDetonated(const RoomPlayer& planter) {
    const double plant = BombManager::Instance()->PlantServerTime();
    if (planter && planter.IsLocal() && std::exchange(paidDetonation, plant) != plant)
        PlayerPropertiesExtensions::AddScore(Player(), _bombExplodesPoints);
}

void DefuseController::OnDefused(const RoomPlayer& sapper, float) {
    const double defusal = BombManager::Instance()->DefuseStartServerTime();
    if (sapper && sapper.IsLocal() && std::exchange(paidDefusal, defusal) != defusal) {
        AddMoney(_bombDefusedReward);
        PlayerPropertiesExtensions::AddScore(Player(), _defusingBombPoints);
    }
    PlaySound(_defuseSoundEvents.BombHasBeenDefused());
}

}  // namespace game
