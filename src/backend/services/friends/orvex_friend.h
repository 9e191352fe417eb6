#pragma once

#include "backend/services/player/orvex_player.h"

namespace game {

// What another player is to the signed-in one.
enum class RelationshipStatus : int32_t {
    None = 0,
    // The signed-in player has blocked them.
    Blocked = 1,
    // They were asked to be a friend and haven't answered.
    RequestRecipient = 2,
    Friend = 3,
    // They have asked and wait for an answer.
    RequestInitiator = 4,
    // They have asked and were ignored.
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
