/*
 * Typed calls for reading, sending and deleting chat messages. Friend and group chats have
 * matching sets of four calls, told apart by a friendId or a groupId, while the global chat has a
 * send call addressed by topic. Both kinds of history come back in pages of the same UserMessage
 * type.
 */
#pragma once

#include "backend/rpc/rpc_service.h"
#include "backend/schema/chat_message.pb.h"

namespace game {

// Chats with a friend, with a group, and the global one.
class ChatRemoteService : public RpcService {
public:
    explicit ChatRemoteService(RpcClient* client) : RpcService("ChatRemoteService", client) {}

    RpcMethod<std::vector<schema::chat::UserMessage>(std::string groupId, int32_t page, int32_t pageSize)>
        GetGroupMsgs{this, "getGroupMsgs"};
    RpcMethod<void(std::string friendId)> ReadFriendMsgs{this, "readFriendMsgs"};
    // Both arguments are strings, topic first; swapped ones would still compile.
    RpcMethod<void(std::string topic, std::string message)> SendGlobalChatMessage{this,
                                                                                  "sendGlobalChatMessage"};
    RpcMethod<std::vector<schema::chat::UserMessage>(std::string friendId, int32_t page, int32_t pageSize)>
        GetFriendMsgs{this, "getFriendMsgs"};
    RpcMethod<std::vector<schema::chat::ChatUser>()> GetChatUsers{this, "getChatUsers"};
    RpcMethod<void(std::string groupId)> DeleteGroupMsgs{this, "deleteGroupMsgs"};
    RpcMethod<void(std::string groupId)> ReadGroupMsgs{this, "readGroupMsgs"};
    RpcMethod<void(std::string groupId, std::string msg)> SendGroupMsg{this, "sendGroupMsg"};
    // Returns a bare number, so a caller can show a count without fetching the list from
    // GetChatUsers.
    RpcMethod<int32_t()> GetUnreadChatUsersCount{this, "getUnreadChatUsersCount"};
    RpcMethod<void(std::string friendId)> DeleteFriendMsgs{this, "deleteFriendMsgs"};
    RpcMethod<void(std::string friendId, std::string msg)> SendFriendMsg{this, "sendFriendMsg"};
};

}  // namespace game
