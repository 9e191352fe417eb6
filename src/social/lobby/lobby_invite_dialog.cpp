#include "social/lobby/lobby_invite_dialog.h"

#include "backend/services/matchmaking/orvex_lobby.h"
#include "play/lobby_operations.h"

namespace game {

REGISTER_CLASS(LobbyInviteDialog);

void LobbyInviteDialog::OnCreate() {
    _applyButton->Clicked.Add([this] { Answer(&LobbyOperations::JoinLobby); });
    _rejectButton->Clicked.Add([this] { Answer(&LobbyOperations::RefuseLobbyInvite); });
    _closeButton->CloseHandler = {this, &LobbyInviteDialog::Hide};
}

void LobbyInviteDialog::Show() {
    throw NotSupportedException("An invite dialog needs an invite");
}

void LobbyInviteDialog::Show(std::shared_ptr<const OrvexLobbyInvite> lobbyInvite, Action<> callback) {
    if (!lobbyInvite) throw ArgumentNullException("lobbyInvite");
    if (!callback) throw ArgumentNullException("callback");
    invite = std::move(lobbyInvite);
    closed = std::move(callback);
    View::Show();
    _avatarImage->SetPlayer(invite->Friend);
    _nameText->SetText(invite->Friend->Name);
}

void LobbyInviteDialog::Hide() {
    View::Hide();
    invite = nullptr;
    std::exchange(closed, nullptr)();
}

// What goes wrong is told by the operation.
Task<> LobbyInviteDialog::Answer(Task<> (*operation)(std::string lobbyId)) {
    const std::shared_ptr<const OrvexLobbyInvite> answered = invite;
    co_await operation(answered->LobbyId);
    // The player may have closed it meanwhile, or be in a match.
    if (!IsMissing() && invite == answered) Hide();
}

void LobbyInviteDialog::VisitFields(FieldVisitor& visit) {
    View::VisitFields(visit);
    visit(FIELD(_avatarImage));
    visit(FIELD(_nameText));
    visit(FIELD(_applyButton));
    visit(FIELD(_rejectButton));
    visit(FIELD(_closeButton));
}

}  // namespace game
