/*
 * Turns messages of the back end into the game's objects, from the player down through status and
 * game to the room, each mapper calling the next. A missing game or room becomes null, but a
 * missing player or status throws, so callers check for a status first or use ToPlayer. Only the
 * room is also converted back.
 */
#include "backend/services/player/player_mapper.h"

namespace game {

std::shared_ptr<OrvexPhotonGame> PhotonGameMapper::ToOriginal(const schema::common::PhotonGame& proto) const {
    if (IsAbsent(proto)) return nullptr;
    auto game = std::make_shared<OrvexPhotonGame>(
        OrvexPhotonGame{proto.region(), proto.roomid(), proto.appversion()});
    // If a key comes twice, the last value stays.
    for (const auto& entry : proto.customproperties()) game->CustomProperties[entry.key()] = entry.value();
    return game;
}

schema::common::PhotonGame PhotonGameMapper::ToProto(const OrvexPhotonGame& game) const {
    schema::common::PhotonGame proto;
    proto.set_region(game.Region);
    proto.set_roomid(game.RoomId);
    proto.set_appversion(game.AppVersion);
    return proto;
}

std::shared_ptr<PlayInGame> PlayInGameMapper::ToOriginal(const schema::player::PlayInGame& proto) const {
    if (IsAbsent(proto)) return nullptr;
    return std::make_shared<PlayInGame>(PlayInGame{proto.gamecode(), proto.gameversion(), proto.lobbyid(),
                                                   PhotonGameMapper().ToOriginal(proto.photongame())});
}

std::shared_ptr<PlayerStatus> PlayerStatusMapper::ToOriginal(
    const schema::player::PlayerStatus& proto) const {
    if (IsAbsent(proto)) throw ArgumentNullException("proto");
    auto status = std::make_shared<PlayerStatus>();
    status->PlayInGame = PlayInGameMapper().ToOriginal(proto.playingame());
    status->OnlineStatus = OnlineStatusMapper::ToOriginal(proto.onlinestatus());
    return status;
}

std::shared_ptr<OrvexPlayer> PlayerMapper::ToOriginal(const schema::player::Player& proto) const {
    auto player = std::make_shared<OrvexPlayer>();
    ToOriginal(proto, *player);
    return player;
}

void PlayerMapper::ToOriginal(const schema::player::Player& proto, OrvexPlayer& player) const {
    if (IsAbsent(proto)) throw ArgumentNullException("proto");
    player.Id = proto.id();
    player.Uid = proto.uid();
    // Cleared before the new AvatarId is set: once another thread can read the new id, the old
    // image is gone.
    player.Avatar = nullptr;
    player.Name = proto.name();
    player.AvatarId = proto.avatarid();
    player.TimeInGame = proto.timeingame();
    player.RegistrationDate = proto.registrationdate();
    // Without this check a player without a status would make PlayerStatusMapper throw. Skipping
    // it also leaves the status of a player who is being updated.
    if (proto.has_playerstatus()) player.PlayerStatus = PlayerStatusMapper().ToOriginal(proto.playerstatus());
}

// For places where having no player is normal and not an error.
std::shared_ptr<OrvexPlayer> ToPlayer(const schema::player::Player& proto) {
    return IsAbsent(proto) ? nullptr : PlayerMapper().ToOriginal(proto);
}

}  // namespace game
