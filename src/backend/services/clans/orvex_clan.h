#pragma once

#include <atomic>
#include <cstdint>
#include <map>
#include <memory>
#include <string>
#include <vector>

#include "backend/services/inventory/orvex_currency_amounts.h"
#include "backend/services/player/orvex_player.h"
#include "engine/base/guarded.h"

namespace game {

// The numbers of the enumerations below are the back end's.

enum class OrvexClanType : int32_t { Closed = 0, InviteOnly = 1, Open = 2 };

enum class OrvexClanRequestType : int32_t { NoneType = 0, JoinRequest = 1, InviteRequest = 2 };

enum class OrvexClanRequestClosingReason : int32_t {
    AcceptRequest = 0,
    DeclineRequest = 1,
    CancelRequest = 2
};

// Less and Equal mean members with a lower role, or with the same.
enum class OrvexClanMemberRolePermission : int32_t {
    ChangeClanSettings = 0,
    AcceptMember = 1,
    InviteMamber = 2,
    KickMemberLess = 3,
    KickMemberEqual = 4,
    AssignRoleLess = 5,
    AssignRoleEqual = 6,
    CreateClanBattle = 7,
    JoinClanBattle = 8,
};

struct OrvexClan {
    std::string Id;
    std::string AvatarId;
    Guarded<std::string> Name;
    std::string Tag;
    std::atomic<int32_t> Level{0};
    std::atomic<OrvexClanType> ClanType{OrvexClanType::Closed};
    int64_t CreateDate = 0;
};

struct OrvexClanMemberRole {
    std::string Id;
    // The name by which the role is assigned.
    std::string Name;
    // The role's rank; the leader's is the highest.
    int32_t Level = 0;
    std::string Descripption;
    std::vector<OrvexClanMemberRolePermission> Permissions;
};

struct OrvexClanMember {
    // The id of the membership, not of the player.
    std::string Id;
    std::shared_ptr<OrvexPlayer> Player;
    std::string ClanId;
    Guarded<std::shared_ptr<const OrvexClanMemberRole>> Role;
    int64_t CreateDate = 0;
};

struct OrvexClanLevel {
    int32_t LevelNumber = 0;
    int32_t MaxMembersCount = 0;
    // What it costs to get there.
    OrvexCurrencyAmounts LevelUpCost;
    std::map<std::string, std::string> CustomProperties;
};

// A request to join a clan, or an invitation to one.
struct OrvexClanRequest {
    std::string Id;
    std::shared_ptr<OrvexClan> Clan;
    // None when the back end doesn't tell.
    std::shared_ptr<OrvexPlayer> RequestSender;
    int64_t CreateDate = 0;
    OrvexClanRequestType RequestType = OrvexClanRequestType::NoneType;
    // None when nobody is invited.
    std::shared_ptr<OrvexPlayer> InvitedPlayer;
};

struct OrvexClanOpenRequest : OrvexClanRequest {};

struct OrvexClanClosedRequest : OrvexClanRequest {
    int64_t CloseDate = 0;
    OrvexClanRequestClosingReason ClosingReason = OrvexClanRequestClosingReason::AcceptRequest;
};

struct OrvexClanMessage {
    std::shared_ptr<OrvexClanMember> RequestSender;
    int64_t Timestamp = 0;
    std::string Message;
};

}  // namespace game
