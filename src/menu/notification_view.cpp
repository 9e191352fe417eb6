#include "menu/notification_view.h"

#include "backend/services/matchmaking/orvex_lobby.h"
#include "core/texts/localized_texts.h"
#include "engine/objects/loop.h"
#include "ui/sound/sound_manager.h"

namespace game {

REGISTER_CLASS(NotificationView);

void NotificationView::OnCreate() {
    _actionButton->Clicked.Add(this, &NotificationView::OnActionPressed);
    _closeButton->Clicked.Add([this] { Hide(); });
}

void NotificationView::OnActionPressed() {
    // The action may show the next one.
    Hide();
    ActionHandler();
}

void NotificationView::Show() {
    Hide();
    View::Show();
    GetObject().SetAsLastSibling();
    endTime = Time::Now() + _animationDuration;
    _joinMark->SetActive(false);
    SoundManager::Instance()->NewNotification();
}

// No routine: that would end, and the banner stay, when the canvas is switched off for an inspected item.
void NotificationView::OnFrame() {
    if (Time::Now() >= endTime) Hide();
}

void NotificationView::Show(const std::shared_ptr<OrvexFriend>& player, const std::string& text,
                            const Colour& colour) {
    Show();
    _avatarImage->SetPlayer(player);
    _nameText->SetText(player->Name);
    _actionText->SetColour(colour);
    _actionText->SetText(text);
}

void NotificationView::ShowNewFriendshipRequest(const std::shared_ptr<OrvexFriend>& player) {
    Show(player, LocalizedTexts::Notifications::FriendshipRequest(), _lobbyAndFriendshipColor);
}

void NotificationView::ShowLobbyInvite(const OrvexLobbyInvite& invite) {
    Show(invite.Friend, LocalizedTexts::Notifications::LobbyInvite(), _lobbyAndFriendshipColor);
    _joinMark->SetActive(true);
}

void NotificationView::ShowNewFriendMessage(const std::shared_ptr<OrvexFriend>& player,
                                            const std::string& message) {
    Show(player, message, _newMessageColor);
}

void NotificationView::VisitFields(FieldVisitor& visit) {
    View::VisitFields(visit);
    visit(FIELD(_animationDuration));
    visit(FIELD(_avatarImage));
    visit(FIELD(_nameText));
    visit(FIELD(_actionText));
    visit(FIELD(_actionButton));
    visit(FIELD(_closeButton));
    visit(FIELD(_joinMark));
    visit(FIELD(_lobbyAndFriendshipColor));
    visit(FIELD(_newMessageColor));
}

}  // namespace game
