#include "localbackend/talk.h"

#include "backend/rpc/rpc_error.h"
#include "localbackend/arguments.h"
#include "localbackend/limits.h"

namespace game {

void Talk::MakeTables(Database& data) {
    data.MakeTable(R"(CREATE TABLE IF NOT EXISTS message (
        id INTEGER PRIMARY KEY AUTOINCREMENT,
        chat TEXT NOT NULL,
        sender INTEGER NOT NULL REFERENCES player,
        text TEXT NOT NULL,
        date INTEGER NOT NULL))");
    data.Run("CREATE INDEX IF NOT EXISTS message_chat ON message (chat)");
    // The last message that they have read, and the last one that they have deleted.
    data.MakeTable(R"(CREATE TABLE IF NOT EXISTS chat (
        player INTEGER NOT NULL REFERENCES player,
        name TEXT NOT NULL,
        read INTEGER NOT NULL,
        deleted INTEGER NOT NULL,
        PRIMARY KEY (player, name)))");
    data.Run("CREATE INDEX IF NOT EXISTS chat_name ON chat (name)");
}

void Talk::CheckText(const std::string& text) {
    if (text.empty() || text.size() > maxMessageBytes) throw ConstraintViolationRpcException();
}

void Talk::Join(PlayerId player) {
    data.Run(
        "INSERT OR IGNORE INTO chat SELECT ?1, ?2, coalesce(max(id), 0), coalesce(max(id), 0) FROM message "
        "WHERE chat = ?2",
        player, name);
}

void Talk::Leave(PlayerId player) {
    data.Run("DELETE FROM chat WHERE player = ? AND name = ?", player, name);
}

void Talk::DeleteMessagesOf(PlayerId sender) {
    data.Run("DELETE FROM message WHERE chat = ? AND sender = ?", name, sender);
}

bool Talk::Has(PlayerId player) {
    return data.Find<int>("SELECT 1 FROM chat WHERE player = ? AND name = ?", player, name).has_value();
}

std::vector<PlayerId> Talk::Players() {
    return data.All<PlayerId>("SELECT player FROM chat WHERE name = ? ORDER BY rowid", name);
}

Talk::Message Talk::Say(PlayerId sender, const std::string& text) {
    CheckText(text);
    Message message;
    message.set_senderid(std::to_string(sender));
    message.set_message(text);
    message.set_timestamp(BackEnd::Now());
    data.Run("INSERT INTO message (chat, sender, text, date) VALUES (?, ?, ?, ?)", name, sender, text,
             message.timestamp());
    // Now and then, since it walks through the whole chat.
    if (data.LastId() % 100 == 0) {
        data.Run(
            "DELETE FROM message WHERE chat = ?1 AND id <= (SELECT id FROM message WHERE chat = ?1 ORDER BY "
            "id DESC LIMIT 1 OFFSET ?2)",
            name, maxChatMessages);
    }
    return message;
}

std::vector<Talk::Message> Talk::Read(PlayerId reader, int32_t page, int32_t size) {
    const Paging paging(page, size);
    std::vector<Message> messages;
    for (
        const auto& [sender, text, date, isRead] : data.All<std::string, std::string, int64_t, bool>(
            R"(SELECT sender, text, date, NOT EXISTS (SELECT 1 FROM chat WHERE name = ?1 AND player != sender AND read < message.id)
                FROM message WHERE chat = ?1 AND id > (SELECT deleted FROM chat WHERE player = ?2 AND name = ?1)
                ORDER BY id DESC LIMIT ?3 OFFSET ?4)",
            name, reader, paging.limit, paging.offset)) {
        Message& message = messages.emplace_back();
        message.set_senderid(sender);
        message.set_message(text);
        message.set_timestamp(date);
        message.set_isread(isRead);
    }
    std::reverse(messages.begin(), messages.end());
    return messages;
}

int32_t Talk::CountUnread(PlayerId reader) {
    return *data.Find<int32_t>(
        "SELECT count(*) FROM message WHERE chat = ?1 AND sender != ?2 AND id > (SELECT max(read, deleted) "
        "FROM chat WHERE player = ?2 AND name = ?1)",
        name, reader);
}

void Talk::MarkRead(PlayerId reader) {
    data.Run(
        "UPDATE chat SET read = (SELECT coalesce(max(id), 0) FROM message WHERE chat = ?2) WHERE player = ?1 "
        "AND name = ?2",
        reader, name);
}

void Talk::Delete(PlayerId reader) {
    MarkRead(reader);
    data.Run("UPDATE chat SET deleted = read WHERE player = ? AND name = ?", reader, name);
}

}  // namespace game
