#include "backend/services/messages/orvex_messages_service.h"

#include <algorithm>

#include "backend/rpc/orvex_player_api.h"
#include "backend/rpc/remote/chat_remote_service.h"
#include "backend/rpc/remote/friends_remote_event_listener.h"
#include "backend/rpc/remote/friends_remote_service.h"
#include "backend/rpc/remote/messages_remote_event_listener.h"
#include "backend/services/friends/friend_mapper.h"
#include "backend/services/messages/chat_mapper.h"
#include "backend/services/player/orvex_player_service.h"
#include "backend/services/player/player_mapper.h"
#include "backend/services/unix_time.h"

namespace game {

using schema::friends::PlayerFriend;

OrvexMessagesService::OrvexMessagesService(RpcClient& client)
    : client(client),
      remote(std::make_unique<ChatRemoteService>(&client)),
      friends(std::make_unique<FriendsRemoteService>(&client)),
      friendsListener(std::make_shared<FriendsRemoteEventListener>()),
      listener(std::make_shared<MessagesRemoteEventListener>()) {
    ListenToFriends();
    listener->OnMsgFromFriend = [this](const schema::chat::UserMessage& proto) { OnMsgFromFriend(proto); };
    listener->OnIncomingGlobalChatMessage = [this](const schema::chat::GlobalChatUserMessage& proto) {
        OnIncomingGlobalChatMessageEvent.Invoke(
            {PlayerMapper().ToOriginal(proto.sender()), proto.message(), proto.timestamp()});
    };
}

OrvexMessagesService::~OrvexMessagesService() = default;

void OrvexMessagesService::ListenToFriends() {
    // Changes the friend of a chat, when there is a chat.
    const auto change = [this](const std::string& friendId, const auto& make) {
        const std::shared_ptr<OrvexChat> chat = GetFriendChat(friendId);
        if (!chat || chat->IsGroup()) return;
        make(*chat->Friend);
        ChatMemberUpdatedEvent.Invoke({chat});
    };
    const auto setRelationship = [change](const PlayerFriend& proto) {
        change(proto.player().id(), [&](OrvexFriend& player) {
            player.Relationship = RelationshipStatusMapper::ToOriginal(proto.relationshipstatus());
        });
    };
    const auto endRelationship = [change](const std::string& friendId) {
        change(friendId, [](OrvexFriend& player) { player.Relationship = RelationshipStatus::None; });
    };
    friendsListener->OnNewFriendshipRequest = setRelationship;
    friendsListener->OnFriendAdded = setRelationship;
    friendsListener->OnRevokeFriendshipRequest = endRelationship;
    friendsListener->OnFriendRemoved = endRelationship;
    friendsListener->OnFriendNameChanged = [change](const std::string& friendId, const std::string& newName) {
        change(friendId, [&](OrvexFriend& player) { player.Name = newName; });
    };
    friendsListener->OnPlayerStatusChanged = [change](const std::string& friendId,
                                                      const schema::player::PlayerStatus& newStatus) {
        change(friendId, [&](OrvexFriend& player) {
            player.PlayerStatus = PlayerStatusMapper().ToOriginal(newStatus);
        });
    };
    friendsListener->OnFriendAvatarChanged = [change](const std::string& friendId,
                                                      const std::string& avatarId) {
        change(friendId, [&](OrvexFriend& player) {
            player.AvatarId = avatarId;
            player.Avatar = nullptr;
        });
    };
}

void OrvexMessagesService::Load() {
    const int32_t unread = remote->GetUnreadChatUsersCount();
    std::map<std::string, std::shared_ptr<OrvexChat>> loaded;
    for (const auto& chat : ChatMapper().ToOriginalList(remote->GetChatUsers()))
        loaded.emplace(chat->Id(), chat);
    const Lock lock(mutex);
    chats.swap(loaded);
    unreadChats = unread;
}

void OrvexMessagesService::BindEvents() {
    client.AddEventListener(friendsListener);
    client.AddEventListener(listener);
}

void OrvexMessagesService::UnbindEvents() {
    client.RemoveEventListener(friendsListener);
    client.RemoveEventListener(listener);
}

int32_t OrvexMessagesService::GetUnreaChatsCount() const {
    const Lock lock(mutex);
    return unreadChats;
}

std::shared_ptr<OrvexChat> OrvexMessagesService::GetFriendChat(const std::string& friendId) const {
    const Lock lock(mutex);
    const auto found = chats.find(friendId);
    return found == chats.end() ? nullptr : found->second;
}

OrvexMessagesService::Chats OrvexMessagesService::GetChats() const {
    const Lock lock(mutex);
    Chats newest;
    for (const auto& [id, chat] : chats) newest.push_back(chat);
    std::ranges::stable_sort(newest,
                             [](const auto& a, const auto& b) { return a->Timestamp > b->Timestamp; });
    return newest;
}

void OrvexMessagesService::AddUnreadChats(int32_t difference) {
    const Lock lock(mutex);
    unreadChats += difference;
    UnreadChatsCountChangedEvent.Invoke({unreadChats});
}

std::pair<std::shared_ptr<OrvexChat>, bool> OrvexMessagesService::SetLastMessage(const std::string& friendId,
                                                                                 const std::string& message,
                                                                                 int64_t timestamp,
                                                                                 int32_t unread) {
    Lock lock(mutex);
    std::shared_ptr<OrvexFriend> player;
    while (!player && !chats.contains(friendId)) {
        lock.Release();
        player = FriendMapper().ToOriginal(friends->GetPlayerFriend(friendId));
        lock.Take();
    }
    std::shared_ptr<OrvexChat>& chat = chats[friendId];
    const bool isNew = !chat;
    if (isNew) chat = std::make_shared<OrvexChat>(player, message, timestamp, 0);
    chat->Message = message;
    chat->Timestamp = timestamp;
    if (unread > 0 && chat->UnreadMsgsCount == 0) AddUnreadChats(1);
    chat->UnreadMsgsCount += unread;
    return {chat, isNew};
}

void OrvexMessagesService::OnMsgFromFriend(const schema::chat::UserMessage& proto) {
    const auto [chat, isNew] = SetLastMessage(proto.senderid(), proto.message(), proto.timestamp(), 1);
    (isNew ? ChatAddedEvent : ChatUpdatedEvent).Invoke({chat});
    const std::shared_ptr<OrvexUserMessage> message = OrvexUserMessageMapper().ToOriginal(proto);
    message->Sender = chat->Friend;
    MessageFromFriendEvent.Invoke({message});
}

Task<std::shared_ptr<OrvexUserMessage>> OrvexMessagesService::SendFriendMsg(const std::string& friendId,
                                                                            const std::string& msg) {
    return OrvexPlayerApi::Instance().Async([=, this] {
        remote->SendFriendMsg(friendId, msg);
        const int64_t now = UnixMilliseconds();
        const auto [chat, isNew] = SetLastMessage(friendId, msg, now, 0);
        (isNew ? ChatAddedEvent : ChatUpdatedEvent).Invoke({chat});
        return std::make_shared<OrvexUserMessage>(OrvexUserMessage{nullptr, msg, now});
    });
}

Task<OrvexMessagesService::Messages> OrvexMessagesService::GetFriendMsgs(const std::string& friendId,
                                                                         int32_t page, int32_t pageSize) {
    return OrvexPlayerApi::Instance().Async([=, this] {
        const std::shared_ptr<OrvexPlayer> me = OrvexPlayerService::Instance()->Player;
        Messages messages;
        for (const schema::chat::UserMessage& proto : remote->GetFriendMsgs(friendId, page, pageSize)) {
            messages.push_back(OrvexUserMessageMapper().ToOriginal(proto));
            if (proto.senderid() == me->Id) continue;
            const std::shared_ptr<OrvexChat> chat = GetFriendChat(proto.senderid());
            if (!chat) throw KeyNotFoundException("There is no chat with " + proto.senderid());
            messages.back()->Sender = chat->Friend;
        }
        return messages;
    });
}

Task<> OrvexMessagesService::ReadFriendMsgs(const std::string& friendId) {
    return OrvexPlayerApi::Instance().Async([=, this] {
        const std::shared_ptr<OrvexChat> chat = GetFriendChat(friendId);
        if (!chat) return;
        remote->ReadFriendMsgs(friendId);
        const Lock lock(mutex);
        // Another call may have been faster.
        if (chat->UnreadMsgsCount.exchange(0) > 0) AddUnreadChats(-1);
        ChatUpdatedEvent.Invoke({chat});
    });
}

Task<> OrvexMessagesService::DeleteFriendMsgs(const std::string& friendId) {
    return OrvexPlayerApi::Instance().Async([=, this] {
        remote->DeleteFriendMsgs(friendId);
        const Lock lock(mutex);
        const auto deleted = chats.extract(friendId);
        if (deleted && deleted.mapped()->UnreadMsgsCount > 0) AddUnreadChats(-1);
    });
}

Task<> OrvexMessagesService::SendGroupMsg(const std::string& groupId, const std::string& msg) {
    return OrvexPlayerApi::Instance().Async([=, this] { remote->SendGroupMsg(groupId, msg); });
}

Task<OrvexMessagesService::Messages> OrvexMessagesService::GetGroupMsgs(const std::string& groupId,
                                                                        int32_t page, int32_t pageSize) {
    return OrvexPlayerApi::Instance().Async([=, this] {
        return OrvexUserMessageMapper().ToOriginalList(remote->GetGroupMsgs(groupId, page, pageSize));
    });
}

Task<> OrvexMessagesService::ReadGroupMsgs(const std::string& groupId) {
    return OrvexPlayerApi::Instance().Async([=, this] { remote->ReadGroupMsgs(groupId); });
}

Task<> OrvexMessagesService::DeleteGroupMsgs(const std::string& groupId) {
    return OrvexPlayerApi::Instance().Async([=, this] { remote->DeleteGroupMsgs(groupId); });
}

Task<> OrvexMessagesService::SendGlobalChatMsg(const std::string&, const std::string&) {
    return OrvexPlayerApi::Instance().Async([] {});
}

Task<> OrvexMessagesService::SubscribeToGlobalChat(const std::string& server) {
    return OrvexPlayerApi::Instance().Subscribe(GlobalChatTopic + server);
}

Task<> OrvexMessagesService::UnsubscribeGlobalChat(const std::string& server) {
    return OrvexPlayerApi::Instance().Unsubscribe(GlobalChatTopic + server);
}

}  // namespace game
