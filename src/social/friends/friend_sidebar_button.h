#pragma once

#include "play/sidebar_button.h"

namespace game {

class OrvexLobby;

// The way to the friends. While the player is in a lobby it shows how full that is, in place of the number of
// requests.
class FriendSidebarButton : public SidebarButton {
public:
    // Sets the lobby; none when the player is in no lobby.
    void SetLobby(const std::shared_ptr<OrvexLobby>& lobby);

    void VisitFields(FieldVisitor& visit) override;

private:
    static constexpr Colour DefaultIconColor{1, 1, 1, 230.0f / 255};

    Ref<Text> _lobbyMembersCount;
    Colour _defaultNotificationColor = Colour::White;
};

}  // namespace game
