#pragma once

#include "match/armsrace/arms_race_weapon.h"
#include "match/game_controller.h"

namespace game {

class HighlightEffect;

// Events that the mode's signals play.
class ArmsRaceSoundEvents {
public:
    const std::string& KillSound() const { return _killSound; }
    const std::string& LevelUpSound() const { return _levelUpSound; }
    void VisitFields(FieldVisitor& visit) {
        visit(FIELD(_killSound));
        visit(FIELD(_levelUpSound));
    }

private:
    std::string _killSound;
    std::string _levelUpSound;
};

// The arms race (gun game): everybody climbs a ladder of weapons: some kills with one lead to the next. A
// kill with a knife, or of the other team's best player, does so at once; a death by a knife, or by their own
// hand, costs a rung. Whoever gets past the last one first has won.
class ArmsRaceController : public GameController {
public:
    static constexpr int MaxKillsPerWeapon = 8;

    const std::vector<ArmsRaceWeapon>& Weapons() const { return _weapons; }
    std::shared_ptr<PlayerScoreComparer> GetPlayerComparer() const override;

    bool IsWeaponBuySupport() const override { return false; }
    bool CanBuyWeapons() const override { return false; }
    bool CanBuyWeapon(const Ref<WeaponParameters>&) const override { return false; }
    bool IsWeaponDropSupport() const override { return false; }

    void OnPlayerLeft(const RoomPlayer& player) override;
    void OnRemotePlayerSpawned(const Ref<game::PlayerController>& player) override;
    void OnRemotePlayerDestroyed(const Ref<game::PlayerController>& player) override;
    void VisitFields(FieldVisitor& visit) override;

protected:
    void InitCameras() override;
    void InitViews() override;
    std::vector<Ref<HudComponentView>> GetHudComponents() const override;
    void InitManagers() override;
    void PostInitManagers() override;
    void RegisterSceneManagers(GameTemplatePool& pool) override;
    Routine InstantiateSceneManagers() override;
    GameStateRouter CreateStateRouter() override;
    void CreateStates(GameStateMachine& machine) override;

    void OnTeamSelected() override;
    void OnTeamChanged() override;
    void OnPlayerTeamChanged(const RoomPlayer& player) override;
    bool CanSpawnPlayer() const override;
    void InstantiatePlayer(Team team, const SpawnPoint& point) override;
    void AfterPlayerSpawned(const Ref<game::PlayerController>& player) override;
    void OnPlayerKilled(const HitEventArgs& kill) override;
    Routine PlayerWasKilledRoutine(HitEventArgs kill, int takenDamage, int givenDamage) override;
    Routine PlayerSuicideRoutine() override;

private:
    // --- the ladder ---

    int GetLevel() const;
    void CountKill(WeaponId weapon, const RoomPlayer& victim);
    void OnPlayerLevelUp(const RoomPlayer& player, bool isNew);
    void OnPlayerLevelDown(const RoomPlayer& player, bool isNew);
    void ShowLevelUp(int level);
    // Gives the player the weapon of their rung, and no other gun.
    void GiveLevelWeapon();

    // --- the best of each team ---

    // A team's leader: the first player above the lowest rung; nobody without one.
    static RoomPlayer FindLeader(Team team);
    RoomPlayer FindEnemyTeamLeader() const;
    RoomPlayer FindOwnTeamLeader() const;
    // Looks for new leaders if this player was one of them.
    void ReplaceLeader(const RoomPlayer& player);
    bool IsOwnTeamLeader() const { return ownTeamLeader == Player(); }
    // Marks the enemies' leader for the player of this client, unless they lead their own team.
    void HighlightEnemyLeader();

    // Durations in seconds.
    float _warmupDuration = 0;
    float _startingDuration = 0;
    float _winnersDuration = 0;
    float _statisticsDuration = 0;
    std::vector<ArmsRaceWeapon> _weapons;
    ArmsRaceSoundEvents _armsRaceSoundEvents;

    Ref<HighlightEffect> highlightEffect;
    // The leader of the enemies; nobody while there is none.
    RoomPlayer enemyTeamLeader;
    RoomPlayer ownTeamLeader;
};

}  // namespace game
