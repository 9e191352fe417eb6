#pragma once

#include <functional>

#include "backend/services/player/player_status.h"
#include "engine/base/client.h"
#include "engine/base/task.h"
#include "engine/objects/component.h"
#include "net/game_search.h"

namespace game {

class ChatMessagesView;
class WaitForNextGameView;

// The way from match to match: brings the player from one that is over into the next one, without the menu.
// Lives in the scene of the match, and is given up with it.
//
// For some matches in a row everybody of a room goes on together, into a room whose name they all know. After
// the last one they look for a match anew: alone, or with their lobby, whose owner does that for all.
class NextGameSearch : public Component {
public:
    // The state of the search, which is tried once. After a failure the player stays, and can leave.
    enum class State { None, InProgress, Canceled, Exception };

    void Init(const Ref<WaitForNextGameView>& newView, const Ref<ChatMessagesView>& newChat,
              int maxSessionId);
    State SearchState() const { return state; }
    // Whether another match follows with the same players.
    bool HasNextSession() const { return hasNextSession; }
    // Goes on. Members of a lobby only wait for its owner, and may be asked again and again.
    void Start();

    // The room into which the player went last with their lobby: nobody is taken there twice.
    static inline ClientLocal<std::string> LastFollowed;

private:
    void BeginSearch();
    // Into the match that the lobby's owner has found, else into the next room of all who are here.
    void GoOnTogether(std::shared_ptr<const OrvexPhotonGame> found = nullptr);
    void FindNewGame();
    Task<> Search(std::function<Task<>()> search);
    Task<> MeetInNextRoom(CreateGameOptions options, std::shared_ptr<const OrvexPhotonGame> found);
    Task<bool> JoinRoom(std::string where, std::string roomName);
    Task<> FindRoom(FindGameFilter filter);
    void OnMatchmakingFailed(const std::exception& failure);
    // Enters the match of the room in which the client is now; not when the player has left meanwhile.
    void EnterGame();
    Routine CancelSearchOnExit();

    Ref<WaitForNextGameView> view;
    Ref<ChatMessagesView> chat;
    State state = State::None;
    // Whether a search is under way; after a success none is, and the state stays.
    bool isSearching = false;
    CancellationSource cancellation;

    // The region of the room that is left.
    std::string region;
    std::string nextRoomId;
    Ref<GameMode> gameMode;
    Ref<LevelDefinition> nextLevel;
    SandboxFilter sandboxFilter{};
    // The number of the next match, in the row that these players play.
    int sessionNumber = 0;
    bool hasNextSession = false;
};

}  // namespace game
