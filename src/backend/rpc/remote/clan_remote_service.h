/*
 * Typed calls for finding, founding and running clans, for their chat, and for requests to join
 * and invitations. Requests come in four paged lists: open or closed, seen from the player or from
 * the clan. The ids in those lists are what the calls that cancel or decline a request work on.
 * Each member binds its signature to a wire name, which has to match the back end's spelling
 * whatever the member is called.
 */
#pragma once

#include "backend/rpc/rpc_service.h"
#include "backend/schema/clan_message.pb.h"
#include "backend/schema/common_message.pb.h"

namespace game {

// Clans. Methods without a clan's id act on the signed-in player's own; a role is named, a request has an id.
class ClanRemoteService : public RpcService {
public:
    // The base class is constructed before the members below, so the service name and client are
    // already in place when they are given this.
    explicit ClanRemoteService(RpcClient* client) : RpcService("ClanRemoteService", client) {}

    // The player asks a clan here; InviteToClan goes the other way and names a player.
    RpcMethod<void(std::string clanId)> RequestToJoinClan{this, "requestToJoinClan"};
    RpcMethod<void(std::string playerId)> InviteToClan{this, "inviteToClan"};
    RpcMethod<std::vector<schema::clan::ClanMemberRole>()> GetRoles{this, "getRoles"};
    RpcMethod<schema::clan::Clan(std::string clanId)> GetClan{this, "getClan"};
    RpcMethod<void(schema::clan::ClanType clanType)> ChangeClanType{this, "changeClanType"};
    // Has the same signature as GetClanOpenRequests, so the compiler can't tell a mix-up of the
    // two; they differ in whose requests they list.
    RpcMethod<std::vector<schema::clan::ClanOpenRequest>(schema::clan::RequestType requestType, int32_t page,
                                                         int32_t size)>
        GetPlayerOpenRequests{this, "getPlayerOpenRequests"};
    // Takes the same kind of id as DeclineRequest, but is a separate call on the wire.
    RpcMethod<void(std::string requestId)> CancelRequest{this, "cancelRequest"};
    // The role is passed by name as a string, and the member id comes first.
    RpcMethod<void(std::string memberId, std::string newRole)> AssignRoleToMember{this, "assignRoleToMember"};
    RpcMethod<void(std::string message)> SendMsgToClan{this, "sendMsgToClan"};
    RpcMethod<schema::clan::Clan(std::string clanName, std::string clanTag, schema::clan::ClanType clanType)>
        CreateClan{this, "createClan"};
    RpcMethod<void(std::string memberId, std::string kickingReason)> KickMember{this, "kickMember"};
    RpcMethod<void(std::string newName)> ChangeClanName{this, "changeClanName"};
    // Hands over the leadership; the signed-in player takes the named role.
    RpcMethod<void(std::string newLeaderMemberId, std::string myNewRole)> AssignLeaderRole{
        this, "assignLeaderRole"};
    // Takes a list of ids, so the avatars of many members can be fetched in one call.
    RpcMethod<std::vector<schema::common::AvatarBinary>(std::vector<std::string> avatarIds)> GetAvatars{
        this, "getAvatars"};
    RpcMethod<std::vector<schema::clan::ClanUserMessage>(int32_t page, int32_t size)> GetClanMsgs{
        this, "getClanMsgs"};
    // Closed requests have a message type of their own, so their lists can't be mixed with those
    // of open ones.
    RpcMethod<std::vector<schema::clan::ClanClosedRequest>(schema::clan::RequestType requestType,
                                                           int32_t page, int32_t size)>
        GetPlayerClosedRequests{this, "getPlayerClosedRequests"};
    // Name and tag are both optional: std::nullopt leaves one out, which is not the same as
    // passing an empty string.
    RpcMethod<std::vector<schema::clan::Clan>(std::optional<std::string> clanName,
                                              std::optional<std::string> tag, int32_t page, int32_t size)>
        FindClan{this, "findClan"};
    RpcMethod<schema::clan::Clan()> GetPlayerClan{this, "getPlayerClan"};
    RpcMethod<std::vector<schema::clan::ClanLevel>()> GetLevels{this, "getLevels"};
    RpcMethod<void(std::string requestId)> DeclineRequest{this, "declineRequest"};
    RpcMethod<int32_t()> GetUnreadClanMessagesCount{this, "getUnreadClanMessagesCount"};
    RpcMethod<std::vector<schema::clan::ClanOpenRequest>(schema::clan::RequestType requestType, int32_t page,
                                                         int32_t size)>
        GetClanOpenRequests{this, "getClanOpenRequests"};
    RpcMethod<void()> LeaveClan{this, "leaveClan"};
    RpcMethod<std::vector<schema::clan::ClanMember>()> GetAllClanMembers{this, "getAllClanMembers"};
    RpcMethod<void()> ReadClanMsgs{this, "readClanMsgs"};
    RpcMethod<void()> DeleteClanMsgs{this, "deleteClanMsgs"};
    // Returns the avatar's id.
    RpcMethod<std::string(std::vector<uint8_t> avatar)> SetClanAvatar{this, "setClanAvatar"};
    RpcMethod<void()> UpgradeClan{this, "upgradeClan"};
    RpcMethod<std::vector<schema::clan::ClanClosedRequest>(schema::clan::RequestType requestType,
                                                           int32_t page, int32_t size)>
        GetClanClosedRequests{this, "getClanClosedRequests"};
};

}  // namespace game
