/*
 * Declares the conversions between clan messages and the models in orvex_clan.h. Whole messages go
 * through classes derived from MessageMapper and are only read, never written. Enumerations have
 * structs with static functions, and just the clan type and the request type can also be turned
 * back with ToProto.
 */
#pragma once

#include "backend/rpc/message_mapper.h"
#include "backend/schema/clan_message.pb.h"
#include "backend/services/clans/orvex_clan.h"

namespace game {

// Mappers between messages and models of clans. Enumerations have the same numbers on both sides;
// ArgumentOutOfRangeException for others.
struct OrvexClanTypeMapper {
    static OrvexClanType ToOriginal(schema::clan::ClanType proto);
    static schema::clan::ClanType ToProto(OrvexClanType original);
};
struct OrvexClanRequestTypeMapper {
    static OrvexClanRequestType ToOriginal(schema::clan::RequestType proto);
    static schema::clan::RequestType ToProto(OrvexClanRequestType original);
};
struct OrvexClanRequestClosingReasonMapper {
    static OrvexClanRequestClosingReason ToOriginal(schema::clan::ClanClosingReason proto);
};
struct OrvexClanMemberRolePermissionMapper {
    static OrvexClanMemberRolePermission ToOriginal(schema::clan::ClanMemberRolePermission proto);
};

class OrvexClanMapper : public MessageMapper<schema::clan::Clan, OrvexClan> {
public:
    // Makes a new clan on each call. Converting a newer message doesn't update a clan made
    // earlier; whoever holds that one keeps the old values.
    std::shared_ptr<OrvexClan> ToOriginal(const schema::clan::Clan& proto) const override;
};

class OrvexClanMemberRoleMapper : public MessageMapper<schema::clan::ClanMemberRole, OrvexClanMemberRole> {
public:
    // Throws when a single permission is unknown, so a role never comes with part of its
    // permissions missing. The result can still be changed; OrvexClanMember then holds it as
    // const.
    std::shared_ptr<OrvexClanMemberRole> ToOriginal(const schema::clan::ClanMemberRole& proto) const override;
};

class OrvexClanMemberMapper : public MessageMapper<schema::clan::ClanMember, OrvexClanMember> {
public:
    // ArgumentNullException "proto" for a member without a player.
    std::shared_ptr<OrvexClanMember> ToOriginal(const schema::clan::ClanMember& proto) const override;
};

class OrvexClanLevelMapper : public MessageMapper<schema::clan::ClanLevel, OrvexClanLevel> {
public:
    // Without a cost when the message has none.
    std::shared_ptr<OrvexClanLevel> ToOriginal(const schema::clan::ClanLevel& proto) const override;
};

class OrvexClanOpenRequestMapper : public MessageMapper<schema::clan::ClanOpenRequest, OrvexClanOpenRequest> {
public:
    // The clan inside is converted along with the request, so an unknown clan type makes this
    // throw just as an unknown request type does.
    std::shared_ptr<OrvexClanOpenRequest> ToOriginal(
        const schema::clan::ClanOpenRequest& proto) const override;
};

class OrvexClanClosedRequestMapper
    : public MessageMapper<schema::clan::ClanClosedRequest, OrvexClanClosedRequest> {
public:
    // Adds the closing reason and date to what an open request has, and throws for an unknown
    // reason as well.
    std::shared_ptr<OrvexClanClosedRequest> ToOriginal(
        const schema::clan::ClanClosedRequest& proto) const override;
};

}  // namespace game
