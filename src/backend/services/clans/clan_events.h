/*
 * Plain data for the listeners of clan events, without any behaviour. Clans, members and players
 * come as shared pointers: a listener may keep them after the event and then sees later changes to
 * the same object. Roles are const and can't be changed through an event.
 */
#pragma once

#include "backend/services/clans/orvex_clan.h"

namespace game {

// What the events of OrvexClanService tell.

struct ClanMemberJoinedEventArgs {
    std::shared_ptr<OrvexClanMember> ClanMember;
};
struct JoinedToClanEventArgs {
    std::shared_ptr<OrvexClan> Clan;
};
struct OnLeftFromClanEventArgs {
    std::shared_ptr<OrvexClanMember> ClanMember;
};
struct OnJoinRequestTakenEventArgs {
    std::shared_ptr<OrvexPlayer> Player;
    std::string RequestId;
};
struct OnInvitedToClanEventArgs {
    std::shared_ptr<OrvexClan> Clan;
    std::shared_ptr<OrvexPlayer> Player;
    std::string RequestId;
};
struct OnClanNameChangedEventArgs {
    std::string NewName;
};
struct OnKickedEventArgs {
    std::string KickingReason;
};
struct OnKickedMemberEventArgs {
    std::shared_ptr<OrvexClanMember> KickerMember;
    std::shared_ptr<OrvexClanMember> KickedMember;
};
struct OnIncomingMessageEventArgs {
    std::shared_ptr<OrvexClanMember> Sender;
    std::string Message;
    // Has no default, unlike the one in OrvexClanMessage, so it must be set or the struct made
    // with braces. The same goes for the enumerations and numbers in the structs below.
    int64_t Timestamp;
};
struct OnClanTypeChangedArgs {
    OrvexClanType NewType;
};
struct OnRequestDeclinedEventArgs {
    // Tells a declined request to join from a declined invitation.
    OrvexClanRequestType RequestType;
    std::shared_ptr<OrvexPlayer> Player;
    std::shared_ptr<OrvexClan> Clan;
};
struct OnAssignedRoleEventArgs {
    std::shared_ptr<const OrvexClanMemberRole> NewRole;
    // Who has given it.
    std::shared_ptr<OrvexClanMember> AssignatorMember;
};
// Unlike OnAssignedRoleEventArgs, this also names the member who got the role.
struct OnAssignedToMemberEventArgs {
    std::shared_ptr<const OrvexClanMemberRole> NewRole;
    std::shared_ptr<OrvexClanMember> AssignatorMember;
    std::shared_ptr<OrvexClanMember> AssignedMember;
};
struct OnClanUpgradeEventArgs {
    int32_t ClanLevelNumber;
    int32_t MaxMembersCount;
};

}  // namespace game
