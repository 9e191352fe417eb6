#pragma once

#include "backend/schema/chat_message.pb.h"
#include "localbackend/back_end.h"

namespace game {

// A chat: messages between those who share it. Its name tells who they are: "friends 1 2", "group 5", "clan
// 7". Each of them has their own place in it: what they have read, and what they have deleted for themselves.
class Talk {
public:
    using Message = schema::chat::UserMessage;

    Talk(BackEnd& backEnd, std::string name) : data(backEnd.Data()), name(std::move(name)) {}
    static void MakeTables(Database& data);
    // ConstraintViolationRpcException for a message that is empty or too long.
    static void CheckText(const std::string& text);

    // Adds a player, who sees what is said from now on; whoever is there already stays as they are.
    void Join(PlayerId player);
    void Leave(PlayerId player);
    // Deletes what a player has said, for everybody.
    void DeleteMessagesOf(PlayerId sender);
    bool Has(PlayerId player);
    std::vector<PlayerId> Players();

    // Adds a message, after a look at its text.
    Message Say(PlayerId sender, const std::string& text);
    // A page of messages. Page 0 has the newest ones; each page begins with its oldest. isRead tells whether
    // all others have read it.
    std::vector<Message> Read(PlayerId reader, int32_t page, int32_t size);
    int32_t CountUnread(PlayerId reader);
    void MarkRead(PlayerId reader);
    void Delete(PlayerId reader);

private:
    Database& data;
    const std::string name;
};

}  // namespace game
