/*
 * Keeps the signed-in player's current lobby and the invites sent and received, in step with the
 * back end. Requests go out through the remote service as asynchronous tasks, while the listener's
 * handlers apply what the back end reports and then raise the game's events. Creating, joining and
 * leaving change the current lobby themselves; the setters only send a request, and the lobby
 * changes when the matching event arrives. Handlers and those three operations share the ordering
 * lock, so an event waits until a lobby being entered is in place. BindEvents must be called
 * before any handler can run.
 */
#include "backend/services/matchmaking/orvex_matchmaking_service.h"

#include <algorithm>

#include "backend/rpc/orvex_player_api.h"
#include "backend/rpc/remote/matchmaking_remote_event_listener.h"
#include "backend/rpc/remote/matchmaking_remote_service.h"
#include "backend/services/friends/friend_mapper.h"
#include "backend/services/matchmaking/lobby_mapper.h"
#include "backend/services/player/orvex_player_service.h"
#include "backend/services/player/player_mapper.h"
#include "backend/services/unix_time.h"

namespace game {

using schema::friends::PlayerFriend;
using Invites = OrvexMatchmakingService::Invites;
using InvitePtr = std::shared_ptr<const OrvexLobbyInvite>;

namespace {

// Both predicates below hold a reference to the id, so they must be used up while the caller's
// string is alive.
auto ToLobby(const std::string& id) {
    return [&id](const InvitePtr& invite) { return invite->LobbyId == id; };
}
// The friend is the sender in an incoming invite and the invited player in an outcoming one, so
// the same predicate serves both lists with a different meaning.
auto WithPlayer(const std::string& id) {
    return [&id](const InvitePtr& invite) { return invite->Friend->Id == id; };
}

// Gives whether there were any.
template <class Which>
bool RemoveInvites(Guarded<Invites>& list, Which which) {
    Invites next = list;
    // Without a match the list isn't written, and callers can use the result to skip their changed
    // event.
    if (!std::erase_if(next, which)) return false;
    list = std::move(next);
    return true;
}

// The new one comes last, in place of others like it.
template <class Which>
void ReplaceInvite(Guarded<Invites>& list, Which which, InvitePtr invite) {
    Invites next = list;
    // With invites for players A and B in the list, a new one for A gives B, A: the old entry goes
    // and the new one is appended.
    std::erase_if(next, which);
    next.push_back(std::move(invite));
    list = std::move(next);
}

bool IsMe(const std::string& playerId) {
    const std::shared_ptr<OrvexPlayer> me = OrvexPlayerService::Instance()->Player;
    // With no player signed in, nobody counts as me.
    return me && me->Id == playerId;
}

// Looks among members and spectators alike, and throws where GetLobbyAny would give null, for
// handlers that can't go on without the player.
std::shared_ptr<OrvexFriend> GetPlayer(const OrvexLobby& lobby, const std::string& id) {
    if (const std::shared_ptr<OrvexFriend> player = lobby.GetLobbyAny(id)) return player;
    throw KeyNotFoundException("Player " + id + " isn't in the lobby");
}

// An answer to an unknown invite isn't about this lobby. One that knows of no invites at all lets it pass,
// and gives none.
std::shared_ptr<OrvexFriend> TakeInvited(OrvexLobby& lobby, const std::string& id) {
    const std::shared_ptr<OrvexFriend> invited = lobby.GetLobbyAnyInvite(id);
    // If only A is invited, an answer about B throws and changes nothing. If both invite lists are
    // empty, the same answer passes and the result is null, which the callers hand on in their
    // events.
    if (!invited && !(lobby.LobbyMemberInvites.Get().empty() && lobby.LobbySpectatorInvites.Get().empty())) {
        throw KeyNotFoundException("Player " + id + " isn't invited to the lobby");
    }
    lobby.RemoveLobbyAnyInvite(id);
    return invited;
}

}  // namespace

OrvexMatchmakingService::OrvexMatchmakingService(RpcClient& client)
    : client(client),
      remote(std::make_unique<MatchmakingRemoteService>(&client)),
      listener(std::make_shared<MatchmakingRemoteEventListener>()) {
    // This only fills in the handlers; the client doesn't know the listener until BindEvents.
    ListenToMembers();
    ListenToInvites();
    ListenToSettings();
}

OrvexMatchmakingService::~OrvexMatchmakingService() = default;

void OrvexMatchmakingService::Load() {
    // The request comes first, so if it throws, the present state stays as it was.
    const auto invites = LobbyInviteMapper().ToOriginalList(remote->GetInvitesToLobby());
    // An operation of the last session may have ended after it.
    Unload();
    incoming = Invites(invites.begin(), invites.end());
}

void OrvexMatchmakingService::BindEvents() {
    client.AddEventListener(listener);
}
void OrvexMatchmakingService::UnbindEvents() {
    client.RemoveEventListener(listener);
}

void OrvexMatchmakingService::Unload() {
    currentLobby = nullptr;
    incoming = Invites();
    // Nothing is loaded for sent invites, so this list starts empty and is filled from events.
    outcoming = Invites();
}

// Wraps a handler so that it runs with the ordering lock held. The game's events are raised inside
// it too, so a subscriber that takes long holds up later handlers and any operation that needs the
// lock.
template <class Handler>
auto OrvexMatchmakingService::InOrder(Handler handler) {
    return [this, handler](const auto&... params) {
        const Lock lock(ordering);
        handler(params...);
    };
}

void OrvexMatchmakingService::ListenToMembers() {
    listener->OnNewPlayerJoinedLobby =
        InOrder([this](const PlayerFriend& player) { OnPlayerJoined(player, LobbyPlayerType::Member); });
    listener->OnNewSpectatorJoinedLobby =
        InOrder([this](const PlayerFriend& player) { OnPlayerJoined(player, LobbyPlayerType::Spectator); });
    listener->OnLobbyPlayerTypeChanged =
        InOrder([this](const std::string& id, schema::matchmaking::LobbyPlayerType proto) {
            const LobbyPlayerType type = LobbyPlayerTypeMapper::ToOriginal(proto);
            const std::shared_ptr<OrvexLobby> lobby = CurrentLobby();
            // An unknown id moves nobody, but the event below is still raised with the id and the
            // type.
            if (const std::shared_ptr<OrvexFriend> player = lobby->GetLobbyAny(id)) {
                if (type == LobbyPlayerType::Member) {
                    // The player is added to the new list before leaving the old one, so they are
                    // in at least one of them throughout. A repeated event does no harm, since Add
                    // skips a player who is there and Remove ignores one who isn't.
                    lobby->AddLobbyMember(player);
                    lobby->RemoveLobbySpectator(id);
                } else {
                    lobby->AddLobbySpectator(player);
                    lobby->RemoveLobbyMember(id);
                }
            }
            LobbyPlayerTypeChangedEvent.Invoke({id, type});
        });
    listener->OnPlayerLeftLobby = InOrder([this](const std::string& id) {
        const std::shared_ptr<OrvexLobby> lobby = CurrentLobby();
        // The player is fetched before the removal because the event needs them afterwards. An id
        // that isn't in the lobby throws here, before anything has changed.
        const std::shared_ptr<OrvexFriend> player = GetPlayer(*lobby, id);
        lobby->RemoveLobbyAny(id);
        // The local pointer keeps the lobby alive for the rest of the handler. Subscribers already
        // find no current lobby when they hear that the signed-in player has left.
        if (IsMe(id)) currentLobby = nullptr;
        PlayerLeftEvent.Invoke({player});
    });
    listener->OnPlayerKickedFromLobby =
        InOrder([this](const std::string& initiatorId, const std::string& id) {
            const std::shared_ptr<OrvexLobby> lobby = CurrentLobby();
            // The initiator may be null when they aren't in the lobby; only the kicked player has
            // to be found.
            const std::shared_ptr<OrvexFriend> initiator = lobby->GetLobbyAny(initiatorId);
            const std::shared_ptr<OrvexFriend> player = GetPlayer(*lobby, id);
            lobby->RemoveLobbyAny(id);
            if (IsMe(id)) {
                currentLobby = nullptr;
                // The sent invites belong to the lobby that the player has just lost.
                outcoming = Invites();
            }
            PlayerKickedEvent.Invoke({initiator, player});
        });
    listener->OnLobbyChatMessage = InOrder([this](const std::string& senderId, const std::string& message) {
        // The time is taken on this machine when the message arrives, as the event brings none. No
        // current lobby is needed here.
        LobbyChatMessageEvent.Invoke({{senderId, message, OrvexPlayerApi::GetTimeInMilliseconds()}});
    });
}

void OrvexMatchmakingService::OnPlayerJoined(const PlayerFriend& proto, LobbyPlayerType type) {
    const std::shared_ptr<OrvexFriend> player = FriendMapper().ToOriginal(proto);
    // This comes before the lobby lookup, so the sent invite is dropped even if CurrentLobby
    // throws. The changed event is raised only if there was one.
    if (RemoveInvites(outcoming, WithPlayer(player->Id))) OutcomingInvitesChangedEvent.Invoke();
    const std::shared_ptr<OrvexLobby> lobby = CurrentLobby();
    if (type == LobbyPlayerType::Member) {
        lobby->AddLobbyMember(player);
        // The invite list is updated before the event, so a subscriber doesn't see the new member
        // as still invited as a member.
        lobby->RemoveLobbyMemberInvite(player->Id);
        NewPlayerJoinedEvent.Invoke({player});
    } else {
        lobby->AddLobbySpectator(player);
        lobby->RemoveLobbySpectatorInvite(player->Id);
        NewSpectatorJoinedEvent.Invoke({player});
    }
}

void OrvexMatchmakingService::ListenToInvites() {
    listener->OnNewPlayerInvitedToLobby =
        InOrder([this](const std::string& senderId, const PlayerFriend& player) {
            OnPlayerInvited(senderId, player, LobbyPlayerType::Member);
        });
    listener->OnNewSpectatorInvitedToLobby =
        InOrder([this](const std::string& senderId, const PlayerFriend& player) {
            OnPlayerInvited(senderId, player, LobbyPlayerType::Spectator);
        });
    listener->OnReceivedInviteToLobby =
        InOrder([this](const PlayerFriend& sender, const std::string& lobbyId) {
            OnReceivedInvite(sender, lobbyId, LobbyPlayerType::Member);
        });
    listener->OnReceivedSpectatorInviteToLobby =
        InOrder([this](const PlayerFriend& sender, const std::string& lobbyId) {
            OnReceivedInvite(sender, lobbyId, LobbyPlayerType::Spectator);
        });
    listener->OnRefuseInviteToLobby =
        InOrder([this](const std::string& senderId, const std::string& invitedId) {
            const std::shared_ptr<OrvexLobby> lobby = CurrentLobby();
            // This throws for an unknown invite before the sent invites are touched, so such an
            // answer leaves both lists alone.
            const std::shared_ptr<OrvexFriend> invited = TakeInvited(*lobby, invitedId);
            RemoveInvites(outcoming, WithPlayer(invitedId));
            OutcomingInvitesChangedEvent.Invoke();
            PlayerRefusedEvent.Invoke({lobby->GetLobbyAny(senderId), invited});
        });
    listener->OnRevokeInviteToLobby =
        InOrder([this](const std::string& senderId, const std::string& invitedId) {
            // The same event reaches the invited player, who needs no current lobby for it, and
            // those in the lobby. It carries no lobby id, so the received invites are matched by
            // their sender.
            if (IsMe(invitedId)) {
                RemoveInvites(incoming, WithPlayer(senderId));
                IncomingInvitesChangedEvent.Invoke();
                return;
            }
            const std::shared_ptr<OrvexLobby> lobby = CurrentLobby();
            const std::shared_ptr<OrvexFriend> invited = TakeInvited(*lobby, invitedId);
            PlayerRevokedEvent.Invoke({lobby->GetLobbyAny(senderId), invited});
        });
}

void OrvexMatchmakingService::OnPlayerInvited(const std::string& senderId, const PlayerFriend& proto,
                                              LobbyPlayerType type) {
    const std::shared_ptr<OrvexLobby> lobby = CurrentLobby();
    // The sender must be a member; for anyone else this throws before any list changes.
    const std::shared_ptr<OrvexFriend> sender = lobby->GetLobbyMember(senderId);
    const std::shared_ptr<OrvexFriend> player = FriendMapper().ToOriginal(proto);
    // The type counts as well. A second member invite to the same player leaves the first with its
    // time, while a spectator invite after a member one isn't known and replaces it.
    const bool isKnown = std::ranges::any_of(outcoming.Get(), [&](const InvitePtr& invite) {
        return invite->Friend->Id == player->Id && invite->PlayerType == type;
    });
    // Only invites from the local player are listed as sent; those of other members show up in the
    // lobby's invite lists alone.
    if (sender->IsLocal() && !isKnown) {
        ReplaceInvite(outcoming, WithPlayer(player->Id),
                      std::make_shared<OrvexLobbyInvite>(
                          OrvexLobbyInvite{lobby->Id, player, type, UnixMilliseconds()}));
        OutcomingInvitesChangedEvent.Invoke();
    }
    if (type == LobbyPlayerType::Member) {
        // Taking the player off the other list keeps them invited in one role at a time, the
        // latest one.
        lobby->RemoveLobbySpectatorInvite(player->Id);
        lobby->AddLobbyMemberInvite(player);
        NewPlayerInvitedEvent.Invoke({sender, player});
    } else {
        lobby->RemoveLobbyMemberInvite(player->Id);
        lobby->AddLobbySpectatorInvite(player);
        NewSpectatorInvitedEvent.Invoke({sender, player});
    }
}

void OrvexMatchmakingService::OnReceivedInvite(const PlayerFriend& sender, const std::string& lobbyId,
                                               LobbyPlayerType type) {
    // The player was joining this lobby when the invite was sent.
    const std::shared_ptr<OrvexLobby> lobby = currentLobby;
    // The lock makes this check reliable: an invite that arrives while JoinLobby waits for its
    // answer is handled once currentLobby is set.
    if (lobby && lobby->Id == lobbyId) return;
    const auto invite = std::make_shared<OrvexLobbyInvite>(
        OrvexLobbyInvite{lobbyId, FriendMapper().ToOriginal(sender), type, UnixMilliseconds()});
    // One invite is kept for each lobby. If A and then B invite the player to the same lobby, only
    // B's remains, at the end of the list.
    ReplaceInvite(incoming, ToLobby(lobbyId), invite);
    IncomingInvitesChangedEvent.Invoke();
    ReceivedInviteEvent.Invoke({invite});
}

// Each of these handlers writes the lobby first and raises its event second, so a subscriber that
// reads the lobby finds the new value. Without a current lobby, CurrentLobby throws and no event
// is raised.
void OrvexMatchmakingService::ListenToSettings() {
    listener->OnLobbyOwnerChanged = InOrder([this](const std::string& ownerId) {
        const std::shared_ptr<OrvexLobby> lobby = CurrentLobby();
        // If the new owner isn't a member, this throws, so the old owner stays and the event isn't
        // raised.
        lobby->SetLobbyOwnerId(ownerId);
        LobbyOwnerChangedEvent.Invoke({lobby->LobbyOwner});
    });
    listener->OnLobbyNameChanged = InOrder([this](const std::string& name) {
        CurrentLobby()->Name = name;
        LobbyNameChangedEvent.Invoke({name});
    });
    listener->OnLobbyTypeChanged = InOrder([this](schema::matchmaking::LobbyType proto) {
        const OrvexLobbyType type = LobbyTypeMapper::ToOriginal(proto);
        CurrentLobby()->Type = type;
        LobbyTypeChangedEvent.Invoke({type});
    });
    // The limits arrive as single bytes, so they can't exceed 255 here, though the lobby stores
    // them as int32_t.
    listener->OnLobbyMaxMembersChanged = InOrder([this](uint8_t maxMembers) {
        CurrentLobby()->MaxMembers = maxMembers;
        LobbyMaxMembersChangedEvent.Invoke({maxMembers});
    });
    listener->OnLobbyMaxSpectatorsChanged = InOrder([this](uint8_t maxSpectators) {
        CurrentLobby()->MaxSpectators = maxSpectators;
        LobbyMaxSpectatorsChangedEvent.Invoke({maxSpectators});
    });
    listener->OnLobbyJoinableChanged = InOrder([this](bool joinable) {
        CurrentLobby()->Joinable = joinable;
        LobbyJoinableChangedEvent.Invoke({joinable});
    });
    listener->OnLobbyDataChanged = InOrder([this](const schema::common::Dictionary& proto) {
        const std::shared_ptr<OrvexLobby> lobby = CurrentLobby();
        std::map<std::string, std::string> changes;
        std::map<std::string, std::string> data = lobby->Data;
        for (const auto& entry : proto.content()) changes[entry.key()] = entry.value();
        for (const auto& [key, value] : changes) {
            // An empty value means that the key is deleted. Data {a:1, b:2} with the changes
            // {a:"", c:3} becomes {b:2, c:3}.
            if (value.empty()) {
                data.erase(key);
            } else {
                data[key] = value;
            }
        }
        // The edited copy is put back in one step, so a reader gets the data from before or after
        // all the changes, not a mixture.
        lobby->Data = std::move(data);
        // Subscribers get only the changes, in which a deleted key still appears with its empty
        // value.
        LobbyDataChangedEvent.Invoke({changes});
    });
    listener->OnLobbyGameServerChanged =
        InOrder([this](const std::optional<schema::common::GameServer>& proto) {
            // Null means that there is no server, whether the optional is empty or holds a message
            // that the mapper finds absent.
            const std::shared_ptr<const OrvexGameServer> server =
                proto ? GameServerMapper().ToOriginal(*proto) : nullptr;
            CurrentLobby()->GameServer = server;
            LobbyGameServerChangedEvent.Invoke({server});
        });
    listener->OnLobbyPhotonGameChanged =
        InOrder([this](const std::optional<schema::common::PhotonGame>& proto) {
            const std::shared_ptr<const OrvexPhotonGame> game =
                proto ? PhotonGameMapper().ToOriginal(*proto) : nullptr;
            CurrentLobby()->PhotonGame = game;
            LobbyPhotonGameChangedEvent.Invoke({game});
        });
}

// Returns its own shared pointer, so a handler can go on using the lobby after currentLobby is
// cleared.
std::shared_ptr<OrvexLobby> OrvexMatchmakingService::CurrentLobby() const {
    if (const std::shared_ptr<OrvexLobby> lobby = currentLobby) return lobby;
    throw OutOfLobbyException();
}

bool OrvexMatchmakingService::IsLobbyOwner() const {
    const std::shared_ptr<OrvexLobby> lobby = currentLobby;
    // The owner can be used without a null check because LobbyMapper either sets one or throws,
    // and later changes of owner do the same.
    return lobby && lobby->LobbyOwner.Get()->IsLocal();
}

// Needs the lock held.
std::shared_ptr<OrvexLobby> OrvexMatchmakingService::Enter(
    const std::function<schema::matchmaking::Lobby()>& request) {
    // As the lock is held through the check, the request and the caller's assignment, two
    // operations at once can't both enter a lobby.
    if (IsInLobby()) throw AlreadyInLobbyException();
    return LobbyMapper().ToOriginal(request());
}

Task<std::shared_ptr<OrvexLobby>> OrvexMatchmakingService::CreateLobby(const std::string& name,
                                                                       OrvexLobby::LobbyType type,
                                                                       int32_t maxMembers,
                                                                       int32_t maxSpectators) {
    // The arguments are captured by copy because the task may run after the caller's references
    // are gone.
    return OrvexPlayerApi::Instance().Async([=, this] {
        const Lock lock(ordering);
        const std::shared_ptr<OrvexLobby> lobby = Enter([&] {
            return remote->CreateLobbyWithSpectators(name, LobbyTypeMapper::ToProto(type), maxMembers,
                                                     maxSpectators);
        });
        // This is reached only if the request and the mapping succeeded; a throw from either
        // leaves the player without a lobby, as before.
        currentLobby = lobby;
        LobbyJoinedEvent.Invoke({lobby});
        return lobby;
    });
}

Task<std::shared_ptr<OrvexLobby>> OrvexMatchmakingService::JoinLobby(const std::string& lobbyId) {
    return OrvexPlayerApi::Instance().Async([=, this] {
        const Lock lock(ordering);
        const std::shared_ptr<OrvexLobby> lobby = Enter([&] { return remote->JoinLobby(lobbyId); });
        // The invites to this lobby are used up only once the join has succeeded, so a failed join
        // leaves them to be tried again.
        if (RemoveInvites(incoming, ToLobby(lobbyId))) IncomingInvitesChangedEvent.Invoke();
        currentLobby = lobby;
        LobbyJoinedEvent.Invoke({lobby});
        return lobby;
    });
}

Task<> OrvexMatchmakingService::LeaveLobby() {
    return OrvexPlayerApi::Instance().Async([this] {
        const Lock lock(ordering);
        // If the request throws, the current lobby stays.
        remote->LeaveLobby();
        // Kept for the event, since currentLobby is cleared before subscribers hear of it.
        const std::shared_ptr<OrvexLobby> left = currentLobby;
        currentLobby = nullptr;
        LobbyLeftEvent.Invoke({left});
    });
}

Task<> OrvexMatchmakingService::Invite(const std::string& playerId, LobbyPlayerType type) {
    // The sent invite isn't listed here; OnPlayerInvited adds it when the back end reports it.
    return OrvexPlayerApi::Instance().Async(
        [=, this] { remote->InvitePlayerToLobbyAs(playerId, LobbyPlayerTypeMapper::ToProto(type)); });
}

Task<> OrvexMatchmakingService::InviteMemberToLobby(const std::string& playerId) {
    return Invite(playerId, LobbyPlayerType::Member);
}

Task<> OrvexMatchmakingService::InviteSpectatorToLobby(const std::string& playerId) {
    return Invite(playerId, LobbyPlayerType::Spectator);
}

Task<> OrvexMatchmakingService::RevokeInvitationToLobby(const std::string& playerId) {
    return OrvexPlayerApi::Instance().Async([=, this] {
        // The owner may revoke anyone's invite, others only one that they sent themselves.
        // Otherwise the task ends without a request or an error.
        if (!IsLobbyOwner() && std::ranges::none_of(outcoming.Get(), WithPlayer(playerId))) return;
        remote->RevokePlayerInvitationToLobby(playerId);
        // The lock is taken only after the remote call, so handlers can run while it waits. The
        // list may have changed by then, and RemoveInvites copes with an invite that is already
        // gone.
        const Lock lock(ordering);
        RemoveInvites(outcoming, WithPlayer(playerId));
        OutcomingInvitesChangedEvent.Invoke();
    });
}

Task<> OrvexMatchmakingService::RefuseInvitationToLobby(const std::string& lobbyId) {
    return OrvexPlayerApi::Instance().Async([=, this] {
        // An invite that isn't listed is ignored, with no request sent.
        if (std::ranges::none_of(incoming.Get(), ToLobby(lobbyId))) return;
        remote->RefuseInvitationToLobby(lobbyId);
        const Lock lock(ordering);
        RemoveInvites(incoming, ToLobby(lobbyId));
        IncomingInvitesChangedEvent.Invoke();
    });
}

// Runs a request only if the signed-in player owns the current lobby. For anyone else the task
// completes normally without sending it, so a caller can't tell from the task that nothing was
// done.
Task<> OrvexMatchmakingService::AsOwner(std::function<void()> request) {
    return OrvexPlayerApi::Instance().Async([=, this] {
        {
            // The player may just be creating the lobby.
            const Lock lock(ordering);
            if (!IsLobbyOwner()) return;
        }
        // The lock is released by now, so event handlers aren't held up while the request waits
        // for its answer.
        request();
    });
}

Task<> OrvexMatchmakingService::KickFromLobby(const std::string& playerId) {
    return AsOwner([=, this] { remote->KickPlayerFromLobby(playerId); });
}

Task<> OrvexMatchmakingService::SetLobbyName(const std::string& name) {
    return AsOwner([=, this] { remote->SetLobbyName(name); });
}

Task<> OrvexMatchmakingService::SetLobbyType(OrvexLobby::LobbyType type) {
    return AsOwner([=, this] { remote->SetLobbyType(LobbyTypeMapper::ToProto(type)); });
}

Task<> OrvexMatchmakingService::SetLobbyOwner(const std::string& playerId) {
    return AsOwner([=, this] { remote->SetLobbyOwner(playerId); });
}

Task<> OrvexMatchmakingService::SetLobbyMaxMembers(int32_t maxMembers) {
    return AsOwner([=, this] { remote->SetLobbyMaxMembers(maxMembers); });
}

Task<> OrvexMatchmakingService::SetLobbyMaxSpectators(int32_t maxSpectators) {
    return AsOwner([=, this] { remote->SetLobbyMaxSpectators(maxSpectators); });
}

Task<> OrvexMatchmakingService::SetLobbyJoinable(bool isJoinable) {
    return AsOwner([=, this] { remote->SetLobbyJoinable(isJoinable); });
}

Task<> OrvexMatchmakingService::SetLobbyData(const std::map<std::string, std::string>& data) {
    // The message is built before the task starts and copied into it, so the caller's map needn't
    // outlive this call. No ownership is checked on this side.
    schema::common::Dictionary proto;
    for (const auto& [key, value] : data) {
        auto* const entry = proto.add_content();
        entry->set_key(key);
        entry->set_value(value);
    }
    return OrvexPlayerApi::Instance().Async([=, this] { remote->SetLobbyData(proto); });
}

Task<> OrvexMatchmakingService::DeleteLobbyData(const std::vector<std::string>& keys) {
    // The lobby's own Data isn't edited here; OnLobbyDataChanged does that when the change is
    // reported.
    return OrvexPlayerApi::Instance().Async([=, this] { remote->DeleteLobbyData(keys); });
}

Task<> OrvexMatchmakingService::SendLobbyChatMsg(const std::string& msg) {
    return OrvexPlayerApi::Instance().Async([=, this] { remote->SendLobbyChatMsg(msg); });
}

Task<> OrvexMatchmakingService::SetLobbyPhotonGame(const std::shared_ptr<const OrvexPhotonGame>& photonGame) {
    return OrvexPlayerApi::Instance().Async([=, this] {
        // A null game is sent as an empty optional, the same form in which
        // OnLobbyPhotonGameChanged receives a missing one.
        std::optional<schema::common::PhotonGame> proto;
        if (photonGame) proto = PhotonGameMapper().ToProto(*photonGame);
        remote->SetLobbyPhotonGame(proto);
    });
}

Task<> OrvexMatchmakingService::ChangeLobbyPlayerType(LobbyPlayerType playerType) {
    return OrvexPlayerApi::Instance().Async(
        [=, this] { remote->ChangeLobbyPlayerType(LobbyPlayerTypeMapper::ToProto(playerType)); });
}

Task<> OrvexMatchmakingService::ChangeLobbyPlayerType(const std::string& playerId,
                                                      LobbyPlayerType playerType) {
    return OrvexPlayerApi::Instance().Async([=, this] {
        // The player changes lists only when OnLobbyPlayerTypeChanged arrives, not when this call
        // returns.
        remote->ChangeLobbyOtherPlayerType(playerId, LobbyPlayerTypeMapper::ToProto(playerType));
    });
}

Task<OrvexMatchmakingService::Lobbies> OrvexMatchmakingService::RequestLobbyList(
    const std::vector<OrvexFilter>& filters) {
    return OrvexPlayerApi::Instance().Async([=, this] {
        std::vector<schema::common::Filter> protos;
        for (const OrvexFilter& filter : filters) protos.push_back(FilterMapper().ToProto(filter));
        // These lobbies are separate snapshots: none becomes the current lobby, and later events
        // don't update them.
        return LobbyMapper().ToOriginalList(remote->RequestLobbyList(schema::matchmaking::DEFAULT, protos));
    });
}

Task<std::shared_ptr<OrvexLobby>> OrvexMatchmakingService::GetLobby(const std::string& lobbyId) {
    // Even for the id of the current lobby this builds a new object, which doesn't follow later
    // changes.
    return OrvexPlayerApi::Instance().Async(
        [=, this] { return LobbyMapper().ToOriginal(remote->GetLobby(lobbyId)); });
}

Task<std::shared_ptr<OrvexPlayer>> OrvexMatchmakingService::GetLobbyOwner(const std::string& lobbyId) {
    // The owner comes as an OrvexPlayer fetched from the back end, not as the OrvexFriend that a
    // lobby holds.
    return OrvexPlayerApi::Instance().Async(
        [=, this] { return PlayerMapper().ToOriginal(remote->GetLobbyOwner(lobbyId)); });
}

Task<OrvexMatchmakingService::Players> OrvexMatchmakingService::GetLobbyMembers(const std::string& lobbyId) {
    return OrvexPlayerApi::Instance().Async(
        [=, this] { return PlayerMapper().ToOriginalList(remote->GetLobbyMembers(lobbyId)); });
}

}  // namespace game
