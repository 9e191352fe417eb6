/*
 * Supplies the actions around lobbies and matches: inviting, joining, kicking and taking
 * invitations back. Each pairs a check, which decides whether it is offered, with the function
 * that carries it out. The checks read the lobby as it is at that moment. It may be different when
 * the action runs, so inviting and joining look at the state again.
 */
#include <algorithm>

#include "backend/services/matchmaking/orvex_matchmaking_service.h"
#include "play/lobby_operations.h"
#include "social/actions/friend_action_list.h"
#include "ui/dialogs/backend_action_runner.h"

namespace game {
namespace {

using Player = std::shared_ptr<OrvexFriend>;

Ref<OrvexMatchmakingService> Lobbies() {
    return OrvexMatchmakingService::Instance();
}
// None outside a lobby.
std::shared_ptr<OrvexLobby> Lobby() {
    return Lobbies()->IsInLobby() ? Lobbies()->CurrentLobby() : nullptr;
}

// --- inviting ---

bool CanBeInvited(const OrvexFriend& player) {
    const std::shared_ptr<OrvexLobby> lobby = Lobby();
    // Without a lobby the answer is yes, since Invite makes one first. An existing one must be
    // joinable and not have the player in it yet.
    return !lobby || (lobby->Joinable && !lobby->IsLobbyMember(player.Id));
}
// Whoever is in no lobby makes one for it.
Task<> Invite(Player player, Task<> (*invite)(std::string)) {
    if (!Lobbies()->IsInLobby()) co_await LobbyOperations::CreateLobby();
    // They have been told if that has failed.
    if (Lobbies()->IsInLobby()) co_await invite(player->Id);
}
Task<> InviteToLobby(Player player) {
    return Invite(player, &LobbyOperations::InviteMember);
}

bool CanBeInvitedAsSpectator(const OrvexFriend& player) {
    const std::shared_ptr<OrvexLobby> lobby = Lobby();
    // Unlike CanBeInvited, this needs an existing lobby; without one, the test ends before the
    // pointer is used.
    return lobby && lobby->Type != OrvexLobbyType::Public && lobby->Joinable &&
           !lobby->IsLobbyMember(player.Id);
}
Task<> InviteSpectator(Player player) {
    return Invite(player, &LobbyOperations::InviteSpectator);
}

// --- going where they are ---

bool CanBeJoined(const OrvexFriend& player) {
    if (player.Relationship != RelationshipStatus::Friend) return false;
    const std::shared_ptr<const PlayInGame> game = player.PlayInGame();
    if (!game) return false;
    // A match is enough by itself, whatever lobby the signed-in player is in.
    if (game->PhotonGame) return true;
    const std::shared_ptr<OrvexLobby> lobby = Lobby();
    // There is nothing to join in a shared lobby: for somebody in lobby A, a friend in A gives
    // false and one in B true.
    return !game->LobbyId.empty() && (!lobby || lobby->Id != game->LobbyId);
}
bool IsInvitedTo(const std::string& lobbyId) {
    return std::ranges::any_of(Lobbies()->LobbyInvitesIncoming(),
                               [&](const auto& invite) { return invite->LobbyId == lobbyId; });
}
// Enters a friend's match, or else their lobby. Who is invited to that comes into the match with it.
Task<> JoinFriendGame(Player player) {
    // A match without an invitation to its lobby is joined directly. A match with one, or a lobby
    // alone, goes through JoinLobby. With neither, the action ends and does nothing.
    const std::shared_ptr<const PlayInGame> game = player->PlayInGame();
    // The friend may have left the match since the menu was opened.
    if (game && game->PhotonGame && !IsInvitedTo(game->LobbyId)) {
        co_await LobbyOperations::JoinGame(game->PhotonGame, game->GameVersion);
    } else if (game && !game->LobbyId.empty()) {
        co_await LobbyOperations::JoinLobby(game->LobbyId);
    }
}

// --- what only the owner may do, with others ---

template <bool (OrvexLobby::*IsThere)(const std::string&) const>
bool IsOwnersMatter(const OrvexFriend& player) {
    // Ownership is tested first, so that only an owner gets as far as using Lobby(). The
    // membership test is a template argument because IsSupported is a plain function pointer and
    // can't carry data along.
    return Lobbies()->IsLobbyOwner() && (*Lobby().*IsThere)(player.Id) && !player.IsLocal();
}
Task<> Kick(Player player) {
    // Serves members and spectators alike; only the checks in the list below tell them apart.
    return BackendActionRunner::AsyncComplete(Lobbies()->KickFromLobby(player->Id));
}
Task<> RevokeInvite(Player player) {
    return BackendActionRunner::AsyncComplete(Lobbies()->RevokeInvitationToLobby(player->Id));
}

}  // namespace

std::vector<FriendAction> MakeLobbyActions() {
    using Id = FriendActionId;
    using Texts = LocalizedTexts::FriendActions;
    using LobbyTexts = LocalizedTexts::Lobby;
    // Captions are passed as functions, so each call looks the text up anew.
    return {
        {Id::InviteFriendToLobby, Texts::InviteToLobby, CanBeInvited, InviteToLobby},
        {Id::KickLobbyMember, Texts::KickLobbyMember, IsOwnersMatter<&OrvexLobby::IsLobbyMember>, Kick},
        {Id::RevokeLobbyInvite, Texts::RevokeLobbyInvite, IsOwnersMatter<&OrvexLobby::IsMemberInvited>,
         RevokeInvite},
        {Id::JoinGameOrLobby, Texts::JoinGameOrLobby, CanBeJoined, JoinFriendGame},
        {Id::InviteAsSpectatorToLobby, LobbyTexts::InviteAsSpectator, CanBeInvitedAsSpectator,
         InviteSpectator},
        {Id::KickSpectator, LobbyTexts::KickSpectator, IsOwnersMatter<&OrvexLobby::IsLobbySpectator>, Kick},
        {Id::RevokeSpectatorInvite, LobbyTexts::RevokeSpectatorInvite,
         IsOwnersMatter<&OrvexLobby::IsSpectatorInvited>, RevokeInvite}};
}

}  // namespace game
