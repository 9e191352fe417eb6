#pragma once

#include <map>
#include <memory>
#include <string>
#include <vector>

#include "core/rooms/photon_behavior.h"
#include "core/signal.h"
#include "core/world/base_zone.h"
#include "core/world/team.h"
#include "engine/sound/sound_event.h"
#include "match/end/final_phase.h"
#include "match/team_scores.h"
#include "matchdata/match_room_info.h"
#include "matchdata/player_score_comparer.h"
#include "matchdata/spawn_zone_registry.h"
#include "modes/game_mode.h"
#include "player/drops/weapon_drop_manager.h"
#include "player/hits/hit_listener.h"
#include "player/player_listener.h"
#include "player/ragdoll/ragdoll_settings.h"
#include "player/weapons/saved_weapon.h"

namespace game {

class AlertView;
class Camera;
class Canvas;
class ChatButton;
class Dialog;
class FinalHud;
class GameButtons;
class GameChatHud;
class GameHud;
class GameLogsView;
class GameTemplatePool;
class HudComponentView;
class KillCamera;
class KillLogView;
class LevelDefinition;
class LevelUpIndicator;
class MatchStateView;
class PauseButton;
class PauseHud;
class PersonalGameStatsView;
class PlayerControls;
class RadarButton;
class RadarView;
class ScreenshotView;
class SpectatorController;
class SpectatorHud;
class StatisticsButton;
class StatisticsView;
class TeamGameStatsView;
class TeamSelectHud;
class WeaponBuyButton;
class WeaponBuyHud;
class WeaponController;
class WeaponParameters;
class WhoKillView;
struct PlayerInputs;

// The game mode: the base of every mode's match controller. It builds what a match stands on, brings the
// player of this client into a team and into the level (spawn, respawn), counts what they do, and runs the
// states of the match.
//
// GameManager makes it and takes it through Init, InitNetwork and StartGame. A mode derives from it and
// changes single steps: each is a virtual operation, and an override calls its base unless it replaces the
// step. Nobody here decides for another client: each one does all this for its own player.
class GameController : public PhotonBehavior,
                       public IGameController,
                       public IGameListener,
                       public IWeaponDropListener,
                       public IHitListener,
                       public IPlayerListener {
public:
    // The least damage that makes somebody the assistant of a kill.
    static constexpr int AssistMinDamage = 41;

    // The controller of the match; missing outside of one, and before its Init.
    static const Ref<GameController>& Instance() { return *instance; }

    GameController();
    ~GameController() override;

    // --- what happens; listeners stay as long as the match ---

    // Raised once, at the end of Init.
    Signal<MatchRoomInfo> GameInitEvent;
    // The player leaves, however the match stands.
    Signal<GameExitEventArgs> GameExitEvent;
    // The match was played to its end.
    Signal<GameFinishedEventArgs> GameFinishedEvent;
    // Raised after it was counted that the player of this client was killed, has killed, or has helped to
    // kill.
    Signal<HitEventArgs> PlayerWasKilledEvent;
    Signal<HitEventArgs> PlayerKilledEvent;
    Signal<HitEventArgs> PlayerAssistEvent;

    // --- the way into the match, by GameManager, in this order ---

    // Builds the match. ArgumentNullException "level"; InvalidOperationException "GameController already
    // initialized" when another match is there. What a step throws comes out of the routine.
    Routine Init(Ref<LevelDefinition> level);
    // Makes the managers that all clients share. Called in a room whose match has begun, or by its master.
    Routine InitNetwork();
    void StartGame();

    // Begins the match, or goes on with it.
    void StartStateMachine();
    // Called when the client has lost the room and come back.
    virtual void OnReconnected();
    // Called when the room is lost.
    void StopStateMachine();
    // The present state; null before the first one.
    IGameState* GetCurrentState() const { return stateMachine ? stateMachine->CurrentState() : nullptr; }
    // The id of the present state of a match that has begun.
    uint8_t GetCurrentStateId() const;

    // --- what it is ---

    uint8_t MaxPlayers() const override { return _maxPlayers; }
    virtual int MaxTeamSize() const { return MaxPlayers() / 2; }
    bool FriendlyFireOn() const { return _friendlyFireOn; }
    const Ref<LevelDefinition>& Level() const { return level; }
    // The level's name. InvalidOperationException when the room has none.
    static std::string GetLevelName();
    static std::string GetGameModeName();
    // How players are ranked: on the scoreboard, and at the end.
    virtual std::shared_ptr<PlayerScoreComparer> GetPlayerComparer() const;

    // --- what is on the screen; there from Init on ---

    const Ref<game::GameHud>& GameHud() const { return gameHud; }
    const Ref<game::GameButtons>& GameButtons() const { return gameButtons; }
    const Ref<game::PlayerControls>& PlayerControls() const { return playerControls; }
    const Ref<game::FinalHud>& FinalHud() const { return finalHud; }
    const Ref<game::MatchStateView>& MatchStateView() const { return matchStateView; }
    // Shows the points of both teams, as the room has them.
    void RefreshTeamScores();
    // Closes whatever belongs to playing, for good: the last screens follow.
    void CloseScreens();
    // A handler for a screen's OpenStateChangedEvent: the player does nothing while it is open.
    Action<bool> DisableControlsHandler(const void* screen) const;

    // --- the player of this client ---

    // The player of this client in the room.
    RoomPlayer Player() const;
    // The player of this client in the level; missing while they are dead.
    const Ref<game::PlayerController>& PlayerController() const { return playerController; }
    bool IsPlayerAlive() const { return bool(playerController); }
    // When they spawned last, in engine time.
    float PlayerSpawnedTime() const { return playerSpawnedTime; }
    // Seconds since they first chose a team; 0 before.
    float GetPlayInGameTime() const;
    // The experience for their score so far.
    virtual int GetEarnedXp() const;

    // --- teams ---

    Team GetTeam() const;
    bool IsEnemyPlayer(const RoomPlayer& player) const;
    // Whether a player is of the same team. Two players without a team are teammates.
    bool IsTeammatePlayer(const RoomPlayer& player) const { return !IsEnemyPlayer(player); }
    // Whether a player is of the own lobby, or a friend.
    static bool IsFriendPlayer(const RoomPlayer& player);
    // The player's place in the team by their numbers, from 0 on: as all clients know it.
    int RankInTeam() const;
    virtual bool IsTeamSelectSupported() const { return true; }
    // Whether the player may join a side: it has no more players than the other one, not counting this one, or
    // a friend is there and opponents are still to come.
    bool CanChangeTeamTo(Team team) const;
    // Changes the team, whether or not they may.
    void ChangeTeamTo(Team team);
    // Joins the smaller team; Ct when they are equal.
    void ChangeTeamByRandom();

    // --- life and death ---

    // Spawns the player, in a state that allows it. Who is alive starts anew.
    virtual void SpawnPlayer();
    void DestroyPlayer();
    // Kills the player, as a suicide.
    void KillPlayer();
    void ToSpectateMode();
    // Ends the protection after a spawn, in so many seconds or now.
    void StartUntouchableTimer(float seconds);
    void EndUntouchable();

    // --- weapons ---

    // All weapons of the match, and those that can be bought.
    const std::vector<Ref<WeaponParameters>>& GetAllWeapons() const { return allWeapons; }
    const std::vector<Ref<WeaponParameters>>& GetSalableWeapons() const { return salableWeapons; }
    // A weapon of the match. KeyNotFoundException for one that it doesn't have.
    const Ref<WeaponParameters>& GetWeaponParameters(WeaponId id) const;
    // What the player carries.
    std::vector<Ref<WeaponParameters>> GetPlayerWeapons() const;
    // Gives the player a weapon, into their hand. A warning, and nothing else, while they aren't in the
    // level.
    void SetPlayerWeapon(WeaponId id);
    // Gives back a weapon that was saved. Exception "Unknown skin" for one of their own that they don't wear.
    void SetPlayerWeapon(const SavedWeapon& weapon);
    void SetPlayerWeaponConsole(WeaponId id);

    // Whether there is buying in this mode, and whether just now.
    virtual bool IsWeaponBuySupport() const = 0;
    virtual bool CanBuyWeapons() const = 0;
    virtual bool CanBuyWeapon(const Ref<WeaponParameters>& weapon) const;
    virtual void BuyWeapon(const Ref<WeaponParameters>& weapon);
    void ShowWeaponBuyHud();
    void HideWeaponBuyHud();
    // Allows buying from a moment of RoomClient::Time on, for so many seconds.
    void StartWeaponBuyTimer(double start, float duration);
    // Whether weapons can lie about.
    virtual bool IsWeaponDropSupport() const = 0;
    // Whether one of the weapons is a grenade.
    bool IsGrenadsSupported() const;

    // --- sounds of the mode, by their events' paths ---

    void LoadSound(const std::string& path);
    void PlaySound(const std::string& path);
    // A sound that was loaded. KeyNotFoundException before LoadSound.
    const SoundEvent& GetSoundDescription(const std::string& path) const;
    // How long a sound is, in seconds.
    float GetSoundLength(const std::string& path) const;

    // --- the end, by GameManager and the last states ---

    virtual Ref<Dialog> CreateConfirmExitDialog();
    // Called when the match is left. A second call does nothing.
    virtual void OnExitGame();
    void OnGameFinished();

    // --- hooks ---

    // Overrides do their own first, then call this one, which follows the master.
    void OnRoomPropertiesChanged(const RoomTable& changes) override;
    void OnPlayerPropertiesChanged(const RoomPlayer& player, const RoomTable& changes) override;
    void OnPlayerEntered(const RoomPlayer& player) override;
    void OnPlayerLeft(const RoomPlayer& player) override;
    void OnMasterSwitched(const RoomPlayer& master) override;
    void OnPlayerActivityChanged(const RoomPlayer& player) override;

    void OnGameInit() override;
    void OnGameFinishedState() override;
    void OnGameStateChanged(IGameState& state) override {}

    void OnPlayerSpawned(const Ref<game::PlayerController>& player) override;
    void OnPlayerDestroyed(const Ref<game::PlayerController>& player) override;
    void OnRemotePlayerSpawned(const Ref<game::PlayerController>& player) override;
    void OnRemotePlayerDestroyed(const Ref<game::PlayerController>& player) override {}

    void OnHitEvent(const HitEventArgs& hit) override;
    void OnSuicideEvent(const RoomPlayer& player) override;
    void OnWeaponDrop(const Ref<WeaponParameters>& weapon) override;
    void OnWeaponTake(const Ref<WeaponParameters>& weapon) override;

    void OnFrame() override;
    void OnRemoved() override;
    void VisitFields(FieldVisitor& visit) override;

protected:
    // --- steps of Init, in this order ---

    virtual void InitWeapons();
    // All weapons of the mode, and those for sale, in the order of the scoreboards and the buy menu. All are
    // for sale unless the mode says less.
    virtual std::vector<WeaponId> GetWeaponIds() const;
    virtual std::vector<WeaponId> GetBuyableWeaponIds() const { return GetWeaponIds(); }
    virtual void InitCameras();
    virtual void InitManagers();
    virtual void InitRagdolls();
    virtual RagdollSettings GetRagdollSettings() const { return {true, 3, true}; }
    // Parts (Player::Controller) that the mode adds to every player.
    virtual std::vector<const ClassInfo*> GetPlayerControllerTypes() const { return {}; }
    // The managers that all clients share, for RegisterTemplate. A mode adds its own after the base.
    virtual void RegisterSceneManagers(GameTemplatePool& pool);
    virtual void InitMovementModifiers();
    virtual void PostInitManagers() {}
    virtual void InitSpawnZones();
    virtual std::unique_ptr<SpawnZoneRegistry> CreateSpawnZoneRegistry() const;
    virtual void InitZones() {}

    virtual Routine InitHudRoutine();
    // Scenes that hold the screens.
    virtual std::string GetGameHudName() const { return "GameHud"; }
    virtual std::string GetGameChatHudName() const { return "GameChatHud"; }
    virtual std::string GetPauseHudName() const { return "PauseHud"; }
    virtual void InitMarkers();
    // Takes the views out of the HUD, then runs the steps below it.
    virtual void InitViews();
    virtual void InitWeaponBuy();
    virtual void InitStatistics();
    virtual void InitTeamSelect();
    virtual void InitPauseHud();
    virtual void InitPersonalStats();
    virtual void InitRadar();
    virtual void InitGameLogs();
    virtual void InitChat();
    virtual void InitHudComponents();
    // Views that follow the player whose eyes we look through.
    virtual std::vector<Ref<HudComponentView>> GetHudComponents() const;

    // --- InitNetwork ---

    // Makes what RegisterSceneManagers has registered. A mode adds its own after the base:
    //     co_yield GameController::InstantiateSceneManagers();
    //     co_yield BombManager::Instantiate();
    virtual Routine InstantiateSceneManagers();
    virtual void OnWeaponDropManagerCreated();
    virtual void OnRadarManagerCreated() {}
    virtual void OnChatManagerCreated();
    // Called by the master when a mode starts over: dropped weapons, grenades and the radar's sightings are
    // gone.
    virtual void ReCreateSceneManagers();

    // --- StartGame ---

    // Puts the camera above a spawn point, of Tr or of the player's team, where it waits.
    virtual void PlaceAtStartPoint();
    virtual void MovePlayerToSpawnPoint();
    virtual void InitHitListener();
    virtual void InitSpectator();
    // Called when there is nobody left to watch.
    virtual void OnNobodyToSpectate() {}
    void CreateStateMachine();
    virtual GameStateRouter CreateStateRouter() = 0;
    virtual void CreateStates(GameStateMachine& machine) = 0;

    // --- while it runs ---

    // Called in every frame in the room, once the states run.
    virtual void OnUpdate() {}
    // Called with what the player is about to do, in every frame in which they can; it may still be changed.
    virtual void OnPlayerInputs(PlayerInputs& inputs) {}
    virtual void OnTeamScoreChanged(Team team) {}
    // Called when the player of this client has their first team, and when they have another one.
    virtual void OnTeamSelected();
    virtual void OnTeamChanged();
    // Called when anybody has changed sides.
    virtual void OnPlayerTeamChanged(const RoomPlayer& player);

    virtual bool CanSpawnPlayer() const = 0;
    // Where to spawn: at one of the team's places.
    virtual SpawnPoint GetSpawnPoint() const;
    virtual void InstantiatePlayer(Team team, const SpawnPoint& point);
    virtual void GiveDefaultKnife();
    virtual Ref<WeaponController> GetLocalWeapon(WeaponId id) const;
    // The last step of a spawn: they have their knife.
    virtual void AfterPlayerSpawned(const Ref<game::PlayerController>& player) {}

    // Called for a hit by the player of this client. Of others one only hears: the operations with Other.
    virtual void OnLocalPlayerHit(const HitEventArgs& hit);
    virtual void OnPlayerKilled(const HitEventArgs& kill);
    virtual void OnOtherPlayerKilled(const HitEventArgs& kill) {}
    virtual void OnPlayerAssist(const HitEventArgs& kill);
    virtual void OnOtherPlayerAssist(const HitEventArgs& kill) {}
    // Called with what the killer did to the victim in this life, and the player of this client to the
    // killer.
    virtual void OnPlayerWasKilled(const HitEventArgs& kill, int takenDamage, int givenDamage);
    virtual void OnOtherPlayerWasKilled(const HitEventArgs& kill, int takenDamage, int givenDamage) {}
    virtual void OnPlayerSuicide();
    // What becomes of the player then, until they are back.
    virtual Routine PlayerWasKilledRoutine(HitEventArgs kill, int takenDamage, int givenDamage) = 0;
    virtual Routine PlayerSuicideRoutine() = 0;
    // The last step of these where everybody comes back: spawns them after the respawn time and so many
    // seconds, unless something else has brought them back.
    Routine RespawnRoutine(float extraSeconds = 0);
    // Parts of such routines: the view goes back from the body and flies to the killer; it only goes back.
    Routine ShowKillerRoutine(RoomPlayer killer);
    Routine ShowKillerTransformRoutine(Ref<Object> killer);

    // --- settings ---

    // The respawn time, for modes in which everybody comes back after a death, and the spawn protection, both
    // in seconds. Modes call the second one by different names, and visit it themselves.
    float _respawnTime = 0;
    float untouchableDuration = 0;
    FinalPhase finalPhase;

    // --- what the steps have made ---

    Ref<Camera> fpsCamera;
    Ref<Camera> mainCamera;
    Ref<game::SpectatorController> spectatorController;
    std::unique_ptr<SpawnZoneRegistry> spawnZones;
    TeamScores teamScores;
    // Whether the protection of this life is over.
    bool isUntouchableEnded = false;

    Ref<Canvas> hudCanvas;
    Ref<TeamGameStatsView> teamGameStatsView;
    Ref<PersonalGameStatsView> personalGameStatsView;
    Ref<AlertView> alertView;
    Ref<StatisticsButton> statisticsButton;
    Ref<StatisticsView> statisticsView;
    Ref<WeaponBuyButton> weaponBuyButton;
    Ref<KillLogView> killLogView;
    Ref<PauseButton> pauseButton;
    Ref<ScreenshotView> screenshotView;
    Ref<WhoKillView> whoKillView;
    Ref<RadarView> radarView;
    Ref<RadarButton> radarButton;
    Ref<ChatButton> chatButton;
    Ref<GameLogsView> gameLogsView;
    Ref<LevelUpIndicator> levelUpIndicator;
    Ref<WeaponBuyHud> weaponBuyHud;
    Ref<TeamSelectHud> teamSelectHud;
    Ref<PauseHud> pauseHud;
    Ref<GameChatHud> gameChatHud;
    Ref<SpectatorHud> spectatorHud;

private:
    // Makes what the managers need, one template in each frame: the loading screen moves meanwhile.
    Routine LoadTemplates();
    void SetCamerasEnabled(bool value);
    void InstantiateSceneObjects();
    void BindPlayerInputs();
    // --- what the buttons, the chat and the spectator controller tell ---
    void OnStatisticsButtonDown();
    void OnStatisticsButtonUp();
    void OnRadarButtonDown();
    void OnRadarButtonUp();
    void OnChatButtonDown();
    void OnChatMessage(const RoomPlayer& sender, const std::string& text, bool toAll);
    void OnPlayerMuteStateChanged(const RoomPlayer& player, bool isMuted);
    void OnSpectatorModeChanged(bool isOn);
    void OnSpectatedPlayerChanged(const RoomPlayer& player);
    // Whether the HUD is there: players come and go while it is still being made.
    bool IsHudReady() const { return bool(gameLogsView); }
    // Called when players have come or gone.
    void RefreshPlayers();
    void LogKill(const HitEventArgs& kill, const RoomPlayer& assistant);
    // Tells the player's health to somebody who came, or came back.
    void TellHealth() const;
    // Called by a new master: what a lying one has done ends with them.
    void PutMatchRight();
    // Called when the room's properties have changed: stays in this level when they name none that is there.
    void KeepLevel();
    // Kills whoever has fallen out of the level, as by their own hand.
    void EndFall();
    Routine UntouchableTimerRoutine(float seconds);
    Routine WeaponBuyCoroutine(double start, float duration);

    bool _friendlyFireOn = false;
    uint8_t _maxPlayers = 0;
    uint8_t _ctPoolSize = 5;
    uint8_t _trPoolSize = 5;
    float _levelUpXpMultiplier = 0;

    std::unique_ptr<GameStateMachine> stateMachine;
    RoutineHandle stateRoutine;
    Ref<LevelDefinition> level;
    Ref<KillCamera> killCamera;
    std::shared_ptr<GameTemplatePool> templatePool;

    std::vector<Ref<WeaponParameters>> allWeapons;
    std::vector<Ref<WeaponParameters>> salableWeapons;
    std::map<WeaponId, Ref<WeaponParameters>> weaponsById;
    std::map<std::string, SoundEvent> sounds;
    // The frame in which each sound was played last.
    std::map<std::string, int> soundFrames;

    // The player's last death, up to their next life or until they watch somebody else: both take the camera.
    RoutineHandle deathRoutine;
    RoutineHandle weaponBuyRoutine;
    RoutineHandle untouchableRoutine;
    // When the player first chose a team, and when they spawned last, in engine time; 0 until then.
    float teamSelectedTime = 0;
    float playerSpawnedTime = 0;
    bool hasExited = false;
    Ref<game::PlayerController> playerController;
    // Where the player stood last.
    Vector3 foothold;

    Ref<game::GameHud> gameHud;
    Ref<game::GameButtons> gameButtons;
    Ref<game::PlayerControls> playerControls;
    Ref<game::FinalHud> finalHud;
    Ref<game::MatchStateView> matchStateView;

    static inline ClientLocal<Ref<GameController>> instance;
};

}  // namespace game
