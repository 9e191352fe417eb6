#include "localbackend/players.h"

#include <algorithm>

#include "backend/rpc/remote/friends_remote_event_listener.h"
#include "backend/rpc/remote/friends_remote_service.h"
#include "backend/rpc/remote/game_server_player_remote_service.h"
#include "backend/rpc/remote/player_remote_service.h"
#include "backend/rpc/rpc_error.h"
#include "localbackend/arguments.h"
#include "localbackend/friends.h"
#include "localbackend/limits.h"
#include "localbackend/secrets.h"
#include "localbackend/services.h"

namespace game {

namespace {

void SetAway(BackEnd& backEnd, PlayerId player, bool isAway) {
    backEnd.Find(player)->isAway = isAway;
    backEnd.presenceChanged(player);
}

}  // namespace

PlayerId AddPlayer(BackEnd& backEnd, const std::string& name) {
    Database& data = backEnd.Data();
    data.Run("INSERT INTO player (name, registered) VALUES (?, ?)", name, BackEnd::Now());
    const PlayerId player = data.LastId();
    if (!IsName(name, maxNameBytes))
        data.Run("UPDATE player SET name = 'Player ' || id WHERE id = ?", player);
    return player;
}

PlayerId FindPlayer(BackEnd& backEnd, const std::string& id) {
    const PlayerId player = ParseId(id);
    if (!backEnd.Data().Find<int>("SELECT 1 FROM player WHERE id = ?", player))
        throw PlayerNotFoundRpcException();
    return player;
}

std::optional<Database::Blob> EncodeRoom(const std::optional<schema::common::PhotonGame>& room) {
    if (!room) return std::nullopt;
    std::string encoded = schema::Encode(*room);
    if (encoded.size() > maxMessageBytes) throw ConstraintViolationRpcException();
    return Database::Blob{std::move(encoded)};
}

schema::player::PlayerStatus ReadPlayerStatus(BackEnd& backEnd, PlayerId player) {
    schema::player::PlayerStatus status;
    status.set_playerid(std::to_string(player));
    const BackEnd::Session* const session = backEnd.Find(player);
    if (!session) return status;
    status.set_onlinestatus(session->isAway ? schema::player::StateAway : schema::player::StateOnline);
    const auto [lobby, room] = *backEnd.Data().Find<std::optional<std::string>, std::optional<std::string>>(
        "SELECT lobby, room FROM player LEFT JOIN lobby_player ON lobby_player.player = player.id WHERE id = "
        "?",
        player);
    if (lobby || room) {
        schema::player::PlayInGame& game = *status.mutable_playingame();
        game.set_gameversion(session->gameVersion);
        game.set_lobbyid(lobby.value_or(""));
        if (room) schema::Decode(*room, *game.mutable_photongame());
    }
    return status;
}

schema::player::Player ReadPlayer(BackEnd& backEnd, PlayerId id) {
    const auto row = backEnd.Data().Find<std::string, std::string, int32_t, int64_t, int64_t>(
        "SELECT name, avatar, played, registered, left FROM player WHERE id = ?", id);
    schema::player::Player player;
    player.set_id(std::to_string(id));
    player.set_uid(std::to_string(id));
    // Damage may have taken somebody whom others still have in their lists.
    player.set_name("Player " + std::to_string(id));
    if (!row) return player;
    const auto& [name, avatar, played, registered, left] = *row;
    player.set_name(name);
    player.set_avatarid(avatar);
    player.set_timeingame(played);
    player.set_registrationdate(registered);
    player.set_logoutdate(left);
    *player.mutable_playerstatus() = ReadPlayerStatus(backEnd, id);
    player.mutable_playerstatus()->clear_playingame();
    return player;
}

std::string AddAvatar(BackEnd& backEnd, const std::vector<uint8_t>& picture) {
    if (picture.size() > maxPictureBytes) throw ConstraintViolationRpcException();
    // A picture always has the same id: clients keep pictures by it for ever.
    const std::string id =
        HexDigits(HashOf({reinterpret_cast<const char*>(picture.data()), picture.size()})).substr(0, 32);
    Database& data = backEnd.Data();
    if (data.Run("INSERT OR IGNORE INTO avatar VALUES (?, ?)", id, picture) == 0) return id;
    // Now and then, since it looks at all players.
    if (data.LastId() % 100 == 0) {
        data.Run(R"(DELETE FROM avatar WHERE rowid IN (SELECT avatar.rowid FROM avatar
            WHERE id NOT IN (SELECT avatar FROM player) AND id NOT IN (SELECT avatar FROM clan)
            ORDER BY avatar.rowid DESC LIMIT -1 OFFSET ?))",
                 maxUnusedPictures);
    }
    return id;
}

std::vector<schema::common::AvatarBinary> ReadAvatars(BackEnd& backEnd, const std::vector<std::string>& ids) {
    std::vector<schema::common::AvatarBinary> avatars;
    size_t size = 0;
    for (const std::string& id : std::set<std::string>(ids.begin(), ids.end())) {
        const auto picture = backEnd.Data().Find<std::string>("SELECT picture FROM avatar WHERE id = ?", id);
        if (!picture) continue;
        size += picture->size();
        if (size > maxPicturesBytes) break;
        schema::common::AvatarBinary& avatar = avatars.emplace_back();
        avatar.set_id(id);
        avatar.set_avatar(*picture);
    }
    return avatars;
}

void AddPlayers(BackEnd& backEnd) {
    Database& data = backEnd.Data();
    // The room is the message that the player or a game server sent, while they play there.
    data.MakeTable(R"(CREATE TABLE IF NOT EXISTS player (
        id INTEGER PRIMARY KEY AUTOINCREMENT,
        name TEXT NOT NULL,
        avatar TEXT NOT NULL DEFAULT '',
        played INTEGER NOT NULL DEFAULT 0,
        registered INTEGER NOT NULL,
        left INTEGER NOT NULL DEFAULT 0,
        room BLOB))");
    data.Run(
        "INSERT INTO sqlite_sequence SELECT 'player', 1000000 WHERE NOT EXISTS (SELECT 1 FROM "
        "sqlite_sequence WHERE name = 'player')");
    data.MakeTable("CREATE TABLE IF NOT EXISTS avatar (id TEXT PRIMARY KEY, picture BLOB NOT NULL)");
    // Nobody plays when it starts.
    data.Run("UPDATE player SET room = NULL");

    backEnd.sessionEnds.push_back([&data](const BackEnd::Session& session) {
        const auto played = std::chrono::steady_clock::now() - session.since;
        data.Run("UPDATE player SET played = played + ?, left = ?, room = NULL WHERE id = ?",
                 std::chrono::duration_cast<std::chrono::seconds>(played).count(), BackEnd::Now(),
                 session.player);
    });

    backEnd.ForPlayers(&PlayerRemoteService::GetCurrentPlayer,
                       [&](PlayerId player) { return ReadFriend(backEnd, player, player).player(); });
    backEnd.ForPlayers(&PlayerRemoteService::SetPlayerName, [&](PlayerId player, const std::string& name) {
        if (!IsName(name, maxNameBytes)) throw ConstraintViolationRpcException();
        data.Run("UPDATE player SET name = ? WHERE id = ?", name, player);
        PushToFriends(backEnd, player, &FriendsRemoteEventListener::OnFriendNameChanged,
                      std::to_string(player), name);
    });
    backEnd.ForPlayers(&PlayerRemoteService::SetPlayerAvatar,
                       [&](PlayerId player, const std::vector<uint8_t>& picture) {
                           backEnd.LimitPerMinute("pictures of " + std::to_string(player), maxPictureChanges);
                           const std::string avatar = AddAvatar(backEnd, picture);
                           data.Run("UPDATE player SET avatar = ? WHERE id = ?", avatar, player);
                           PushToFriends(backEnd, player, &FriendsRemoteEventListener::OnFriendAvatarChanged,
                                         std::to_string(player), avatar);
                           return avatar;
                       });
    // Nobody sends notifications from here.
    backEnd.ForPlayers(&PlayerRemoteService::SetPlayerFirebaseToken, [](PlayerId, const std::string&) {});
    backEnd.ForPlayers(&PlayerRemoteService::SetOnlineStatus,
                       [&](PlayerId player) { SetAway(backEnd, player, false); });
    backEnd.ForPlayers(&PlayerRemoteService::SetAwayStatus,
                       [&](PlayerId player) { SetAway(backEnd, player, true); });

    backEnd.ForPlayers(&FriendsRemoteService::GetAvatars, [&](PlayerId, const std::vector<std::string>& ids) {
        return ReadAvatars(backEnd, ids);
    });

    // Players speak for themselves only.
    backEnd.ForSignedIn(&GameServerPlayerRemoteService::SetPhotonGame,
                        [&](const BackEnd::Session& caller, const std::string& id,
                            const std::optional<schema::common::PhotonGame>& room) {
                            const PlayerId player = FindPlayer(backEnd, id);
                            if (!caller.isGameServer && player != caller.player)
                                throw UnauthorizedException();
                            data.Run("UPDATE player SET room = ? WHERE id = ?", EncodeRoom(room), player);
                            backEnd.presenceChanged(player);
                        });
}

}  // namespace game
