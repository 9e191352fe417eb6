#pragma once

#include <functional>

#include "backend/services/matchmaking/lobby_events.h"
#include "engine/base/task.h"
#include "engine/objects/component.h"
#include "net/game_search.h"

namespace game {

class ChatMessagesView;
class WaitForNextGameView;

// Brings the player from a match that is over into the next one, without the menu. Lives in the scene of the
// match, and is given up with it.
//
// For some matches in a row everybody of a room goes on together. After the last one they look for a match
// anew: alone, or with their lobby, whose owner does that for all.
class NextGameSearch : public Component {
public:
    // It is tried once. After a failure the player stays, and can leave.
    enum class State { None, InProgress, Canceled, Exception };

    void Init(const Ref<WaitForNextGameView>& newView, const Ref<ChatMessagesView>& newChat,
              int maxSessionId);
    State SearchState() const { return state; }
    // Another match follows with the same players.
    bool HasNextSession() const { return hasNextSession; }
    // Goes on. The members of a lobby only wait, and may be asked again and again.
    void Start();

    void OnRemoved() override;

private:
    void BeginSearch();
    void FindNewGame();
    Task<> Search(std::function<Task<>()> search);
    Task<> MeetInNextRoom(CreateGameOptions options);
    Task<bool> JoinNextRoom(std::string roomName);
    Task<> FindRoom(FindGameFilter filter);
    Task<> JoinLobbyGame(std::shared_ptr<const OrvexPhotonGame> found);
    void OnLobbyPhotonGameChanged(const LobbyPhotonGameChangedEventArgs& args);
    void OnMatchmakingFailed(const std::exception& failure);
    // Into the match of the room in which the client is now; not when the player has left meanwhile.
    void EnterGame();
    Routine CancelSearchOnExit();

    Ref<WaitForNextGameView> view;
    Ref<ChatMessagesView> chat;
    State state = State::None;
    // A search is under way; after a success none is, and the state stays.
    bool isSearching = false;
    CancellationSource cancellation;

    // Of the room that is left.
    std::string region;
    std::string nextRoomId;
    Ref<GameMode> gameMode;
    Ref<LevelDefinition> nextLevel;
    SandboxFilter sandboxFilter{};
    int sessionNumber = 0;
    bool hasNextSession = false;
};

}  // namespace game
