#pragma once

#include "backend/services/matchmaking/orvex_lobby.h"
#include "engine/widgets/control.h"
#include "engine/widgets/image.h"
#include "engine/widgets/text.h"
#include "ui/close_button.h"

namespace game {

// Shows who may come into the lobby.
class LobbyTypeButton : public View {
public:
    Action<> LobbyTypeHandler;
    // Shows a type. ArgumentOutOfRangeException "lobbyType" for one that players can't choose.
    void SetLobbyType(OrvexLobbyType lobbyType);

    void OnCreate() override;
    void VisitFields(FieldVisitor& visit) override;

private:
    Ref<Button> _button;
    Ref<Text> _lobbyTypeText;
    Ref<Image> _lobbyTypeImage;
    Ref<Sprite> _publicTypeSprite;
    Ref<Sprite> _friendsTypeSprite;
    Ref<Sprite> _privateTypeSprite;
};

// The toolbar above a lobby.
class LobbyToolbar : public View {
public:
    // Called when the player wants another type.
    Action<> LobbyTypeHandler;
    void SetLobby(const OrvexLobby& lobby) { _lobbyTypeButton->SetLobbyType(lobby.Type); }

    void OnCreate() override;
    void VisitFields(FieldVisitor& visit) override;

private:
    Ref<LobbyTypeButton> _lobbyTypeButton;
};

// Lets the owner choose who may come in.
class LobbyTypeSelectDialog : public View {
public:
    using View::Show;
    // Shows the dialog. The callback gets the choice; nothing when the dialog is closed without one.
    // ArgumentNullException "callback".
    void Show(Action<OrvexLobbyType> callback);

    void OnCreate() override;
    void VisitFields(FieldVisitor& visit) override;

private:
    Ref<CloseButton> _closeButton;
    Ref<Button> _publicLobbyType;
    Ref<Button> _friendsLobbyType;
    Ref<Button> _privateLobbyType;

    Action<OrvexLobbyType> selected;
};

}  // namespace game
