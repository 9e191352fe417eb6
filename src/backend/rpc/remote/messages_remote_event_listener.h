#pragma once

#include "backend/rpc/remote_event.h"
#include "backend/schema/chat_message.pb.h"

namespace game {

// Events of messages from friends and of the global chat.
class MessagesRemoteEventListener : public RemoteEventListener {
public:
    MessagesRemoteEventListener() : RemoteEventListener("MessagesRemoteEventListener") {}

    RemoteEvent<void(schema::chat::UserMessage userMessage)> OnMsgFromFriend{this, "onMsgFromFriend"};
    RemoteEvent<void(schema::chat::GlobalChatUserMessage message)> OnIncomingGlobalChatMessage{
        this, "onIncomingGlobalChatMessage"};
};

}  // namespace game
