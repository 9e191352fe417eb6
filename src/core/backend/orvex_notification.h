#pragma once

#include <optional>
#include <string>
#include <string_view>

namespace game {

// The push notification with which the player has started the game.
struct OrvexNotification {
    static constexpr int EventFriendshipRequest = 1;
    static constexpr int EventLobbyInvite = 3;
    static constexpr int EventFriendMessage = 5;
    static constexpr int EventGroupMessage = 6;

    int Type = 0;
    // The player who sent the request or message.
    std::string FriendId;
    // The lobby of an invitation.
    std::string LobbyId;
    std::string OrvexMessage;

    bool IsFriendshipRequest() const { return Type == EventFriendshipRequest; }
    bool IsLobbyInvite() const { return Type == EventLobbyInvite; }
    bool IsFriendMessage() const { return Type == EventFriendMessage; }

    // None for an empty text and for one that isn't such a notification: any application can start the game
    // with one.
    static std::optional<OrvexNotification> FromJson(std::string_view text);
};

}  // namespace game
