/*
 * Typed calls for tying accounts to a player by a ticket. Each member pairs a C++ signature with
 * the back end's name for the method, and the constructor gives the service name they share.
 * CreateLinkTicket returns the kind of string that GetPlayerByTicket and LinkAccount take.
 */
#pragma once

#include "backend/rpc/rpc_service.h"
#include "backend/schema/player_message.pb.h"

namespace game {

// Links further accounts to a player by tickets.
class AccountLinkRemoteService : public RpcService {
public:
    explicit AccountLinkRemoteService(RpcClient* client) : RpcService("AccountLinkRemoteService", client) {}

    RpcMethod<schema::player::Player(std::string ticket)> GetPlayerByTicket{this, "getPlayerByTicket"};
    RpcMethod<void(std::string ticket)> LinkAccount{this, "linkAccount"};
    RpcMethod<std::string()> CreateLinkTicket{this, "createLinkTicket"};
    // Takes a player id and the kind of sign-in, not a ticket.
    RpcMethod<void(std::string playerId, schema::player::AuthType authType)> UnlinkAccount{this,
                                                                                           "unlinkAccount"};
};

}  // namespace game
