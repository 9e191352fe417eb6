/*
 * Builds a chat with either a friend or a group, depending on the constructor; a null one throws
 * ArgumentNullException.
 */
#include "backend/services/messages/orvex_chat.h"

#include "engine/base/error.h"

namespace game {

OrvexChat::OrvexChat(std::shared_ptr<OrvexFriend> player, const std::string& message, int64_t timestamp,
                     int32_t unreadMsgsCount)
    : Friend(std::move(player)), Message(message), Timestamp(timestamp), UnreadMsgsCount(unreadMsgsCount) {
    // Checks the member, because the parameter has been moved from and is null by now.
    if (!Friend) throw ArgumentNullException("");
}

OrvexChat::OrvexChat(std::shared_ptr<const OrvexGroup> group, const std::string& message, int64_t timestamp,
                     int32_t unreadMsgsCount)
    : Group(std::move(group)), Message(message), Timestamp(timestamp), UnreadMsgsCount(unreadMsgsCount) {
    if (!Group) throw ArgumentNullException("");
}

}  // namespace game
