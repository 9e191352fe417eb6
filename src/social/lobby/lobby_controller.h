#pragma once

#include <optional>

#include "backend/services/matchmaking/lobby_events.h"
#include "net/game_search.h"
#include "play/play_button.h"
#include "social/lobby/lobby_chat.h"
#include "social/lobby/lobby_members_view.h"
#include "social/lobby/lobby_type_views.h"
#include "ui/tabs/tab_controller.h"

namespace game {

class OrvexMatchmakingService;

// The player's lobby (party): who is in it, what they say and what they play. All of it is the matchmaking
// service's, and is shown as that tells.
//
// The owner's client looks for a match and tells the others of its room; every client follows into that. The
// lobby takes only those meanwhile who are invited: the members know by that that a search is under way.
class LobbyController : public TabController<LobbyController> {
public:
    // Called when the player has just come in: greets them, tells the others their badge, and joins in when
    // these search or play already.
    void OnLobbyJoinedEvent();
    // Shows whether there is a lobby, who owns it, and who is in it.
    void RefreshLobbyState();
    // Called when the player has been in there before, and comes back from a match.
    void ResumeLobby();

    const Ref<LobbyPlayButton>& PlayButton() const { return _playButton; }

    void Init() override;
    void OnRemoved() override;
    void VisitFields(FieldVisitor& visit) override;

protected:
    void OnOpen() override;
    void OnClose() override;

private:
    using Server = game::PlayButton::Server;
    using Options = game::PlayButton::Options;

    // Gives each event of the service that this screen listens to, with its listener.
    template <class F>
    void EachListener(F&& each);

    void RefreshMembers();
    void RefreshToolbar();
    // Shows what is to be played, if anything has been chosen.
    void ShowPlayOptions();
    template <class... Args>
    void Warn(const Term& text, const Args&... arguments);
    void TellFailure(const std::exception_ptr& failure);

    // Runs an action on the lobby and returns whether it has gone well. A failure is told in the chat.
    Task<bool> RunLobbyAction(Task<> action);
    Task<> SendChatMessage(std::string text);
    void SetGameMode(const std::string& gameMode, const std::vector<std::string>& levels);
    void OnPlayOptionsSelected(Options options);
    void OnLobbyTypeSelectHandler();
    void SetLobbyType(OrvexLobbyType type);

    void OnNewPlayerJoined(const NewPlayerJoinedEventArgs& args);
    void OnNewSpectatorJoined(const NewSpectatorJoinedEventArgs&) { RefreshMembers(); }
    void OnNewPlayerInvited(const NewPlayerInvitedEventArgs& args);
    void OnNewSpectatorInvited(const NewSpectatorInvitedEventArgs&) { RefreshMembers(); }
    void OnPlayerLeft(const PlayerLeftEventArgs& args);
    void OnPlayerKickedEvent(const PlayerKickedEventArgs& args);
    void OnPlayerRefused(const PlayerRefusedEventArgs& args);
    void OnPlayerRevoked(const PlayerRevokedEventArgs& args);
    void OnLobbyOwnerChanged(const LobbyOwnerChangedEventArgs& args);
    void OnLobbyDataChangedEvent(const LobbyDataChangedEventArgs& args);
    void OnLobbyTypeChanged(const LobbyTypeChangedEventArgs&);
    void OnLobbyMaxMembersChanged(const LobbyMaxMembersChangedEventArgs&) { RefreshMembers(); }
    void OnLobbyChatMessage(const LobbyChatMessageEventArgs& args);
    void OnLobbyJoinableChangedEvent(const LobbyJoinableChangedEventArgs& args);
    void OnLobbyPhotonGameChangedEvent(const LobbyPhotonGameChangedEventArgs& args);

    // --- the search, in lobby_search.cpp ---

    struct Search {
        Search() {}
        CancellationSource cancellation;
        // Whether strangers play there too, so that members may come and go.
        bool isPublic = false;
    };
    Task<> StartMatchmaking(Server server, Options playOptions);
    // Looks for a match and returns whether there is one now, of which the lobby knows.
    Task<bool> SearchGame(Server server, PlayOptions playOptions);
    Task<GameSearchResult> SearchGameAsync(Server server, PlayOptions playOptions);
    // Joins the others when they search or play already.
    void CatchUp();
    // Goes into the room that the owner has found.
    Task<> FollowOwner(std::shared_ptr<const OrvexPhotonGame> game);
    // Ends the search, because the lobby has changed.
    void CancelMatchmaking();
    Task<> EnsureLobbyJoinable();
    // Whether all members have this version. Tells of those who couldn't play with the owner.
    bool CheckMembersVersion();

    // A button outside of this object: it is what one sees in place of the lobby.
    Ref<Button> _createLobbyButton;
    Ref<LobbyMembersView> _lobbyMembersView;
    Ref<LobbySpectatorsView> _lobbySpectatorsView;
    Ref<LobbyChat> _lobbyChat;
    Ref<LobbyToolbar> _lobbyToolbar;
    Ref<Button> _leaveButton;
    Ref<LobbyTypeSelectDialog> _lobbyTypeSelectDialog;
    Ref<LobbyPlayButton> _playButton;

    Ref<OrvexMatchmakingService> service;
    // The search, from the owner's press until it has ended without a match.
    std::optional<Search> search;
};

}  // namespace game
