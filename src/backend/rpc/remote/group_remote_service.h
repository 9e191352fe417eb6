#pragma once

#include "backend/rpc/rpc_service.h"
#include "backend/schema/groups_message.pb.h"

namespace game {

// Chat groups.
class GroupRemoteService : public RpcService {
public:
    explicit GroupRemoteService(RpcClient* client) : RpcService("GroupRemoteService", client) {}

    RpcMethod<void(std::string groupId)> LeaveGroup{this, "leaveGroup"};
    RpcMethod<schema::groups::Group(std::string groupId)> JoinGroup{this, "joinGroup"};
    RpcMethod<schema::groups::Group(std::vector<std::string> friendIds)> CreateGroup{this, "createGroup"};
};

}  // namespace game
