#pragma once

#include "backend/rpc/enum_mapper.h"
#include "backend/rpc/message_mapper.h"
#include "backend/schema/common_message.pb.h"
#include "backend/schema/player_message.pb.h"
#include "backend/services/player/orvex_player.h"

namespace game {

using OnlineStatusMapper = EnumMapper<schema::player::OnlineStatus, OnlineStatus>;

class PhotonGameMapper : public MessageMapper<schema::common::PhotonGame, OrvexPhotonGame> {
public:
    // None for an absent one.
    std::shared_ptr<OrvexPhotonGame> ToOriginal(const schema::common::PhotonGame& proto) const override;
    // The message has no custom properties.
    schema::common::PhotonGame ToProto(const OrvexPhotonGame& game) const override;
};

class PlayInGameMapper : public MessageMapper<schema::player::PlayInGame, PlayInGame> {
public:
    // None for an absent one.
    std::shared_ptr<PlayInGame> ToOriginal(const schema::player::PlayInGame& proto) const override;
};

class PlayerStatusMapper : public MessageMapper<schema::player::PlayerStatus, PlayerStatus> {
public:
    // ArgumentNullException "proto" for an absent one.
    std::shared_ptr<PlayerStatus> ToOriginal(const schema::player::PlayerStatus& proto) const override;
};

class PlayerMapper : public MessageMapper<schema::player::Player, OrvexPlayer> {
public:
    // ArgumentNullException "proto" for an absent message.
    std::shared_ptr<OrvexPlayer> ToOriginal(const schema::player::Player& proto) const override;
    // Fills a player of any class. They lose their avatar image, and keep their status when the message has
    // none.
    void ToOriginal(const schema::player::Player& proto, OrvexPlayer& player) const;
};

// None for an absent one.
std::shared_ptr<OrvexPlayer> ToPlayer(const schema::player::Player& proto);

}  // namespace game
