/*
 * A single typed call that reports user events to the back end.
 */
#pragma once

#include "backend/rpc/rpc_service.h"
#include "backend/schema/analytics_message.pb.h"

namespace game {

// Counts of what players do.
class AnalyticsRemoteService : public RpcService {
public:
    explicit AnalyticsRemoteService(RpcClient* client) : RpcService("AnalyticsRemoteService", client) {}

    // Takes a list, so one call can carry several events.
    RpcMethod<void(std::vector<schema::analytics::UserEvent> userEvents)> Event{this, "event"};
};

}  // namespace game
