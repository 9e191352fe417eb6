#pragma once

#include <functional>

#include "backend/rpc/orvex_event.h"
#include "backend/rpc/service.h"
#include "backend/services/matchmaking/lobby_events.h"
#include "engine/base/mutex.h"
#include "engine/base/task.h"

namespace game::schema::friends {
class PlayerFriend;
}
namespace game::schema::matchmaking {
class Lobby;
}

namespace game {

class MatchmakingRemoteEventListener;
class MatchmakingRemoteService;
class RpcClient;

class AlreadyInLobbyException : public OrvexException {
public:
    AlreadyInLobbyException() : OrvexException("Unsupported operation. Leave lobby first!") {}
};

class OutOfLobbyException : public OrvexException {
public:
    OutOfLobbyException() : OrvexException("Unsupported operation. Create/join lobby first!") {}
};

// The lobby that the signed-in player is in, one at most, and invites to lobbies. The back end decides over
// the lobby: an operation only asks, and the lobby here changes when its event arrives. Creating, joining and
// leaving are the exceptions; they are done when their task is.
class OrvexMatchmakingService : public OrvexService<OrvexMatchmakingService> {
public:
    using Lobbies = std::vector<std::shared_ptr<OrvexLobby>>;
    using Invites = std::vector<std::shared_ptr<const OrvexLobbyInvite>>;
    using Players = std::vector<std::shared_ptr<OrvexPlayer>>;

    explicit OrvexMatchmakingService(RpcClient& client);
    ~OrvexMatchmakingService() override;

    OrvexEvent<const NewPlayerJoinedEventArgs&> NewPlayerJoinedEvent;
    OrvexEvent<const NewSpectatorJoinedEventArgs&> NewSpectatorJoinedEvent;
    OrvexEvent<const LobbyPlayerTypeChangedEventArgs&> LobbyPlayerTypeChangedEvent;
    OrvexEvent<const NewPlayerInvitedEventArgs&> NewPlayerInvitedEvent;
    OrvexEvent<const NewSpectatorInvitedEventArgs&> NewSpectatorInvitedEvent;
    // PlayerLeftEvent and PlayerKickedEvent also tell the signed-in player that they are out; LobbyLeftEvent
    // doesn't come then.
    OrvexEvent<const PlayerLeftEventArgs&> PlayerLeftEvent;
    OrvexEvent<const PlayerKickedEventArgs&> PlayerKickedEvent;
    OrvexEvent<const PlayerRefusedEventArgs&> PlayerRefusedEvent;
    OrvexEvent<const PlayerRevokedEventArgs&> PlayerRevokedEvent;
    // Raised after CreateLobby, JoinLobby and LeaveLobby.
    OrvexEvent<const LobbyJoinedEventArgs&> LobbyJoinedEvent;
    OrvexEvent<const LobbyLeftEventArgs&> LobbyLeftEvent;
    OrvexEvent<> IncomingInvitesChangedEvent;
    OrvexEvent<> OutcomingInvitesChangedEvent;
    OrvexEvent<const ReceivedInviteEventArgs&> ReceivedInviteEvent;
    OrvexEvent<const LobbyNameChangedEventArgs&> LobbyNameChangedEvent;
    OrvexEvent<const LobbyJoinableChangedEventArgs&> LobbyJoinableChangedEvent;
    OrvexEvent<const LobbyTypeChangedEventArgs&> LobbyTypeChangedEvent;
    OrvexEvent<const LobbyOwnerChangedEventArgs&> LobbyOwnerChangedEvent;
    OrvexEvent<const LobbyMaxMembersChangedEventArgs&> LobbyMaxMembersChangedEvent;
    OrvexEvent<const LobbyMaxSpectatorsChangedEventArgs&> LobbyMaxSpectatorsChangedEvent;
    OrvexEvent<const LobbyDataChangedEventArgs&> LobbyDataChangedEvent;
    OrvexEvent<const LobbyGameServerChangedEventArgs&> LobbyGameServerChangedEvent;
    OrvexEvent<const LobbyPhotonGameChangedEventArgs&> LobbyPhotonGameChangedEvent;
    OrvexEvent<const LobbyChatMessageEventArgs&> LobbyChatMessageEvent;

    // Reading the lobby never waits for the network.
    std::shared_ptr<OrvexLobby> CurrentLobby() const;
    bool IsInLobby() const { return currentLobby.Get() != nullptr; }
    bool IsLobbyOwner() const;
    // Invites that were received and not answered, at most one to each lobby; and those that the player has
    // sent. Oldest first.
    Invites LobbyInvitesIncoming() const { return incoming; }
    Invites LobbyInvitesOutcoming() const { return outcoming; }

    // Creates or joins a lobby. AlreadyInLobbyException when the player is in one.
    Task<std::shared_ptr<OrvexLobby>> CreateLobby(const std::string& name, OrvexLobby::LobbyType type,
                                                  int32_t maxMembers, int32_t maxSpectators);
    Task<std::shared_ptr<OrvexLobby>> JoinLobby(const std::string& lobbyId);
    Task<> LeaveLobby();

    Task<> InviteMemberToLobby(const std::string& playerId);
    Task<> InviteSpectatorToLobby(const std::string& playerId);
    // Only the owner may take back what others have sent; nothing happens otherwise.
    Task<> RevokeInvitationToLobby(const std::string& playerId);
    // Nothing happens without an invite to this lobby.
    Task<> RefuseInvitationToLobby(const std::string& lobbyId);

    // Operations for the owner of the lobby. Nothing happens when the player isn't.
    Task<> KickFromLobby(const std::string& playerId);
    Task<> SetLobbyName(const std::string& name);
    Task<> SetLobbyType(OrvexLobby::LobbyType type);
    Task<> SetLobbyOwner(const std::string& playerId);
    Task<> SetLobbyMaxMembers(int32_t maxMembers);
    Task<> SetLobbyMaxSpectators(int32_t maxSpectators);
    Task<> SetLobbyJoinable(bool isJoinable);

    // Adds or replaces these entries; an empty value takes its key away.
    Task<> SetLobbyData(const std::map<std::string, std::string>& data);
    Task<> DeleteLobbyData(const std::vector<std::string>& keys);
    Task<> SendLobbyChatMsg(const std::string& msg);
    // Sets the room in which the lobby plays; none takes it away. The custom properties aren't sent.
    Task<> SetLobbyPhotonGame(const std::shared_ptr<const OrvexPhotonGame>& photonGame);
    Task<> ChangeLobbyPlayerType(LobbyPlayerType playerType);
    Task<> ChangeLobbyPlayerType(const std::string& playerId, LobbyPlayerType playerType);

    // Lobbies that meet all conditions. What is asked for from here on isn't kept up to date.
    Task<Lobbies> RequestLobbyList(const std::vector<OrvexFilter>& filters);
    Task<std::shared_ptr<OrvexLobby>> GetLobby(const std::string& lobbyId);
    Task<std::shared_ptr<OrvexPlayer>> GetLobbyOwner(const std::string& lobbyId);
    Task<Players> GetLobbyMembers(const std::string& lobbyId);

    void Load() override;
    void BindEvents() override;
    void UnbindEvents() override;
    void Unload() override;

private:
    void ListenToMembers();
    void ListenToInvites();
    void ListenToSettings();
    void OnPlayerJoined(const schema::friends::PlayerFriend& proto, LobbyPlayerType type);
    void OnPlayerInvited(const std::string& senderId, const schema::friends::PlayerFriend& proto,
                         LobbyPlayerType type);
    void OnReceivedInvite(const schema::friends::PlayerFriend& sender, const std::string& lobbyId,
                          LobbyPlayerType type);
    // Handlers run one after the other, and never while a lobby is being entered or left.
    template <class Handler>
    auto InOrder(Handler handler);

    // Asks to be let into a lobby, unless the player is in one.
    std::shared_ptr<OrvexLobby> Enter(const std::function<schema::matchmaking::Lobby()>& request);
    Task<> Invite(const std::string& playerId, LobbyPlayerType type);
    // Does nothing when the player doesn't own the lobby.
    Task<> AsOwner(std::function<void()> request);

    RpcClient& client;
    const std::unique_ptr<MatchmakingRemoteService> remote;
    const std::shared_ptr<MatchmakingRemoteEventListener> listener;

    // Held by whoever changes what follows, also while they wait for the back end to let the player in or
    // out. Never on the main thread, which only reads.
    Mutex ordering;
    Guarded<std::shared_ptr<OrvexLobby>> currentLobby;
    Guarded<Invites> incoming;
    Guarded<Invites> outcoming;
};

}  // namespace game
