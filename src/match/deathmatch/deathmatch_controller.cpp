/*
 * Runs a team deathmatch on a client, from spawning and arming the player to counting kills. A
 * spawn goes through InstantiatePlayer and AfterPlayerSpawned, which hands out weapons, opens the
 * time for buying and starts the protection. Kills come in through OnPlayerKilled or
 * OnOtherPlayerKilled and meet in AddTeamKillScore, which lets through those of the fight. The
 * remembered weapon ids carry purchases from one life to the next.
 */
#include "match/deathmatch/deathmatch_controller.h"

#include "core/texts/localized_texts.h"
#include "engine/maths/maths.h"
#include "engine/objects/loop.h"
#include "hud/boards/statistics_view.h"
#include "hud/boards/team_game_stats_view.h"
#include "hud/weapons/weapon_buy_button.h"
#include "hud/who_kill_view.h"
#include "match/game_finished_state.h"
#include "match/game_starting_state.h"
#include "match/playing_state.h"
#include "match/team_winners_state.h"
#include "match/waiting_for_players_state.h"
#include "match/warmup_state.h"
#include "match/weapon_buy_hud.h"
#include "matchdata/current_room.h"
#include "matchdata/game_rpc_helper.h"
#include "matchdata/game_state_id.h"
#include "matchdata/player_properties_extensions.h"
#include "matchdata/room_properties_extensions.h"
#include "player/player_controller.h"
#include "player/player_inputs.h"
#include "player/player_manager.h"
#include "player/weapons/weapon_manager.h"
#include "room/room_client.h"
#include "weapons/weapon_parameters.h"

namespace game {

REGISTER_CLASS(DeathmatchController);

void DeathmatchController::VisitFields(FieldVisitor& visit) {
    GameController::VisitFields(visit);
    visit(FIELD(_warmupDuration));
    visit(FIELD(_startingDuration));
    visit(FIELD(_deathMatchDuration));
    visit(FIELD(_winnersDuration));
    visit(FIELD(_statisticsDuration));
    // Named by hand, because the value lives in finalPhase under a name without the underscore.
    // The same holds for _untouchableDuration below.
    visit("_levelUpDuration", finalPhase.levelUpDuration);
    visit(FIELD(_weaponBuyDuration));
    visit("_untouchableDuration", untouchableDuration);
    visit(FIELD(_deathmatchSoundEvents));
}

// --- the course of the match ---

GameStateRouter DeathmatchController::CreateStateRouter() {
    return FinalPhase::RouteOfOneFight();
}

void DeathmatchController::CreateStates(GameStateMachine& machine) {
    machine.AddState(std::make_shared<WaitingForPlayersState>());
    machine.AddState(std::make_shared<WarmupState>(_warmupDuration));
    machine.AddState(std::make_shared<GameStartingState>(_startingDuration));
    machine.AddState(std::make_shared<PlayingState>(_deathMatchDuration));
    machine.AddState(std::make_shared<TeamWinnersState>(_winnersDuration, LocalizedTexts::Deathmatch::Mvp()));
    machine.AddState(std::make_shared<GameFinishedState>(_statisticsDuration));
    // The states after the statistics come from finalPhase, as does the route through them that
    // CreateStateRouter returns.
    finalPhase.AddStates(machine);
}

void DeathmatchController::InitViews() {
    GameController::InitViews();
    teamGameStatsView->Show();
    // Until the fight begins.
    teamGameStatsView->SetTimerVisible(false);
    weaponBuyHud->SetTimeLeftTitle(LocalizedTexts::TeamDeathMatch::WeaponBuyTitle());
}

void DeathmatchController::InitManagers() {
    GameController::InitManagers();
    WeaponManager::Instance()->SetInfinityAmmo(true);
}

void DeathmatchController::PostInitManagers() {
    GameController::PostInitManagers();
    LoadSound(_deathmatchSoundEvents.KillSound());
}

// --- teams ---

void DeathmatchController::OnGameInit() {
    GameController::OnGameInit();
    // A client may join when points have already been made, so the scores are drawn at the start
    // and not only when one changes.
    RefreshTeamScores();
}

void DeathmatchController::OnTeamScoreChanged(Team team) {
    GameController::OnTeamScoreChanged(team);
    RefreshTeamScores();
}

void DeathmatchController::OnTeamSelected() {
    GameController::OnTeamSelected();
    SpawnPlayer();
}

// The remembered weapons have to go before the spawn, which reads them: both the pistol and the
// random gun depend on the team. A living player dies first and comes back in the new team, while
// a dead one is spawned directly.
void DeathmatchController::OnTeamChanged() {
    GameController::OnTeamChanged();
    rememberedPrimaryId.reset();
    rememberedPistolId.reset();
    if (IsPlayerAlive()) {
        KillPlayer();
    } else {
        SpawnPlayer();
    }
}

// --- a life ---

bool DeathmatchController::CanSpawnPlayer() const {
    // Relies on the numeric order of the state ids: spawning is possible in those below Winners
    // and stops from Winners on.
    return GetCurrentStateId() < GameStateId::Winners;
}

void DeathmatchController::InstantiatePlayer(Team team, const SpawnPoint& point) {
    // The protection lasts as long as the timer that AfterPlayerSpawned starts, so both have to
    // use the same duration.
    PlayerManager::Instance()->Instantiate(team, point.position, point.rotation, 100, 100, true, true,
                                           untouchableDuration);
}

void DeathmatchController::AfterPlayerSpawned(const Ref<game::PlayerController>& player) {
    GameController::AfterPlayerSpawned(player);
    GivePistol();
    GivePrimaryWeapon();
    // The handle is kept so that OnPlayerDestroyed can stop the routine before its time is over.
    buyWindowRoutine = StartRoutine(BuyWindowRoutine());
    StartUntouchableTimer(untouchableDuration);
}

void DeathmatchController::OnPlayerDestroyed(const Ref<game::PlayerController>& player) {
    GameController::OnPlayerDestroyed(player);
    // Without this the routine of a short life could run on into the next one, because
    // CanBuyWeapons measures from the latest spawn. The exchange empties the handle in the same
    // step, so no old one is left behind.
    StopRoutine(std::exchange(buyWindowRoutine, nullptr));
}

void DeathmatchController::OnPlayerInputs(PlayerInputs& inputs) {
    GameController::OnPlayerInputs(inputs);
    // Once the protection is over there is nothing left to end. Until then firing, jumping or
    // walking ends it; other inputs, such as looking around, are not checked. Approximately
    // ignores tiny values on the axes.
    if (isUntouchableEnded) return;
    const bool isWalking = !Approximately(inputs.Horizontal, 0) || !Approximately(inputs.Vertical, 0);
    if (inputs.Fire || inputs.Jump || isWalking) EndUntouchable();
}

// The kill is taken by value because the routine outlives the call: a reference could dangle after
// the first co_yield. The killer is shown first, then the panel with the damage, and the respawn
// comes last.
Routine DeathmatchController::PlayerWasKilledRoutine(HitEventArgs kill, int takenDamage, int givenDamage) {
    co_yield ShowKillerRoutine(kill.Shooter);
    whoKillView->Show(kill, takenDamage, givenDamage);
    co_yield RespawnRoutine();
}

Routine DeathmatchController::PlayerSuicideRoutine() {
    return RespawnRoutine();
}

// --- weapons ---

WeaponId DeathmatchController::GetPrimaryWeaponId() {
    static constexpr GunType types[] = {GunType::Heavy, GunType::Rifels, GunType::Smg, GunType::Shotgun};
    // Chance decides only once. The id drawn is stored, and later spawns get the same gun until
    // another is bought or the team changes.
    if (!rememberedPrimaryId)
        rememberedPrimaryId = WeaponManager::Instance()->GetRandomGunId(GetTeam(), types);
    return *rememberedPrimaryId;
}

WeaponId DeathmatchController::GetPistolId() const {
    // The default isn't stored, so it follows the team of the moment: USP for Ct, G22 for anyone
    // else.
    return rememberedPistolId.value_or(GetTeam() == Team::Ct ? WeaponId::USP : WeaponId::G22);
}

bool DeathmatchController::CanBuyWeapons() const {
    // The end is exclusive: with a duration of 3 seconds buying works at 2.9 and no longer at 3.
    return Time::Now() - PlayerSpawnedTime() < _weaponBuyDuration;
}

void DeathmatchController::BuyWeapon(const Ref<WeaponParameters>& weapon) {
    GameController::BuyWeapon(weapon);
    // Only the slots for large guns and pistols are remembered; a purchase for any other slot
    // isn't handed out again at the next spawn. A Deagle and then an AWM fill one slot each, so
    // both come back.
    const int slot = WeaponIdExtensions::GetSlot(weapon->Id());
    if (slot == WeaponSlot::LargeGun) rememberedPrimaryId = weapon->Id();
    if (slot == WeaponSlot::Pistol) rememberedPistolId = weapon->Id();
}

Routine DeathmatchController::BuyWindowRoutine() {
    weaponBuyButton->Show();
    // Looks ten times a second, so the button may stay about 0.1 seconds longer than CanBuyWeapons
    // allows buying.
    while (CanBuyWeapons()) {
        weaponBuyHud->SetTimeLeft(_weaponBuyDuration - (Time::Now() - PlayerSpawnedTime()));
        co_yield Wait::Seconds(0.1f);
    }
    weaponBuyButton->Hide();
    HideWeaponBuyHud();
}

// --- kills ---

bool DeathmatchController::IsOfTheFight(const HitEventArgs& kill) const {
    const Room& room = CurrentRoom();
    // Both conditions are needed, since the room may still be in Playing when the time is already
    // over. The limit is inclusive: with a duration of 240, a kill at 240 counts and one at 240.1
    // doesn't.
    return RoomPropertiesExtensions::GetSettledGameState(room) == GameStateId::Playing &&
           GameRpcHelper::GetTimePassed(kill.Time) <= _deathMatchDuration;
}

void DeathmatchController::OnPlayerKilled(const HitEventArgs& kill) {
    // The warm-up has its own count, which is forgotten.
    const bool isWarmup = RoomPropertiesExtensions::GetGameState(CurrentRoom()) < GameStateId::GameStarting;
    // There are three cases. A warm-up kill reaches only the base class, a kill of the fight also
    // brings score and a team point, and one in between or after the end just plays the sound.
    if (isWarmup || IsOfTheFight(kill)) GameController::OnPlayerKilled(kill);
    if (IsOfTheFight(kill)) {
        AddKillScore(kill);
        AddTeamKillScore(kill);
    }
    PlayKillSound(kill);
}

void DeathmatchController::OnOtherPlayerKilled(const HitEventArgs& kill) {
    GameController::OnOtherPlayerKilled(kill);
    AddTeamKillScore(kill);
}

void DeathmatchController::OnPlayerAssist(const HitEventArgs& kill) {
    GameController::OnPlayerAssist(kill);
    OnLocalAssist();
}

void DeathmatchController::AddKillScore(const HitEventArgs&) {
    // The score belongs to the local player, who is the shooter whenever OnPlayerKilled calls
    // this.
    PlayerPropertiesExtensions::AddScore(Player(), 1);
}

void DeathmatchController::PlayKillSound(const HitEventArgs&) {
    PlaySound(_deathmatchSoundEvents.KillSound());
}

void DeathmatchController::AddTeamKillScore(const HitEventArgs& kill) {
    // Tested here again, because OnOtherPlayerKilled passes kills on without a test of its own.
    if (IsOfTheFight(kill)) AddTeamPoint(PlayerPropertiesExtensions::GetTeam(kill.Shooter));
}

void DeathmatchController::AddTeamPoint(Team team) {
    const RoomClient& client = RoomClient::Current();
    // Clients run this for the same kill, so only the master may write, or one kill would bring
    // several points. The others just tell teamScores which team's point to expect.
    if (client.IsMaster()) {
        RoomPropertiesExtensions::AddScore(*client.CurrentRoom(), team, 1);
    } else {
        teamScores.Expect(team);
    }
}

}  // namespace game
