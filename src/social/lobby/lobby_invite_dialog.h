#pragma once

#include "engine/base/task.h"
#include "engine/widgets/control.h"
#include "engine/widgets/text.h"
#include "ui/avatar_image.h"
#include "ui/close_button.h"

namespace game {

struct OrvexLobbyInvite;

// An invite to a lobby that has waited for the player. Closing it leaves the invite as it is.
class LobbyInviteDialog : public View {
public:
    // Shows an invite. The callback runs once, when the dialog has closed; it may show the next invite.
    // ArgumentNullException for either.
    void Show(std::shared_ptr<const OrvexLobbyInvite> lobbyInvite, Action<> callback);
    // Throws NotSupportedException: there has to be an invite.
    void Show() override;
    void Hide() override;

    void OnCreate() override;
    void VisitFields(FieldVisitor& visit) override;

private:
    Task<> Answer(Task<> (*operation)(std::string lobbyId));

    Ref<AvatarImage> _avatarImage;
    Ref<Text> _nameText;
    Ref<Button> _applyButton;
    Ref<Button> _rejectButton;
    Ref<CloseButton> _closeButton;

    std::shared_ptr<const OrvexLobbyInvite> invite;
    Action<> closed;
};

}  // namespace game
