#pragma once

#include "match/deathmatch/deathmatch_controller.h"

namespace game {

class SantaClausHatDrawer;
class SantaClausPlayerDrawer;
class SantaClauseModeView;
class SantaSpawnPoints;
class Sprite;

// Events that the mode's signals play.
class SantaClausSoundEvents {
public:
    const std::string& OnSantaSpawnedEvent() const { return _onSantaSpawnedEvent; }
    const std::string& OnSantaKillEvent() const { return _onSantaKillEvent; }
    // How likely Santa hears it after a kill of their own; 0 to 1.
    float SantaKillEventProbability() const { return _santaKillEventProbability; }

    void VisitFields(FieldVisitor& visit) {
        visit(FIELD(_onSantaSpawnedEvent));
        visit(FIELD(_onSantaKillEvent));
        visit(FIELD(_santaKillEventProbability));
    }

private:
    std::string _onSantaSpawnedEvent;
    std::string _onSantaKillEvent;
    float _santaKillEventProbability = 0;
};

// Everybody hunts Santa, and whoever takes the hat becomes Santa. They are the only one in team Tr, and earn
// points as long as they live and for each kill; hunters earn them by hurting Santa. A hunter who kills
// others while there is a Santa loses points, and in the end their place in the match.
//
// Who wears the hat is agreed upon by the SantaClauseManager.
class SantaClausController : public DeathmatchController {
public:
    SantaClausController();
    ~SantaClausController() override;

    bool IsTeamSelectSupported() const override { return false; }
    void SpawnPlayer() override;
    // A place for the hat, above a random one where players come in.
    Vector3 GetHatSpawnPoint() const;

    void OnGameInit() override;
    void OnReconnected() override;
    void OnRemotePlayerSpawned(const Ref<game::PlayerController>& player) override;
    void OnRemotePlayerDestroyed(const Ref<game::PlayerController>& player) override;
    void OnPlayerDestroyed(const Ref<game::PlayerController>& player) override;
    void VisitFields(FieldVisitor& visit) override;

protected:
    std::vector<WeaponId> GetWeaponIds() const override;
    std::vector<WeaponId> GetBuyableWeaponIds() const override;
    std::vector<const ClassInfo*> GetPlayerControllerTypes() const override;
    void InitManagers() override;
    void PostInitManagers() override;
    void InitSpawnZones() override;
    void InitViews() override;
    void InitRadar() override;
    void RegisterSceneManagers(GameTemplatePool& pool) override;
    Routine InstantiateSceneManagers() override;
    void OnRadarManagerCreated() override;
    void PlaceAtStartPoint() override { MovePlayerToSpawnPoint(); }
    void CreateStates(GameStateMachine& machine) override;
    void OnUpdate() override;
    // Nobody joins the other side: they only find the hat.
    void OnPlayerTeamChanged(const RoomPlayer& player) override;

    SpawnPoint GetSpawnPoint() const override;
    void InstantiatePlayer(Team team, const SpawnPoint& point) override;
    void AfterPlayerSpawned(const Ref<game::PlayerController>& player) override;
    void OnLocalPlayerHit(const HitEventArgs& hit) override;
    void OnPlayerKilled(const HitEventArgs& kill) override;
    void OnPlayerWasKilled(const HitEventArgs& kill, int takenDamage, int givenDamage) override;
    void OnOtherPlayerWasKilled(const HitEventArgs& kill, int takenDamage, int givenDamage) override;
    Routine PlayerWasKilledRoutine(HitEventArgs kill, int takenDamage, int givenDamage) override;
    Routine PlayerSuicideRoutine() override;

private:
    // Called in every frame of the fight: reaches for the hat, and earns what Santa earns.
    void LocalSantaUpdate();
    void OnSantaClauseManagerCreated();
    void OnSantaChangedToMe(int viewId);
    void SpawnSantaAt(Vector3 position, const Quaternion& rotation);
    void PlaySantaSpawnedSound();
    // The effect lies over the small map only.
    void OnRadarFullVersionChanged(bool fullVersion);
    // Tells that a player has died as Santa, if they are that to everybody, and not only by their team.
    void ReportSantaDied(const Ref<game::PlayerController>& player) const;
    // Gives points, or takes them; the player sees it.
    void AwardScore(int points);
    void PunishTeammateKill();
    void KickLocalPlayer();
    Routine KickRoutine(float seconds);

    int32_t _santaHealth = 0;
    const std::shared_ptr<SantaClausHatDrawer> _hatDrawer;
    const std::shared_ptr<SantaClausPlayerDrawer> _playerDrawer;
    Ref<Sprite> _arrowSprite;
    Ref<Sprite> _diedSprite;
    Ref<Sprite> _lastPositionSprite;
    float _santaScorePerSecond = 1;
    int32_t _santaScorePerKill = 0;
    int32_t _penaltyForTeammateKill = 0;
    // The points for so much damage to Santa.
    int32_t _scorePerBuffer = 20;
    float _santaDamageBuffer = 500;
    // A score that is no higher after the kill of a hunter brings a warning; one that is no higher than the
    // other ends the match for the player, so many seconds later.
    int32_t _alertScore = 0;
    int32_t _kickScore = 0;
    float _kickWaitTime = 5;
    SantaClausSoundEvents _santaClausSoundEvents;

    // What is there already of the next point, and of the next reward for damage.
    double santaScoreAccumulator = 0;
    double damageAccumulator = 0;
    Ref<SantaClauseModeView> modeView;
    std::unique_ptr<SantaSpawnPoints> spawnPoints;
};

}  // namespace game
