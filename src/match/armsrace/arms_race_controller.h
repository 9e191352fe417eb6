#pragma once

#include "match/armsrace/arms_race_weapon.h"
#include "match/game_controller.h"

namespace game {

class ArmsRaceNextWeaponIndicator;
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

// Everybody climbs a ladder of weapons: some kills with one lead to the next. A kill with a knife, or of the
// other team's best player, does so at once; a death by a knife, or by their own hand, costs a rung. Whoever
// gets past the last one first has won.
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
    // That of the player's rung, and no other gun.
    void GiveLevelWeapon();

    // --- the best of each team ---

    // The first one above the lowest rung; nobody without one.
    static RoomPlayer FindLeader(Team team);
    RoomPlayer FindEnemyTeamLeader() const;
    RoomPlayer FindOwnTeamLeader() const;
    // They are no longer what they were.
    void ReplaceLeader(const RoomPlayer& player);
    bool IsOwnTeamLeader() const { return ownTeamLeader == Player(); }
    // The enemies' leader is seen from afar, but not by this team's own one.
    void HighlightEnemyLeader();

    // Seconds.
    float _warmupDuration = 0;
    float _startingDuration = 0;
    float _winnersDuration = 0;
    float _statisticsDuration = 0;
    std::vector<ArmsRaceWeapon> _weapons;
    ArmsRaceSoundEvents _armsRaceSoundEvents;

    Ref<HighlightEffect> highlightEffect;
    Ref<ArmsRaceNextWeaponIndicator> nextWeaponIndicator;
    // Nobody while there is none.
    RoomPlayer enemyTeamLeader;
    RoomPlayer ownTeamLeader;
};

}  // namespace game
