#include "backend/rpc/remote/chat_remote_service.h"
#include "backend/rpc/remote/group_remote_service.h"
#include "backend/rpc/remote/messages_remote_event_listener.h"
#include "backend/rpc/rpc_error.h"
#include "localbackend/arguments.h"
#include "localbackend/friends.h"
#include "localbackend/limits.h"
#include "localbackend/players.h"
#include "localbackend/services.h"
#include "localbackend/talk.h"

namespace game {

namespace {

using schema::chat::ChatUser;
using schema::groups::Group;

Talk FriendTalk(BackEnd& backEnd, PlayerId player, const std::string& id) {
    const auto [first, second] = std::minmax({player, FindPlayer(backEnd, id)});
    return Talk(backEnd, "friends " + std::to_string(first) + " " + std::to_string(second));
}

// The chat of a group, only for those who are in it.
Talk GroupTalk(BackEnd& backEnd, PlayerId player, const std::string& id) {
    Talk talk(backEnd, "group " + id);
    if (!talk.Has(player)) throw GroupNotFoundRpcException();
    return talk;
}

Group ReadGroup(BackEnd& backEnd, const std::string& id) {
    Group group;
    group.set_id(id);
    for (const PlayerId player : Talk(backEnd, "group " + id).Players()) {
        *group.add_players() = ReadPlayer(backEnd, player);
        group.set_name(group.name() + (group.name().empty() ? "" : ", ") + group.players().rbegin()->name());
    }
    return group;
}

// Every chat in which there is something left to read again.
std::vector<ChatUser> ReadChats(BackEnd& backEnd, PlayerId player) {
    std::vector<ChatUser> chats;
    for (
        const auto& [name, text, date] : backEnd.Data().All<std::string, std::string, int64_t>(
            R"(SELECT name, text, date FROM chat JOIN message ON message.id = (SELECT max(id) FROM message WHERE chat = name)
                WHERE player = ? AND message.id > deleted AND name NOT LIKE 'clan %' ORDER BY message.id DESC LIMIT ?)",
            player, maxChats)) {
        ChatUser& chat = chats.emplace_back();
        if (name.starts_with("group ")) {
            *chat.mutable_group() = ReadGroup(backEnd, name.substr(6));
        } else {
            const size_t blank = name.rfind(' ');
            const PlayerId first = ParseId(std::string_view(name).substr(8, blank - 8)),
                           second = ParseId(std::string_view(name).substr(blank + 1));
            *chat.mutable_player() = ReadFriend(backEnd, player, first == player ? second : first);
        }
        chat.set_message(text);
        chat.set_timestamp(date);
        chat.set_unreadmsgscount(Talk(backEnd, name).CountUnread(player));
    }
    return chats;
}

void AddGroups(BackEnd& backEnd) {
    Database& data = backEnd.Data();
    data.MakeTable(
        "CREATE TABLE IF NOT EXISTS chat_group (id INTEGER PRIMARY KEY AUTOINCREMENT, date INTEGER NOT "
        "NULL)");
    // Clients keep the chats with friends and with groups together, by id: no group has a player's number.
    data.Run(
        "INSERT INTO sqlite_sequence SELECT 'chat_group', 1000000000 WHERE NOT EXISTS "
        "(SELECT 1 FROM sqlite_sequence WHERE name = 'chat_group')");
    // Players who were asked may come back after they have left.
    data.MakeTable(
        "CREATE TABLE IF NOT EXISTS chat_group_player (chat_group INTEGER NOT NULL, player INTEGER NOT NULL, "
        "PRIMARY KEY (chat_group, player))");

    backEnd.ForPlayers(&GroupRemoteService::CreateGroup,
                       [&](PlayerId player, const std::vector<std::string>& friendIds) {
                           if (friendIds.empty() || friendIds.size() >= maxGroupPlayers)
                               throw InvalidArgumentRpcException();
                           data.Run("INSERT INTO chat_group (date) VALUES (?)", BackEnd::Now());
                           const int64_t group = data.LastId();
                           std::vector<PlayerId> players{player};
                           for (const std::string& id : friendIds) {
                               players.push_back(FindPlayer(backEnd, id));
                               if (RelationshipOf(backEnd, player, players.back()) != schema::friends::Friend)
                                   throw PrivacyRestrictionRpcException();
                           }
                           for (const PlayerId each : players) {
                               data.Run("INSERT OR IGNORE INTO chat_group_player VALUES (?, ?)", group, each);
                               Talk(backEnd, "group " + std::to_string(group)).Join(each);
                           }
                           return ReadGroup(backEnd, std::to_string(group));
                       });
    backEnd.ForPlayers(&GroupRemoteService::JoinGroup, [&](PlayerId player, const std::string& id) {
        if (!data.Find<int>("SELECT 1 FROM chat_group_player WHERE chat_group = ? AND player = ?",
                            ParseId(id), player)) {
            throw GroupNotFoundRpcException();
        }
        // Digits may begin with zeros.
        const std::string group = std::to_string(ParseId(id));
        Talk(backEnd, "group " + group).Join(player);
        return ReadGroup(backEnd, group);
    });
    backEnd.ForPlayers(&GroupRemoteService::LeaveGroup, [&](PlayerId player, const std::string& id) {
        GroupTalk(backEnd, player, id).Leave(player);
    });
}

}  // namespace

void AddChats(BackEnd& backEnd) {
    using Remote = ChatRemoteService;
    using Events = MessagesRemoteEventListener;
    Talk::MakeTables(backEnd.Data());
    AddGroups(backEnd);

    backEnd.ForPlayers(&Remote::SendFriendMsg,
                       [&](PlayerId player, const std::string& id, const std::string& text) {
                           const PlayerId other = FindPlayer(backEnd, id);
                           if (other == player) throw InvalidArgumentRpcException();
                           CheckNotBlocked(backEnd, player, other);
                           Talk talk = FriendTalk(backEnd, player, id);
                           talk.Join(player);
                           talk.Join(other);
                           backEnd.Push(other, &Events::OnMsgFromFriend, talk.Say(player, text));
                       });
    backEnd.ForPlayers(&Remote::GetFriendMsgs,
                       [&](PlayerId player, const std::string& id, int32_t page, int32_t size) {
                           return FriendTalk(backEnd, player, id).Read(player, page, size);
                       });
    backEnd.ForPlayers(&Remote::ReadFriendMsgs, [&](PlayerId player, const std::string& id) {
        FriendTalk(backEnd, player, id).MarkRead(player);
    });
    backEnd.ForPlayers(&Remote::DeleteFriendMsgs, [&](PlayerId player, const std::string& id) {
        FriendTalk(backEnd, player, id).Delete(player);
    });

    // No event tells of these.
    backEnd.ForPlayers(&Remote::SendGroupMsg,
                       [&](PlayerId player, const std::string& id, const std::string& text) {
                           GroupTalk(backEnd, player, id).Say(player, text);
                       });
    backEnd.ForPlayers(&Remote::GetGroupMsgs,
                       [&](PlayerId player, const std::string& id, int32_t page, int32_t size) {
                           return GroupTalk(backEnd, player, id).Read(player, page, size);
                       });
    backEnd.ForPlayers(&Remote::ReadGroupMsgs, [&](PlayerId player, const std::string& id) {
        GroupTalk(backEnd, player, id).MarkRead(player);
    });
    backEnd.ForPlayers(&Remote::DeleteGroupMsgs, [&](PlayerId player, const std::string& id) {
        GroupTalk(backEnd, player, id).Delete(player);
    });

    backEnd.ForPlayers(&Remote::GetChatUsers, [&](PlayerId player) { return ReadChats(backEnd, player); });
    backEnd.ForPlayers(&Remote::GetUnreadChatUsersCount, [&](PlayerId player) {
        return *backEnd.Data().Find<int32_t>(
            R"(SELECT count(*) FROM chat WHERE player = ? AND name NOT LIKE 'clan %' AND EXISTS (
                SELECT 1 FROM message WHERE chat = name AND sender != player AND id > max(read, deleted)))",
            player);
    });

    // Not kept: it reaches those who listen.
    backEnd.ForPlayers(&Remote::SendGlobalChatMessage,
                       [&](PlayerId player, const std::string& topic, const std::string& text) {
                           if (!topic.starts_with("global_chat_")) throw InvalidArgumentRpcException();
                           Talk::CheckText(text);
                           schema::chat::GlobalChatUserMessage message;
                           message.set_message(text);
                           *message.mutable_sender() = ReadPlayer(backEnd, player);
                           message.set_timestamp(BackEnd::Now());
                           backEnd.PushToTopic(topic, &Events::OnIncomingGlobalChatMessage, message);
                       });
}

}  // namespace game
