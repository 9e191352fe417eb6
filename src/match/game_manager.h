#pragma once

#include <functional>
#include <optional>
#include <string>
#include <vector>

#include "core/rooms/photon_network_extension.h"
#include "engine/base/client.h"
#include "engine/base/task.h"
#include "engine/objects/component.h"
#include "matchdata/player_attributes.h"

namespace game {

class GameController;
class GameMode;
class LevelDefinition;
class LevelLoadingView;
class ReconnectDialog;
class Room;
class TutorialView;

// Takes the client from a room into the match that is played there, and back out of it. Stands in the scene
// "Game", which holds everything of a match.
//
//     const GameSearchResult found = co_await PhotonMatchmaker::Find(region, filter);
//     GameManager::InitGame(attributes, [](bool isFinished, const std::string& error) {
//         Scenes::Load(SceneNames::MainScene);
//         ...
//     });
//
// Whatever happens in between, the handler is called once, and the client is out of its room by then.
class GameManager : public Component, public RoomListener {
public:
    // Whether the match was played to its end; a text for the player when something went wrong, else empty.
    // The scene "Game" is still loaded.
    using GameExitHandler = std::function<void(bool isFinished, const std::string& error)>;

    // Enters the match of the room that the client is in. ArgumentNullException "exitHandler".
    static void InitGame(const PlayerAttributes& playerAttr, GameExitHandler exitHandler);
    // The manager of the match. InvalidOperationException "Are you in game?" when there is none.
    static const Ref<GameManager>& Instance();
    static bool InGame() { return bool(*instance); }

    // The level and the mode of the room. Both throw when it names none that can be played.
    static Ref<LevelDefinition> GetLevel();
    static Ref<GameMode> GetGameMode();

    // --- ways out; a second one changes nothing ---

    // Leaves the match, with a text for the player, or without.
    void ExitGame(const std::string& error = {});
    // Called when the match has come to its end.
    void GameFinished();
    // Leaves the match if the player says yes to a question.
    void ExitGameWithConfirm();
    // True once the match was left, false when the player stays.
    Task<bool> ExitGameWithConfirmAsync();
    // Adds a routine that runs before the match is left, whichever way, in the order of adding. The player
    // doesn't wait longer than 10 seconds for each.
    void AddGameExitHandler(Routine routine) { exitRoutines.push_back(std::move(routine)); }

    // --- ways on ---

    // Loads the match of the same room again: its level is another one now.
    void ReloadLevel() { ReinitGame(); }
    // Loads the match of whatever room the client is in.
    static void ReinitGame();
    // Looks for the lost room for 20 seconds, then leaves the match.
    void Reconnect();
    // Hands the master's part over, if there is anybody to take it.
    void ChangeMasterClientifAvailble();

    void OnConnectionFailed(DisconnectCause cause) override;
    void OnCreate() override;
    void OnRemoved() override;
    // A player who looks at something else (another app) keeps nobody waiting.
    void OnPause(bool paused) override;
    // Leaves the match to the others when the window is closed.
    void OnQuit() override;
    void VisitFields(FieldVisitor& visit) override;

private:
    // What outlasts the scene.
    struct Entry {
        std::optional<PlayerAttributes> attributes;
        GameExitHandler exitHandler;
    };
    static inline ClientLocal<Entry> entry;
    static inline ClientLocal<Ref<GameManager>> instance;

    void Start();
    // Goes back to where the player came from, with what happened.
    void Fail(const std::exception& failure);
    static void ConfigureNetwork();
    void PlayGameMusic();
    void ApplyPlayerAttributes();
    // Tells friends in which room they can join the player; in none once the match is left.
    static Task<> TellFriends(std::shared_ptr<Room> room);
    Routine LoadLevelRoutine();
    Routine LoadLevel();
    void UnloadPictures();
    Routine WaitForGameRoutine();
    Routine WatchStartRoutine();
    void FinishLoading();
    void ShowTutorialOnce();
    void StartExpectedUsersCleanup();
    Routine ExpectedUsersCleanupRoutine();
    Task<> ExitGameAsync(bool isFinished, std::string error);
    Task<> ReconnectAsync();
    static void InvokeExitHandler(bool isFinished, const std::string& error);

    Ref<LevelLoadingView> _loadingView;
    Ref<TutorialView> _tutorialView;
    Ref<ReconnectDialog> _reconnectDialog;
    // Pictures whose names contain one of these are given up before a level loads.
    std::vector<std::string> _unloadAtlas;

    Ref<GameMode> gameMode;
    Ref<LevelDefinition> level;
    Ref<GameController> controller;
    std::vector<Routine> exitRoutines;
    DisconnectCause lastCause{};
    // Whether the states run, but for the time in which a lost room is looked for.
    bool isPlaying = false;
    bool isLeaving = false;
};

}  // namespace game
