/*
 * Turns clan messages into the models that the game works with, and two enumerations back into
 * messages' numbers. The mappers build on each other: a request brings its clan and players, a
 * member its player and role, a role its permissions. Enumerations go through SameNumber with
 * their lowest and highest number, so one unknown number deep inside makes the whole conversion
 * throw.
 */
#include "backend/services/clans/clan_mapper.h"

#include "backend/services/player/player_mapper.h"
#include "backend/services/same_number.h"

namespace game {

using namespace schema::clan;

namespace {

// Fills what open and closed requests have in common, through their base type.
void Fill(const ClanRequest& proto, OrvexClanRequest& request) {
    request.Id = proto.id();
    // An unset clan reads as a message with default fields, so Clan is never null here; it then
    // points to a clan with an empty Id.
    request.Clan = OrvexClanMapper().ToOriginal(proto.clan());
    request.RequestSender = ToPlayer(proto.requestsender());
    request.CreateDate = proto.createdate();
    request.RequestType = OrvexClanRequestTypeMapper::ToOriginal(proto.requesttype());
    request.InvitedPlayer = ToPlayer(proto.invitedplayer());
}

}  // namespace

OrvexClanType OrvexClanTypeMapper::ToOriginal(ClanType proto) {
    // Protobuf keeps numbers that the enumeration doesn't declare, so a 3 can arrive here. It lies
    // outside 0 to 2 and throws.
    return SameNumber<OrvexClanType>(proto, CLOSED, OPEN, "clanType");
}

ClanType OrvexClanTypeMapper::ToProto(OrvexClanType original) {
    return SameNumber<ClanType>(original, CLOSED, OPEN, "orvexClanType");
}

OrvexClanRequestType OrvexClanRequestTypeMapper::ToOriginal(RequestType proto) {
    return SameNumber<OrvexClanRequestType>(proto, NONE_TYPE, INVITE_REQUEST, "proto");
}

RequestType OrvexClanRequestTypeMapper::ToProto(OrvexClanRequestType original) {
    return SameNumber<RequestType>(original, NONE_TYPE, INVITE_REQUEST, "original");
}

OrvexClanRequestClosingReason OrvexClanRequestClosingReasonMapper::ToOriginal(ClanClosingReason proto) {
    return SameNumber<OrvexClanRequestClosingReason>(proto, ACCEPT_REQUEST, CANCEL_REQUEST, "proto");
}

OrvexClanMemberRolePermission OrvexClanMemberRolePermissionMapper::ToOriginal(
    ClanMemberRolePermission proto) {
    // The bounds are the first and the last permission, 0 and 8. If a 9 is added, the upper bound
    // has to move too, or each role that holds it fails to map.
    return SameNumber<OrvexClanMemberRolePermission>(proto, CHANGE_CLAN_SETTINGS, JOIN_CLAN_BATTLE, "proto");
}

std::shared_ptr<OrvexClan> OrvexClanMapper::ToOriginal(const Clan& proto) const {
    // Id, AvatarId, Tag and CreateDate have no guard in OrvexClan, so they are written here,
    // before another thread can see the clan.
    auto clan = std::make_shared<OrvexClan>();
    clan->Id = proto.id();
    clan->AvatarId = proto.avatarid();
    clan->Name = proto.name();
    clan->Tag = proto.tag();
    clan->Level = proto.clanlevel();
    clan->ClanType = OrvexClanTypeMapper::ToOriginal(proto.clantype());
    clan->CreateDate = proto.createdate();
    return clan;
}

std::shared_ptr<OrvexClanMemberRole> OrvexClanMemberRoleMapper::ToOriginal(
    const ClanMemberRole& proto) const {
    auto role = std::make_shared<OrvexClanMemberRole>();
    role->Id = proto.id();
    role->Name = proto.name();
    role->Level = proto.level();
    role->Descripption = proto.descripption();
    // Repeated enumerations are stored as plain ints, hence the cast below. It checks nothing by
    // itself; the range check is in ToOriginal.
    for (const int permission : proto.permissions()) {
        role->Permissions.push_back(
            OrvexClanMemberRolePermissionMapper::ToOriginal(ClanMemberRolePermission(permission)));
    }
    return role;
}

std::shared_ptr<OrvexClanMember> OrvexClanMemberMapper::ToOriginal(const ClanMember& proto) const {
    auto member = std::make_shared<OrvexClanMember>();
    member->Id = proto.id();
    member->Player = PlayerMapper().ToOriginal(proto.player());
    member->ClanId = proto.clanid();
    // A message without a role still gives one, with an empty Id, Level 0 and no permissions.
    member->Role = OrvexClanMemberRoleMapper().ToOriginal(proto.role());
    member->CreateDate = proto.createdate();
    return member;
}

std::shared_ptr<OrvexClanLevel> OrvexClanLevelMapper::ToOriginal(const ClanLevel& proto) const {
    auto level = std::make_shared<OrvexClanLevel>();
    level->LevelNumber = proto.levelnumber();
    level->MaxMembersCount = proto.maxmemberscount();
    // Without this check, a level that has no cost would get an amount of 0 in currency 0.
    if (proto.has_levelupcost()) {
        level->LevelUpCost.SetAmount(proto.levelupcost().currencyid(), proto.levelupcost().value());
    }
    // Assigning by key makes the later of two equal keys count, as the schema asks: "a" = "1" and
    // then "a" = "2" ends as "2". With insert the first would stay.
    for (const auto& entry : proto.properties()) level->CustomProperties[entry.key()] = entry.value();
    return level;
}

std::shared_ptr<OrvexClanOpenRequest> OrvexClanOpenRequestMapper::ToOriginal(
    const ClanOpenRequest& proto) const {
    auto request = std::make_shared<OrvexClanOpenRequest>();
    Fill(proto.clanrequest(), *request);
    return request;
}

std::shared_ptr<OrvexClanClosedRequest> OrvexClanClosedRequestMapper::ToOriginal(
    const ClanClosedRequest& proto) const {
    auto request = std::make_shared<OrvexClanClosedRequest>();
    Fill(proto.clanrequest(), *request);
    // Fields at their default aren't sent, so a reason that is absent reads as 0, AcceptRequest.
    request->ClosingReason = OrvexClanRequestClosingReasonMapper::ToOriginal(proto.closingreason());
    request->CloseDate = proto.closedate();
    return request;
}

}  // namespace game
