#pragma once

#include <optional>

#include "match/game_controller.h"

namespace game {

// Events that the mode's signals play.
class DeathmatchSoundEvents {
public:
    const std::string& KillSound() const { return _killSound; }
    void VisitFields(FieldVisitor& visit) { visit(FIELD(_killSound)); }

private:
    std::string _killSound;
};

// Team deathmatch: two teams fight until the time is over. A kill is a point for the killer's team, and the
// dead come back. Weapons are free for a while after each spawn, and kept.
//
// The base of the other modes in which everybody comes back.
class DeathmatchController : public GameController {
public:
    // Durations in seconds.
    float StartingDuration() const { return _startingDuration; }
    float RunningDuration() const { return _deathMatchDuration; }
    float WinnersDuration() const { return _winnersDuration; }
    float StatisticsDuration() const { return _statisticsDuration; }
    float RespawnTime() const { return _respawnTime; }
    float UntouchableDuration() const { return untouchableDuration; }

    bool IsWeaponBuySupport() const override { return true; }
    bool CanBuyWeapons() const override;
    void BuyWeapon(const Ref<WeaponParameters>& weapon) override;
    bool IsWeaponDropSupport() const override { return false; }

    void OnGameInit() override;
    void OnPlayerDestroyed(const Ref<game::PlayerController>& player) override;
    void VisitFields(FieldVisitor& visit) override;

protected:
    // --- for the modes that derive from this one ---

    // The gun and the pistol of every spawn: what was bought last, else one by chance and the team's own.
    virtual WeaponId GetPrimaryWeaponId();
    virtual WeaponId GetPistolId() const;
    virtual void GivePrimaryWeapon() { SetPlayerWeapon(GetPrimaryWeaponId()); }
    virtual void GivePistol() { SetPlayerWeapon(GetPistolId()); }
    // Count a kill by the player of this client: while the match runs, and always.
    virtual void AddKillScore(const HitEventArgs& kill);
    virtual void PlayKillSound(const HitEventArgs& kill);
    // Called for any kill. Only the master changes anything.
    virtual void AddTeamKillScore(const HitEventArgs& kill);
    virtual void OnLocalAssist() {}
    // Whether a kill counts, by the room's order and clock alone: all clients count the same kills.
    bool IsOfTheFight(const HitEventArgs& kill) const;
    // Adds a point that every client hears of. The master writes it down.
    void AddTeamPoint(Team team);

    // --- its own steps ---

    GameStateRouter CreateStateRouter() override;
    void CreateStates(GameStateMachine& machine) override;
    void InitViews() override;
    void InitManagers() override;
    void PostInitManagers() override;
    void OnTeamScoreChanged(Team team) override;
    void OnPlayerInputs(PlayerInputs& inputs) override;
    void OnTeamSelected() override;
    void OnTeamChanged() override;
    void InstantiatePlayer(Team team, const SpawnPoint& point) override;
    void AfterPlayerSpawned(const Ref<game::PlayerController>& player) override;
    void OnPlayerKilled(const HitEventArgs& kill) override;
    void OnOtherPlayerKilled(const HitEventArgs& kill) override;
    void OnPlayerAssist(const HitEventArgs& kill) override;
    Routine PlayerWasKilledRoutine(HitEventArgs kill, int takenDamage, int givenDamage) override;
    Routine PlayerSuicideRoutine() override;
    bool CanSpawnPlayer() const override;

private:
    Routine BuyWindowRoutine();

    float _warmupDuration = 0;
    float _startingDuration = 0;
    float _deathMatchDuration = 0;
    float _winnersDuration = 0;
    float _statisticsDuration = 0;
    float _weaponBuyDuration = 0;
    DeathmatchSoundEvents _deathmatchSoundEvents;

    RoutineHandle buyWindowRoutine;
    // The player's weapons: bought ones, or the first gun that chance gave, until the team changes.
    std::optional<WeaponId> rememberedPrimaryId;
    std::optional<WeaponId> rememberedPistolId;
};

}  // namespace game
