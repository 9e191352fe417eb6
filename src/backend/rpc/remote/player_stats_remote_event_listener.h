#pragma once

#include "backend/rpc/remote_event.h"
#include "backend/schema/player_stats_message.pb.h"

namespace game {

// Events of statistics that the back end has changed.
class PlayerStatsRemoteEventListener : public RemoteEventListener {
public:
    PlayerStatsRemoteEventListener() : RemoteEventListener("PlayerStatsRemoteEventListener") {}

    RemoteEvent<void(std::vector<schema::player_stats::PlayerStat> updatedStats)> OnStatsUpdated{
        this, "onStatUpdated"};
};

}  // namespace game
