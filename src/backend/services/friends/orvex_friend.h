#pragma once

#include "backend/services/player/orvex_player.h"

namespace game {

// What another player is to the signed-in one.
enum class RelationshipStatus : int32_t {
    None = 0,
    // The signed-in player has blocked them.
    Blocked = 1,
    // The other player was asked to be a friend and hasn't answered.
    RequestRecipient = 2,
    Friend = 3,
    // The other player has asked and waits for an answer.
    RequestInitiator = 4,
    // The other player has asked and was ignored.
    Ignored = 5,
};
ENUM_NAMES(RelationshipStatus, {"None", RelationshipStatus::None}, {"Blocked", RelationshipStatus::Blocked},
           {"RequestRecipient", RelationshipStatus::RequestRecipient}, {"Friend", RelationshipStatus::Friend},
           {"RequestInitiator", RelationshipStatus::RequestInitiator},
           {"Ignored", RelationshipStatus::Ignored});

// Another player, with what they are to the signed-in one: a friend, a member of the lobby, whoever was
// searched.
class OrvexFriend : public OrvexPlayer {
public:
    using OrvexPlayer::OrvexPlayer;

    std::atomic<RelationshipStatus> Relationship{RelationshipStatus::None};
};

}  // namespace game
