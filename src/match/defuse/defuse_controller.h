#pragma once

#include <map>
#include <memory>

#include "match/defuse/defuse_settings.h"
#include "match/game_controller.h"
#include "player/bomb/bomb_listener.h"

namespace game {

class BombParameters;
class DefuseBombDrawer;
class DefuseKitParameters;
class DefusePlantedBombDrawer;
class Sprite;
class WeaponBuyZone;

// Bomb defuse, in rounds without coming back: Tr carry a bomb to one of two sites, Ct keep them from it or
// defuse it. Its economy: what is earned in a round buys the weapons of the next ones, and who survives keeps
// theirs.
//
// Each client pays its own player, from what everybody knows; the master decides who has won.
class DefuseController : public GameController, public IBombListener {
public:
    DefuseController();
    ~DefuseController() override;

    // Known once the weapons are.
    const Ref<game::BombParameters>& BombParameters() const { return bombParameters; }
    const Ref<game::DefuseKitParameters>& DefuseKitParameters() const { return defuseKitParameters; }

    // --- for the states of a round ---

    // Called on every client as the round begins: its player starts anew.
    void RoundStarting();
    // Called on every client as the fight begins: whoever came too late for it watches.
    void RoundRunning();
    // Called on every client as the round ends: pays its player.
    void RoundFinished(Team winTeam, const RoomPlayer& mvpPlayer);
    // Called by the master: nothing of the last round is left.
    void ReCreateSceneManagers() override;
    // Whether the bomb was planted in time: later than a round can last doesn't count.
    bool IsBombPlantedOnTime() const;
    // The state after a round: the next round, or the end once a team has more than half of all.
    uint8_t RoundEndingRoute() const;

    // --- buying ---

    bool IsWeaponBuySupport() const override { return true; }
    bool CanBuyWeapons() const override { return IsInBuyZone(); }
    bool CanBuyWeapon(const Ref<WeaponParameters>& weapon) const override;
    void BuyWeapon(const Ref<WeaponParameters>& weapon) override;
    bool IsWeaponDropSupport() const override { return true; }

    // The money for a kill with a weapon.
    int GetKillReward(const WeaponParameters& weapon) const;
    // A player's kills in this round, also those that their own client hasn't written down yet.
    int GetRoundKills(const RoomPlayer& player) const;

    // --- what happens ---

    void OnGameInit() override;
    void OnGameStateChanged(IGameState& state) override;
    void OnPlayerSpawned(const Ref<game::PlayerController>& player) override;
    void OnPlayerDestroyed(const Ref<game::PlayerController>& player) override;
    void OnBombPlantError() override;
    void OnBombPlanting() override;
    void OnBombPlanted(const RoomPlayer& planter, float detonationDuration) override;
    void OnBombBeepSignal() override;
    void OnDetonated(const RoomPlayer& planter) override;
    void OnDefusingBomb() override;
    void OnDefused(const RoomPlayer& sapper, float timeLeft) override;
    void OnRemotePlayerSpawned(const Ref<game::PlayerController>& player) override;
    void VisitFields(FieldVisitor& visit) override;

protected:
    void InitWeapons() override;
    std::vector<WeaponId> GetWeaponIds() const override;
    std::vector<WeaponId> GetBuyableWeaponIds() const override;
    void InitManagers() override;
    void PostInitManagers() override;
    void InitZones() override;
    void InitViews() override;
    std::vector<Ref<HudComponentView>> GetHudComponents() const override;
    void RegisterSceneManagers(GameTemplatePool& pool) override;
    Routine InstantiateSceneManagers() override;
    GameStateRouter CreateStateRouter() override;
    void CreateStates(GameStateMachine& machine) override;

    void OnTeamSelected() override;
    void OnTeamChanged() override;
    bool CanSpawnPlayer() const override;
    void InstantiatePlayer(Team team, const SpawnPoint& point) override;
    void OnPlayerKilled(const HitEventArgs& kill) override;
    void OnOtherPlayerKilled(const HitEventArgs& kill) override;
    void OnPlayerAssist(const HitEventArgs& kill) override;
    void OnPlayerSuicide() override;
    Routine PlayerWasKilledRoutine(HitEventArgs kill, int takenDamage, int givenDamage) override;
    Routine PlayerSuicideRoutine() override;
    // Turns the camera down on the planted bomb.
    void OnNobodyToSpectate() override;

private:
    // Whether the player stands in a buy zone of their team. Exception "Invalid team state!" without a team.
    bool IsInBuyZone() const;
    bool CanTakeWeapon(WeaponId id) const;

    // Announces the first round, and the one that decides.
    void AnnounceRound();
    void SpawnOrSpectate();
    void StartSpectating();

    // Pays the player, up to the most that anybody can have.
    void AddMoney(int amount);
    // Whether another announcement may be made now, of those that can come in masses within some seconds.
    bool TakeAlertTurn();

    // Keeps what the player carries for their next spawn.
    void SaveWeapons(const game::PlayerController& player);

    // --- the steps of a spawn ---

    void SetSavedWeapons();
    void InitBomber();
    void GiveDefuseKit();
    void StartWeaponBuy();

    void InitBombSites();
    Ref<Sprite> GetPlayerStateIcon(const RoomPlayer& player) const;

    // Durations in seconds.
    int32_t _warmupTime = 0;
    int32_t _startingTime = 0;
    int32_t _roundStartingTime = 0;
    int32_t _roundRunningTime = 0;
    int32_t _roundEndingTime = 0;
    int32_t _statisticsTime = 0;
    float _weaponBuyTime = 0;
    float _whoKillViewTime = 0;

    int32_t _roundsCount = 0;
    int32_t _startMoney = 0;
    int32_t _maxMoney = 0;
    int32_t _winTeamReward = 0;
    // The money for the first loss, for each further one in a row, and at most.
    int32_t _lossReward = 0;
    int32_t _consecutiveLossReward = 0;
    int32_t _maxLossReward = 0;
    int32_t _bombPlantReward = 0;
    int32_t _bombDefusedReward = 0;
    int32_t _killPoints = 0;
    int32_t _assistancePoints = 0;
    int32_t _suicidePoints = 0;
    int32_t _bombPlantPoints = 0;
    int32_t _bombExplodesPoints = 0;
    int32_t _defusingBombPoints = 0;

    // The bomb's drawer, shared with the radar.
    const std::shared_ptr<DefuseBombDrawer> _radarBombDrawer;
    const std::shared_ptr<DefusePlantedBombDrawer> _plantedBombDrawer;
    Ref<Sprite> _bombSiteASprite;
    Ref<Sprite> _bombSiteBSprite;
    float _bombAlertInteval = 0;
    std::vector<DefuseGunTypeReward> _gunTypeRewards;
    std::vector<WeaponIdReward> _weaponIdRewards;
    WeaponId _defaultCtPistolId = WeaponId::USP;
    WeaponId _defaultTrPistolId = WeaponId::G22;
    DefuseSoundEvents _defuseSoundEvents;

    Ref<game::BombParameters> bombParameters;
    Ref<game::DefuseKitParameters> defuseKitParameters;
    std::map<GunType, int> gunTypeRewardMap;
    std::map<WeaponId, int> weaponIdRewardMap;
    std::vector<Ref<WeaponBuyZone>> ctBuyZones;
    std::vector<Ref<WeaponBuyZone>> trBuyZones;
    // The weapons that were saved, until the next spawn.
    std::vector<SavedWeapon> savedWeapons;
    // Whether the player's last life has ended with the line.
    bool hasLostLine = false;
    // When the last announcement of that kind was made, in engine time.
    float lastBombAlertTime = 0;
    // How many kills this client has heard of in this round, by the shooters' numbers; none of its own.
    std::map<int, int> heardKills;

    // Who comes back into the room hears all of its round again, and is paid once all the same: the round,
    // and the times of the plant, the detonation's plant and the defusal that were paid last.
    int paidRound = 0;
    double paidPlant = 0;
    double paidDetonation = 0;
    double paidDefusal = 0;
};

}  // namespace game
