/*
 * Carries out the signed-in player's calls to the back end and copies accepted changes into the
 * shared player object. Load publishes a new object for each session, then repeats the current
 * room and fetches the avatar. The setters for name, avatar and status change the local object
 * only after their remote call has returned, so a call that throws leaves it as it was. Another
 * thread can replace Player through Load, so these setters take one copy of the pointer and work
 * on that.
 */
#include "backend/services/player/orvex_player_service.h"

#include "backend/rpc/orvex_player_api.h"
#include "backend/rpc/remote/game_server_player_remote_service.h"
#include "backend/rpc/remote/player_remote_service.h"
#include "backend/services/player/orvex_avatar_service.h"
#include "backend/services/player/player_mapper.h"

namespace game {

OrvexPlayerService::OrvexPlayerService(RpcClient& client)
    : remote(std::make_unique<PlayerRemoteService>(&client)),
      rooms(std::make_unique<GameServerPlayerRemoteService>(&client)) {}

OrvexPlayerService::~OrvexPlayerService() = default;

void OrvexPlayerService::Load() {
    const std::shared_ptr<OrvexPlayer> player = PlayerMapper().ToOriginal(remote->GetCurrentPlayer());
    Player = player;
    // A room kept from an earlier session is told again. Player has to be set by now, because
    // TellPhotonGame reads the id from it.
    if (photonGame.Get()) TellPhotonGame();
    OrvexAvatarService::Instance()->LoadAvatar({player}, OrvexCacheMode::Use);
}

Task<> OrvexPlayerService::SetName(const std::string& name) {
    return OrvexPlayerApi::Instance().Async([this, name] {
        remote->SetPlayerName(name);
        // Player is read after the call, so a session that began meanwhile gets the name in its
        // new object.
        if (const std::shared_ptr<OrvexPlayer> player = Player) player->Name = name;
    });
}

Task<> OrvexPlayerService::SetAvatar(std::shared_ptr<const std::vector<uint8_t>> avatar) {
    if (!avatar) throw ArgumentNullException("avatar");
    return OrvexPlayerApi::Instance().Async([this, avatar] {
        const std::string id = remote->SetPlayerAvatar(*avatar);
        if (const std::shared_ptr<OrvexPlayer> player = Player) {
            player->AvatarId = id;
            player->Avatar = avatar;
        }
        OrvexAvatarService::Instance()->SaveToCache(id, *avatar);
    });
}

Task<> OrvexPlayerService::SetFirebaseToken(const std::string& token) {
    return OrvexPlayerApi::Instance().Async([this, token] { remote->SetPlayerFirebaseToken(token); });
}

Task<> OrvexPlayerService::SetOnlineStatus() {
    return OrvexPlayerApi::Instance().Async([this] {
        remote->SetOnlineStatus();
        SetStatus(OnlineStatus::StateOnline);
    });
}

Task<> OrvexPlayerService::SetAwayStatus() {
    return OrvexPlayerApi::Instance().Async([this] {
        remote->SetAwayStatus();
        SetStatus(OnlineStatus::StateAway);
    });
}

Task<> OrvexPlayerService::SetPhotonGame(std::shared_ptr<const OrvexPhotonGame> game) {
    // Stored before the call and kept even if that fails, so the next Load repeats it.
    photonGame = std::move(game);
    return OrvexPlayerApi::Instance().Async([this] { TellPhotonGame(); });
}

// Always the last one that was set: two calls may overtake each other.
void OrvexPlayerService::TellPhotonGame() {
    // If rooms A and B are set before either task gets here, both tasks send B.
    const std::shared_ptr<const OrvexPhotonGame> game = photonGame;
    rooms->SetPhotonGame(Player.Get()->Id,
                         game ? std::optional(PhotonGameMapper().ToProto(*game)) : std::nullopt);
}

void OrvexPlayerService::SetStatus(OnlineStatus status) {
    const std::shared_ptr<OrvexPlayer> player = Player;
    if (!player) return;
    // A known status is changed in place, which keeps its PlayInGame. A new one is filled before
    // it is published, so no reader sees it as offline first.
    if (const std::shared_ptr<PlayerStatus> known = player->PlayerStatus) {
        known->OnlineStatus = status;
    } else {
        auto first = std::make_shared<PlayerStatus>();
        first->OnlineStatus = status;
        player->PlayerStatus = first;
    }
}

}  // namespace game
