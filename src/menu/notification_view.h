#pragma once

#include "engine/widgets/control.h"
#include "engine/widgets/text.h"
#include "ui/avatar_image.h"
#include "ui/view.h"

namespace game {

class OrvexFriend;
struct OrvexLobbyInvite;

// A small banner over the menu: somebody wants something of the player. It goes by itself. What its button
// does is set after each show:
//
//     view->ShowLobbyInvite(invite);
//     view->ActionHandler = [id] { LobbyOperations::JoinLobby(id); };
class NotificationView : public View {
public:
    Action<> ActionHandler;

    void ShowNewFriendshipRequest(const std::shared_ptr<OrvexFriend>& player);
    void ShowLobbyInvite(const OrvexLobbyInvite& invite);
    void ShowNewFriendMessage(const std::shared_ptr<OrvexFriend>& player, const std::string& message);

    // Shows the banner anew, above all else, for its whole time.
    void Show() override;

    void OnCreate() override;
    void OnFrame() override;
    void VisitFields(FieldVisitor& visit) override;

private:
    void Show(const std::shared_ptr<OrvexFriend>& player, const std::string& text, const Colour& colour);
    void OnActionPressed();

    // How long it is shown, in seconds.
    float _animationDuration = 4;
    float endTime = 0;
    Ref<AvatarImage> _avatarImage;
    Ref<Text> _nameText;
    Ref<Text> _actionText;
    Ref<Button> _actionButton;
    Ref<Button> _closeButton;
    // A mark of what the banner does, on invitations.
    Ref<Object> _joinMark;
    Colour _lobbyAndFriendshipColor = Colour::White;
    Colour _newMessageColor = Colour::White;
};

}  // namespace game
