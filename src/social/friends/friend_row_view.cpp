/*
 * Shows one player in a list row and keeps the row's action buttons pointed at the same player.
 * SetFriend writes each text, image and status colour anew, so a row can be given another player
 * without being cleared first. The selection background is separate: SetFriend leaves it as
 * SetSelected last painted it.
 */
#include "social/friends/friend_row_view.h"

#include "social/friends/player_status_text.h"

namespace game {

REGISTER_CLASS(FriendRowView);

void FriendRowView::SetFriend(const std::shared_ptr<OrvexFriend>& player) {
    _uidText->SetText("ID " + player->Uid);
    _nameText->SetText(player->Name);
    _avatarImage->SetPlayer(player);
    _statusText->SetText(PlayerStatusText::GetStatusText(*player));
    // Somebody who is away gets the offline colour too, as StateOnline alone gets the other.
    const Colour& colour = player->OnlineStatus() == OnlineStatus::StateOnline ? _inGameColor : _offlineColor;
    _statusText->SetColour(colour);
    _avatarStatusImage->SetColour(colour);
    if (_primaryAction) _primaryAction->SetFriend(player);
    if (_ignoreAction) _ignoreAction->SetFriend(player);
}

void FriendRowView::SetListener(const Ref<FriendActionListener>& listener) {
    if (_primaryAction) _primaryAction->SetListener(listener);
    if (_ignoreAction) _ignoreAction->SetListener(listener);
}

void FriendRowView::VisitFields(FieldVisitor& visit) {
    View::VisitFields(visit);
    visit(FIELD(_uidText));
    visit(FIELD(_nameText));
    visit(FIELD(_avatarImage));
    visit(FIELD(_avatarStatusImage));
    visit(FIELD(_statusText));
    visit(FIELD(_backgroundImage));
    visit(FIELD(_selectedColor));
    visit(FIELD(_unselectedColor));
    visit(FIELD(_inGameColor));
    visit(FIELD(_offlineColor));
    visit(FIELD(_primaryAction));
    visit(FIELD(_ignoreAction));
}

}  // namespace game
