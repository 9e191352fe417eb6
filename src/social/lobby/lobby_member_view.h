#pragma once

#include <optional>

#include "engine/widgets/image.h"
#include "inventory/inventory_item_id.h"
#include "social/actions/friend_action_popup_menu.h"
#include "ui/avatar_image.h"

namespace game {

// A player of the lobby: a member, a spectator, or one who is invited and looks fainter. A tap opens what can
// be done with them.
class LobbySpectatorView : public View, public PointerClickHandler {
public:
    // Shows a spectator. ArgumentNullException "member".
    void SetSpectator(const std::shared_ptr<OrvexFriend>& player, InventoryItemId badgeId, bool isJoined);
    // The player; none for an empty place.
    const std::shared_ptr<OrvexFriend>& Friend() const { return player; }

    void OnPointerClick(const PointerEvent& event) override;
    void VisitFields(FieldVisitor& visit) override;

protected:
    void Clear();

private:
    // The looks as the template shows them.
    struct JoinedLook {
        Colour avatar;
        Colour name;
    };

    Ref<AvatarImage> _avatarImage;
    Ref<Text> _nameText;
    Colour _waitAvatarColor = Colour::White;
    Colour _waitNameColor = Colour::White;
    Ref<Image> _badgeImage;
    Ref<FriendActionPopupMenu> _lobbyMemberPopup;

    std::optional<JoinedLook> joinedLook;
    std::shared_ptr<OrvexFriend> player;
};

// A place for a member, which may be empty.
class LobbyMemberView : public LobbySpectatorView {
public:
    // Shows a member. ArgumentNullException "member".
    void SetMember(const std::shared_ptr<OrvexFriend>& player, InventoryItemId badgeId, bool isOwner,
                   bool isJoined);
    void SetEmpty();

    void VisitFields(FieldVisitor& visit) override;

private:
    Ref<Image> _lobbyLeaderGlowImage;
};

}  // namespace game
