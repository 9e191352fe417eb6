#include "backend/services/player/orvex_player.h"

#include <typeinfo>

#include "backend/services/player/orvex_player_service.h"

namespace game {

OrvexPlayer::OrvexPlayer(std::string id, std::string uid, std::string name, std::string avatarId,
                         std::shared_ptr<const std::vector<uint8_t>> avatar)
    : Id(std::move(id)),
      Uid(std::move(uid)),
      Name(std::move(name)),
      AvatarId(std::move(avatarId)),
      Avatar(std::move(avatar)) {}

OnlineStatus OrvexPlayer::OnlineStatus() const {
    const std::shared_ptr<game::PlayerStatus> status = PlayerStatus;
    return status ? status->OnlineStatus.load() : game::OnlineStatus::StateOffline;
}

std::shared_ptr<const PlayInGame> OrvexPlayer::PlayInGame() const {
    const std::shared_ptr<game::PlayerStatus> status = PlayerStatus;
    return status ? status->PlayInGame : nullptr;
}

bool OrvexPlayer::IsLocal() const {
    const std::shared_ptr<OrvexPlayer> player = OrvexPlayerService::Instance()->Player;
    if (!player) throw NullReferenceException("Nobody is signed in");
    return Id == player->Id;
}

bool OrvexPlayer::operator==(const OrvexPlayer& other) const {
    return typeid(*this) == typeid(other) && Id == other.Id;
}

}  // namespace game
