#pragma once

#include "backend/services/friends/orvex_friend.h"

namespace game {

struct OrvexGroup {
    std::string Id;
    std::string Name;
    std::string AvatarId;
    std::vector<std::shared_ptr<OrvexPlayer>> Players;
};

// A conversation with a friend or with a group. It changes with every message, on any thread.
class OrvexChat {
public:
    // ArgumentNullException without a friend or group.
    OrvexChat(std::shared_ptr<OrvexFriend> player, const std::string& message, int64_t timestamp,
              int32_t unreadMsgsCount);
    OrvexChat(std::shared_ptr<const OrvexGroup> group, const std::string& message, int64_t timestamp,
              int32_t unreadMsgsCount);

    // The friend or the group; the other one is none.
    const std::shared_ptr<OrvexFriend> Friend;
    const std::shared_ptr<const OrvexGroup> Group;
    bool IsGroup() const { return Group != nullptr; }
    const std::string& Id() const { return Group ? Group->Id : Friend->Id; }

    // The last message, and when it was sent: milliseconds since 1970-01-01 UTC.
    Guarded<std::string> Message;
    std::atomic<int64_t> Timestamp;
    std::atomic<int32_t> UnreadMsgsCount;
};

struct OrvexUserMessage {
    // None for the player's own.
    std::shared_ptr<OrvexFriend> Sender;
    std::string Message;
    // Milliseconds since 1970-01-01 UTC.
    int64_t Timestamp = 0;
    bool IsRead = false;
};

}  // namespace game
