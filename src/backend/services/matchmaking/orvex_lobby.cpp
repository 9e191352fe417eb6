/*
 * Keeps the player lists of a lobby, with shared helpers for finding, adding and removing by id. A
 * change copies the list, edits the copy and puts it back whole, so a list that someone has
 * already read isn't altered.
 */
#include "backend/services/matchmaking/orvex_lobby.h"

#include <algorithm>

#include "engine/base/error.h"

namespace game {

namespace {

// The predicate refers to the id without copying it, so it must not outlive the caller's string.
auto HasId(const std::string& id) {
    return [&id](const std::shared_ptr<OrvexFriend>& player) { return player->Id == id; };
}

}  // namespace

std::shared_ptr<OrvexFriend> OrvexLobby::Find(const Players& players, const std::string& id) {
    const auto found = std::ranges::find_if(players, HasId(id));
    return found == players.end() ? nullptr : *found;
}

std::shared_ptr<OrvexFriend> OrvexLobby::Get(const Players& players, const std::string& id) {
    if (const std::shared_ptr<OrvexFriend> found = Find(players, id)) return found;
    throw KeyNotFoundException("The lobby has no player " + id);
}

std::shared_ptr<OrvexFriend> OrvexLobby::GetLobbyAny(const std::string& id) const {
    const std::shared_ptr<OrvexFriend> member = Find(LobbyMembers, id);
    return member ? member : Find(LobbySpectators, id);
}

std::shared_ptr<OrvexFriend> OrvexLobby::GetLobbyAnyInvite(const std::string& id) const {
    const std::shared_ptr<OrvexFriend> member = Find(LobbyMemberInvites, id);
    return member ? member : Find(LobbySpectatorInvites, id);
}

// Reading and writing back are separate steps, so two changes at once could lose one. The
// service's event handlers make theirs with its ordering lock held.
void OrvexLobby::Add(Guarded<Players>& players, const std::shared_ptr<OrvexFriend>& player) {
    Players next = players;
    if (Find(next, player->Id)) return;
    next.push_back(player);
    players = std::move(next);
}

void OrvexLobby::Remove(Guarded<Players>& players, const std::string& id) {
    Players next = players;
    // The list is written back only if something was erased.
    if (std::erase_if(next, HasId(id))) players = std::move(next);
}

void OrvexLobby::RemoveLobbyAny(const std::string& id) {
    RemoveLobbyMember(id);
    RemoveLobbySpectator(id);
}

void OrvexLobby::RemoveLobbyAnyInvite(const std::string& id) {
    RemoveLobbyMemberInvite(id);
    RemoveLobbySpectatorInvite(id);
}

}  // namespace game
