#pragma once

#include <map>

#include "backend/rpc/orvex_event.h"
#include "backend/rpc/service.h"
#include "backend/services/messages/orvex_chat.h"
#include "engine/base/mutex.h"
#include "engine/base/task.h"

namespace game::schema::chat {
class UserMessage;
}

namespace game {

class ChatRemoteService;
class FriendsRemoteEventListener;
class FriendsRemoteService;
class MessagesRemoteEventListener;
class RpcClient;

struct OrvexChatEventArgs {
    std::shared_ptr<game::OrvexChat> OrvexChat;
};
struct OrvexUserMessagesEventArgs {
    std::shared_ptr<game::OrvexUserMessage> OrvexUserMessage;
};
struct UnreadChatsCountChangedEventArgs {
    int32_t UnreadChatsCount;
};
struct OrvexGlobalChatUserMessageArgs {
    std::shared_ptr<OrvexPlayer> Sender;
    std::string Message;
    int64_t Timestamp;
};

// Messages between the player and their friends and groups. It keeps the chats with their last message each;
// the messages themselves are asked for page by page.
class OrvexMessagesService : public OrvexService<OrvexMessagesService> {
public:
    using Chats = std::vector<std::shared_ptr<OrvexChat>>;
    using Messages = std::vector<std::shared_ptr<OrvexUserMessage>>;

    static constexpr const char* GlobalChatTopic = "global_chat_";

    explicit OrvexMessagesService(RpcClient& client);
    ~OrvexMessagesService() override;

    // Raised after the event of the message's chat.
    OrvexEvent<const OrvexUserMessagesEventArgs&> MessageFromFriendEvent;
    // A chat has a new last message, or was read.
    OrvexEvent<const OrvexChatEventArgs&> ChatUpdatedEvent;
    // The friend of a chat has changed.
    OrvexEvent<const OrvexChatEventArgs&> ChatMemberUpdatedEvent;
    OrvexEvent<const UnreadChatsCountChangedEventArgs&> UnreadChatsCountChangedEvent;
    OrvexEvent<const OrvexChatEventArgs&> ChatAddedEvent;
    // Messages of the global chats that are subscribed to.
    OrvexEvent<const OrvexGlobalChatUserMessageArgs&> OnIncomingGlobalChatMessageEvent;

    // How many chats have unread messages.
    int32_t GetUnreaChatsCount() const;
    // The chat with a friend, or with a group by its id; none when there is none.
    std::shared_ptr<OrvexChat> GetFriendChat(const std::string& friendId) const;
    // All chats, the newest first.
    Chats GetChats() const;

    // Sends a message; returns it as sent. The first one starts a chat.
    Task<std::shared_ptr<OrvexUserMessage>> SendFriendMsg(const std::string& friendId,
                                                          const std::string& msg);
    // Pages are counted from 0. KeyNotFoundException for a message of somebody without a chat.
    Task<Messages> GetFriendMsgs(const std::string& friendId, int32_t page, int32_t pageSize);
    Task<> ReadFriendMsgs(const std::string& friendId);
    // Deletes the messages with a friend, and the chat as well.
    Task<> DeleteFriendMsgs(const std::string& friendId);

    // Messages of a group leave its chat as it is, and have no sender.
    Task<> SendGroupMsg(const std::string& groupId, const std::string& msg);
    Task<Messages> GetGroupMsgs(const std::string& groupId, int32_t page, int32_t pageSize);
    Task<> ReadGroupMsgs(const std::string& groupId);
    Task<> DeleteGroupMsgs(const std::string& groupId);

    // Global chats are for reading: this sends nothing.
    Task<> SendGlobalChatMsg(const std::string& topic, const std::string& message);
    Task<> SubscribeToGlobalChat(const std::string& server);
    Task<> UnsubscribeGlobalChat(const std::string& server);

    void Load() override;
    void BindEvents() override;
    void UnbindEvents() override;

private:
    void ListenToFriends();
    void OnMsgFromFriend(const schema::chat::UserMessage& proto);
    // Sets a chat's last message. Returns the chat, and whether it is a new one: its friend is asked for
    // then.
    std::pair<std::shared_ptr<OrvexChat>, bool> SetLastMessage(const std::string& friendId,
                                                               const std::string& message, int64_t timestamp,
                                                               int32_t unread);
    void AddUnreadChats(int32_t difference);

    RpcClient& client;
    const std::unique_ptr<ChatRemoteService> remote;
    const std::unique_ptr<FriendsRemoteService> friends;
    const std::shared_ptr<FriendsRemoteEventListener> friendsListener;
    const std::shared_ptr<MessagesRemoteEventListener> listener;

    // Guards what follows and the changes of chats. The count is announced under it, so that the last one
    // announced is right; a listener that runs at once may ask back.
    mutable RecursiveMutex mutex;
    std::map<std::string, std::shared_ptr<OrvexChat>> chats GUARDED_BY(mutex);
    int32_t unreadChats GUARDED_BY(mutex) = 0;
};

}  // namespace game
