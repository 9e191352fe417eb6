/*
 * Switches the sidebar button between its plain look and the fill of a lobby, which is a snapshot
 * taken when SetLobby is called.
 */
#include "social/friends/friend_sidebar_button.h"

#include "backend/services/matchmaking/orvex_lobby.h"
#include "engine/text/format_text.h"

namespace game {

REGISTER_CLASS(FriendSidebarButton);

void FriendSidebarButton::SetLobby(const std::shared_ptr<OrvexLobby>& lobby) {
    _iconImage->SetColour(lobby ? _notificationIconColor : DefaultIconColor);
    _lobbyMembersCount->GetObject().SetActive(lobby != nullptr);
    // The number of requests is still kept there.
    _notificationText->SetColour(lobby ? Colour{0, 0, 0, 0} : _defaultNotificationColor);
    if (lobby) {
        // Two members in a lobby for five read as "2|5"; a later change needs another SetLobby
        // call.
        _lobbyMembersCount->SetText(
            FormatText("{0}|{1}", lobby->LobbyMembers.Get().size(), lobby->MaxMembers.load()));
    }
}

void FriendSidebarButton::VisitFields(FieldVisitor& visit) {
    SidebarButton::VisitFields(visit);
    visit(FIELD(_lobbyMembersCount));
    visit(FIELD(_defaultNotificationColor));
}

}  // namespace game
