#pragma once

#include "backend/rpc/message_mapper.h"
#include "backend/schema/chat_message.pb.h"
#include "backend/services/messages/orvex_chat.h"

namespace game {

class GroupMapper : public MessageMapper<schema::groups::Group, OrvexGroup> {
public:
    std::shared_ptr<OrvexGroup> ToOriginal(const schema::groups::Group& proto) const override;
};

class ChatMapper : public MessageMapper<schema::chat::ChatUser, OrvexChat> {
public:
    // The chat has a group when the message has one.
    std::shared_ptr<OrvexChat> ToOriginal(const schema::chat::ChatUser& proto) const override;
};

class OrvexUserMessageMapper : public MessageMapper<schema::chat::UserMessage, OrvexUserMessage> {
public:
    // The message that is returned has no sender.
    std::shared_ptr<OrvexUserMessage> ToOriginal(const schema::chat::UserMessage& proto) const override;
};

}  // namespace game
