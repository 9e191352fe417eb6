#include "localbackend/friends.h"

#include "backend/rpc/remote/friends_remote_event_listener.h"
#include "backend/rpc/remote/friends_remote_service.h"
#include "backend/rpc/rpc_error.h"
#include "localbackend/arguments.h"
#include "localbackend/players.h"
#include "localbackend/services.h"

namespace game {

using namespace schema::friends;

namespace {

using Events = FriendsRemoteEventListener;
using Statuses = std::vector<RelationshipStatus>;

void Set(BackEnd& backEnd, PlayerId player, PlayerId other, RelationshipStatus status) {
    if (status == None) {
        backEnd.Data().Run("DELETE FROM relationship WHERE player = ? AND other = ?", player, other);
    } else {
        backEnd.Data().Run("INSERT OR REPLACE INTO relationship VALUES (?, ?, ?, ?)", player, other, status,
                           BackEnd::Now());
    }
}

// Tells both of them.
void MakeFriends(BackEnd& backEnd, PlayerId player, PlayerId other) {
    Set(backEnd, player, other, Friend);
    Set(backEnd, other, player, Friend);
    backEnd.Push(other, &Events::OnFriendAdded, ReadFriend(backEnd, other, player));
    backEnd.Push(player, &Events::OnFriendAdded, ReadFriend(backEnd, player, other));
}

// Ends what the two are to each other, and tells the other one. A block of their own stays.
void Separate(BackEnd& backEnd, PlayerId player, PlayerId other) {
    const RelationshipStatus was = RelationshipOf(backEnd, player, other);
    Set(backEnd, player, other, None);
    if (RelationshipOf(backEnd, other, player) != Blocked) Set(backEnd, other, player, None);
    if (was == Friend) backEnd.Push(other, &Events::OnFriendRemoved, std::to_string(player));
    if (was == RequestRecipient)
        backEnd.Push(other, &Events::OnRevokeFriendshipRequest, std::to_string(player));
}

RelationshipStatus SendRequest(BackEnd& backEnd, PlayerId player, PlayerId other) {
    if (player == other) throw InvalidArgumentRpcException();
    CheckNotBlocked(backEnd, player, other);
    if (RelationshipOf(backEnd, player, other) != None) {
        // The other one has asked before, which is over now.
        backEnd.Push(player, &Events::OnRevokeFriendshipRequest, std::to_string(other));
        MakeFriends(backEnd, player, other);
        return Friend;
    }
    Set(backEnd, player, other, RequestRecipient);
    Set(backEnd, other, player, RequestInitiator);
    backEnd.Push(other, &Events::OnNewFriendshipRequest, ReadFriend(backEnd, other, player));
    return RequestRecipient;
}

// Whoever is accepted is a friend for the client, so a request that was withdrawn meanwhile fails.
RelationshipStatus AcceptRequest(BackEnd& backEnd, PlayerId player, PlayerId other) {
    const RelationshipStatus status = RelationshipOf(backEnd, player, other);
    if (status != RequestInitiator && status != Ignored) throw RequestNotFoundRpcException();
    MakeFriends(backEnd, player, other);
    // The client keeps whom it knew from its list of requests, who may have come or gone since.
    backEnd.Push(player, &Events::OnPlayerStatusChanged, std::to_string(other),
                 ReadPlayerStatus(backEnd, other));
    return Friend;
}

// What a player may do with a relationship, and what becomes of it.
struct Change {
    RpcMethod<RelationshipStatus(std::string)> FriendsRemoteService::* method;
    // Anything else is left as it is.
    Statuses from;
    RelationshipStatus (*make)(BackEnd& backEnd, PlayerId player, PlayerId other);
};

RelationshipStatus End(BackEnd& backEnd, PlayerId player, PlayerId other) {
    Separate(backEnd, player, other);
    return None;
}

const Change changes[] = {
    {&FriendsRemoteService::SendFriendRequest, {None, Blocked, RequestInitiator, Ignored}, SendRequest},
    {&FriendsRemoteService::AcceptFriendRequest,
     {None, Blocked, RequestRecipient, RequestInitiator, Ignored},
     AcceptRequest},
    {&FriendsRemoteService::IgnoreFriendRequest,
     {RequestInitiator},
     [](BackEnd& backEnd, PlayerId player, PlayerId other) {
         // The other one isn't told.
         Set(backEnd, player, other, Ignored);
         return Ignored;
     }},
    {&FriendsRemoteService::RevokeFriendRequest, {RequestRecipient}, End},
    {&FriendsRemoteService::RemoveFriend, {Friend}, End},
    {&FriendsRemoteService::BlockFriend,
     {None, RequestRecipient, Friend, RequestInitiator, Ignored},
     [](BackEnd& backEnd, PlayerId player, PlayerId other) {
         if (player == other) throw InvalidArgumentRpcException();
         Separate(backEnd, player, other);
         Set(backEnd, player, other, Blocked);
         return Blocked;
     }},
    {&FriendsRemoteService::UnblockFriend, {Blocked}, End},
};

// A mask with one bit for each status.
int MaskOf(const Statuses& statuses) {
    int mask = 0;
    for (const RelationshipStatus status : statuses)
        mask |= int(status) >= 0 && int(status) < 31 ? 1 << int(status) : 0;
    return mask;
}

std::vector<PlayerFriend> ReadFriends(BackEnd& backEnd, PlayerId viewer,
                                      const std::vector<PlayerId>& players) {
    std::vector<PlayerFriend> friends;
    for (const PlayerId player : players) friends.push_back(ReadFriend(backEnd, viewer, player));
    return friends;
}

}  // namespace

RelationshipStatus RelationshipOf(BackEnd& backEnd, PlayerId player, PlayerId other) {
    return backEnd.Data()
        .Find<RelationshipStatus>("SELECT status FROM relationship WHERE player = ? AND other = ?", player,
                                  other)
        .value_or(None);
}

PlayerFriend ReadFriend(BackEnd& backEnd, PlayerId viewer, PlayerId player) {
    PlayerFriend seen;
    *seen.mutable_player() = ReadPlayer(backEnd, player);
    if (viewer == player || !IsBlocked(backEnd, viewer, player))
        *seen.mutable_player()->mutable_playerstatus() = ReadPlayerStatus(backEnd, player);
    const auto relationship = backEnd.Data().Find<RelationshipStatus, int64_t>(
        "SELECT status, date FROM relationship WHERE player = ? AND other = ?", viewer, player);
    if (relationship) {
        seen.set_relationshipstatus(std::get<0>(*relationship));
        seen.set_lastrelationshipupdate(std::get<1>(*relationship));
    }
    return seen;
}

std::vector<PlayerId> FriendsOf(BackEnd& backEnd, PlayerId player) {
    return backEnd.Data().All<PlayerId>("SELECT other FROM relationship WHERE player = ? AND status = ?",
                                        player, Friend);
}

bool IsBlocked(BackEnd& backEnd, PlayerId player, PlayerId other) {
    return RelationshipOf(backEnd, player, other) == Blocked ||
           RelationshipOf(backEnd, other, player) == Blocked;
}

void CheckNotBlocked(BackEnd& backEnd, PlayerId player, PlayerId other) {
    if (IsBlocked(backEnd, player, other)) throw BlockedPlayerRpcException();
}

void AddFriends(BackEnd& backEnd) {
    Database& data = backEnd.Data();
    // What each player has with another one, as they see it. No row means no relationship.
    data.MakeTable(R"(CREATE TABLE IF NOT EXISTS relationship (
        player INTEGER NOT NULL REFERENCES player,
        other INTEGER NOT NULL REFERENCES player,
        status INTEGER NOT NULL,
        date INTEGER NOT NULL,
        PRIMARY KEY (player, other)))");

    backEnd.presenceChanged = [&backEnd](PlayerId player) {
        PushToFriends(backEnd, player, &Events::OnPlayerStatusChanged, std::to_string(player),
                      ReadPlayerStatus(backEnd, player));
    };

    for (const Change& change : changes) {
        backEnd.ForPlayers(change.method, [&backEnd, &change](PlayerId player, const std::string& id) {
            const PlayerId other = FindPlayer(backEnd, id);
            const RelationshipStatus status = RelationshipOf(backEnd, player, other);
            if (!(MaskOf(change.from) & 1 << int(status))) return status;
            return change.make(backEnd, player, other);
        });
    }

    using Remote = FriendsRemoteService;
    backEnd.ForPlayers(&Remote::GetPlayerFriends, [&](PlayerId player, const Statuses& statuses, int32_t page,
                                                      int32_t size) {
        const Paging paging(page, size);
        return ReadFriends(backEnd, player,
                           data.All<PlayerId>(
                               R"(SELECT other FROM relationship JOIN player ON player.id = other
               WHERE player = ? AND (1 << status) & ? ORDER BY name COLLATE NOCASE, other LIMIT ? OFFSET ?)",
                               player, MaskOf(statuses), paging.limit, paging.offset));
    });
    backEnd.ForPlayers(&Remote::GetPlayerFriendsCount, [&](PlayerId player, const Statuses& statuses) {
        return *data.Find<int64_t>("SELECT count(*) FROM relationship WHERE player = ? AND (1 << status) & ?",
                                   player, MaskOf(statuses));
    });
    backEnd.ForPlayers(&Remote::GetPlayerFriendsIds, [&](PlayerId player, const Statuses& statuses) {
        return data.All<std::string>("SELECT other FROM relationship WHERE player = ? AND (1 << status) & ?",
                                     player, MaskOf(statuses));
    });
    backEnd.ForPlayers(&Remote::GetPlayerFriend, [&](PlayerId player, const std::string& id) {
        return ReadFriend(backEnd, player, FindPlayer(backEnd, id));
    });
    backEnd.ForPlayers(&Remote::GetPlayer, [&](PlayerId player, const std::string& id) {
        return ReadFriend(backEnd, player, FindPlayer(backEnd, id)).player();
    });
    backEnd.ForPlayers(&Remote::GetOnlineStatus, [&](PlayerId, const std::string& id) {
        return ReadPlayerStatus(backEnd, FindPlayer(backEnd, id)).onlinestatus();
    });
    // By a part of the name, or the whole number.
    backEnd.ForPlayers(
        &Remote::SearchPlayers, [&](PlayerId player, const std::string& text, int32_t page, int32_t size) {
            const Paging paging(page, size);
            return ReadFriends(
                backEnd, player,
                data.All<PlayerId>(
                    R"(SELECT id FROM player WHERE id != ?1 AND (id = ?2 OR instr(lower(name), lower(?3)))
               ORDER BY name COLLATE NOCASE, id LIMIT ?4 OFFSET ?5)",
                    player, ParseId(text), text, paging.limit, paging.offset));
        });
    backEnd.ForPlayers(&Remote::GetPlayersCount, [&](PlayerId player, const std::string& text) {
        return *data.Find<int64_t>(
            "SELECT count(*) FROM player WHERE id != ? AND (id = ? OR instr(lower(name), lower(?)))", player,
            ParseId(text), text);
    });
}

}  // namespace game
