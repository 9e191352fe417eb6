#include "social/lobby/lobby_members_view.h"

#include "backend/services/matchmaking/orvex_lobby.h"
#include "play/lobby_data_extensions.h"
#include "play/lobby_operations.h"

namespace game {

REGISTER_CLASS(LobbyMembersView);
REGISTER_CLASS(LobbySpectatorsView);

ViewPool<LobbyMemberView>& LobbyMembersView::Places() {
    if (!places) places.emplace(_lobbyMemberTemplate, LobbyOperations::LobbyMaxMembers);
    return *places;
}

void LobbyMembersView::SetLobby(const OrvexLobby& lobby) {
    const bool isSmall = lobby.MaxMembers <= LobbyOperations::PublicLobbyMaxMembers;
    const std::vector<Ref<LobbyMemberView>> all = Places().GetItems(
        isSmall ? LobbyOperations::PublicLobbyMaxMembers : LobbyOperations::LobbyMaxMembers);
    size_t next = 0;
    const auto add = [&](const std::shared_ptr<OrvexFriend>& player, bool isOwner, bool isJoined) {
        if (next == all.size()) return;
        const InventoryItemId badge = LobbyDataExtensions::GetMemberBadgeId(lobby, player->Id);
        all[next++]->SetMember(player, badge, isOwner, isJoined);
    };
    const std::shared_ptr<OrvexFriend> owner = lobby.LobbyOwner;
    add(owner, true, true);
    for (const auto& member : lobby.LobbyMembers.Get()) {
        if (*member != *owner) add(member, false, true);
    }
    for (const auto& invited : lobby.LobbyMemberInvites.Get()) add(invited, false, false);
    for (; next < all.size(); ++next) all[next]->SetEmpty();
}

void LobbyMembersView::Clear() {
    for (const Ref<LobbyMemberView>& place : Places().Items()) place->SetEmpty();
    Places().HideAll();
}

void LobbyMembersView::Hide() {
    View::Hide();
    Clear();
}

void LobbyMembersView::VisitFields(FieldVisitor& visit) {
    View::VisitFields(visit);
    visit(FIELD(_lobbyMemberTemplate));
}

void LobbySpectatorsView::SetLobby(const OrvexLobby& lobby) {
    if (!rows) rows.emplace(_lobbySpectatorTemplate, Ref<Object>(&GetObject()));
    const OrvexLobby::Players spectators = lobby.LobbySpectators, invited = lobby.LobbySpectatorInvites;
    rows->SetCount(int(spectators.size() + invited.size()), true);
    const auto set = [&](size_t row, const std::shared_ptr<OrvexFriend>& player, bool isJoined) {
        rows->Items()[row]->SetSpectator(player, LobbyDataExtensions::GetMemberBadgeId(lobby, player->Id),
                                         isJoined);
    };
    for (size_t i = 0; i < spectators.size(); ++i) set(i, spectators[i], true);
    for (size_t i = 0; i < invited.size(); ++i) set(spectators.size() + i, invited[i], false);
}

void LobbySpectatorsView::VisitFields(FieldVisitor& visit) {
    View::VisitFields(visit);
    visit(FIELD(_lobbySpectatorTemplate));
}

}  // namespace game
