/*
 * Passes the choice of who may enter a lobby from the widgets to whoever set their handlers. A
 * click on the type button goes on to the toolbar's handler, and the dialog gives the chosen type
 * to the callback it was shown with. None of these views changes the lobby itself, and the button
 * shows a new type only when SetLobbyType is called.
 */
#include "social/lobby/lobby_type_views.h"

#include "core/log/tagged_logger.h"
#include "core/texts/localized_texts.h"

namespace game {

REGISTER_CLASS(LobbyTypeButton);
REGISTER_CLASS(LobbyToolbar);
REGISTER_CLASS(LobbyTypeSelectDialog);

void LobbyTypeButton::OnCreate() {
    _button->Clicked.Add([this] {
        LoggerOf<LobbyTypeButton>().Info("LobbyTypeButton.onClick");
        LobbyTypeHandler();
    });
}

void LobbyTypeButton::SetLobbyType(OrvexLobbyType lobbyType) {
    const auto show = [this](const Term& name, const Ref<Sprite>& sprite) {
        _lobbyTypeText->SetText(name());
        _lobbyTypeImage->SetSprite(sprite);
    };
    using Texts = LocalizedTexts::Lobby;
    switch (lobbyType) {
        case OrvexLobbyType::Private:
            return show(Texts::PrivateLobbyType, _privateTypeSprite);
        case OrvexLobbyType::FriendsOnly:
            return show(Texts::FriendsOnlyLobbyType, _friendsTypeSprite);
        case OrvexLobbyType::Public:
            return show(Texts::PublicLobbyType, _publicTypeSprite);
        default:
            throw ArgumentOutOfRangeException("lobbyType", ToText(lobbyType));
    }
}

void LobbyTypeButton::VisitFields(FieldVisitor& visit) {
    View::VisitFields(visit);
    visit(FIELD(_button));
    visit(FIELD(_lobbyTypeText));
    visit(FIELD(_lobbyTypeImage));
    visit(FIELD(_publicTypeSprite));
    visit(FIELD(_friendsTypeSprite));
    visit(FIELD(_privateTypeSprite));
}

void LobbyToolbar::OnCreate() {
    // Looks up the toolbar's own handler at the click instead of copying it here, so it may be set
    // or replaced after OnCreate.
    _lobbyTypeButton->LobbyTypeHandler = [this] { LobbyTypeHandler(); };
}

void LobbyToolbar::VisitFields(FieldVisitor& visit) {
    View::VisitFields(visit);
    visit(FIELD(_lobbyTypeButton));
}

void LobbyTypeSelectDialog::OnCreate() {
    _closeButton->CloseHandler = {this, &View::Hide};
    const std::pair<Ref<Button>, OrvexLobbyType> choices[] = {
        {_publicLobbyType, OrvexLobbyType::Public},
        {_friendsLobbyType, OrvexLobbyType::FriendsOnly},
        {_privateLobbyType, OrvexLobbyType::Private}};
    for (const auto& [button, type] : choices) {
        // The type is copied into the handler, since choices is gone when OnCreate returns.
        button->Clicked.Add([this, type] {
            // The callback runs while the dialog is still shown, and if it throws, Hide isn't
            // reached.
            selected(type);
            Hide();
        });
    }
}

void LobbyTypeSelectDialog::Show(Action<OrvexLobbyType> callback) {
    // Checked first, so a refused call leaves the former callback in place and shows nothing.
    if (!callback) throw ArgumentNullException("callback");
    selected = std::move(callback);
    View::Show();
}

void LobbyTypeSelectDialog::VisitFields(FieldVisitor& visit) {
    View::VisitFields(visit);
    visit(FIELD(_closeButton));
    visit(FIELD(_publicLobbyType));
    visit(FIELD(_friendsLobbyType));
    visit(FIELD(_privateLobbyType));
}

}  // namespace game
