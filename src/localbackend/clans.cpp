/*
 * Serves the clan calls of the local back end: founding, joining, inviting, roles, settings,
 * upgrades and chat. A typical handler finds the caller's membership row, checks role and
 * permission, changes the clan tables, then pushes events to the players concerned. Clans holds
 * these steps but keeps no clan data in memory, so a Member or Request is a copy of a row and
 * grows stale once the row changes. Players come in through Enter and go out through Remove, which
 * keep the membership rows in step with the chat. The tables must exist before a handler runs.
 */
#include "backend/rpc/remote/clan_remote_service.h"
#include "backend/rpc/remote/clans_remote_event_listener.h"
#include "backend/rpc/rpc_error.h"
#include "localbackend/arguments.h"
#include "localbackend/friends.h"
#include "localbackend/inventory.h"
#include "localbackend/limits.h"
#include "localbackend/players.h"
#include "localbackend/services.h"
#include "localbackend/talk.h"

namespace game {

using namespace schema::clan;

namespace {

using Events = ClansRemoteEventListener;
using Remote = ClanRemoteService;

// The roles of a clan; their number is the level. The last one is the leader's; a clan has one leader. A role or level
// that a damaged file names may not be there.
struct Role {
    const char* name;
    std::vector<ClanMemberRolePermission> permissions;
};
// The order is the rank: checks compare the indexes, and clan_member rows store them. A role
// inserted in the middle would give stored numbers another meaning. Clients pick a role by its
// name, so the names must stay unique.
const std::vector<Role> roles = {
    {"Member", {JOIN_CLAN_BATTLE}},
    {"Officer",
     {ACCEPT_MEMBER, INVITE_MEMBER, KICK_MEMBER_LESS, ASSIGN_ROLE_LESS, CREATE_CLAN_BATTLE,
      JOIN_CLAN_BATTLE}},
    {"Leader",
     {CHANGE_CLAN_SETTINGS, ACCEPT_MEMBER, INVITE_MEMBER, KICK_MEMBER_LESS, KICK_MEMBER_EQUAL,
      ASSIGN_ROLE_LESS, ASSIGN_ROLE_EQUAL, CREATE_CLAN_BATTLE, JOIN_CLAN_BATTLE}},
};
// Works out at 2 for the three roles above. It must stand below roles, since these objects are
// initialised from top to bottom.
const int32_t leader = int32_t(roles.size()) - 1;

// The price is for getting there.
struct Level {
    int32_t maxMembers;
    float price;
};
// The index is the level of a clan, and a new clan starts at 0 with 10 places. Going from level 0
// to 1 costs 100 and gives 20 places.
const std::vector<Level> levels = {{10, 0}, {20, 100}, {30, 200}, {40, 400}, {50, 800}};

// A copy of one clan_member row. The id is that of the membership, not of the player; someone who
// leaves and joins again gets a new one.
struct Member {
    int64_t id = 0;
    PlayerId player = 0;
    int64_t clan = 0;
    int32_t role = 0;
    int64_t date = 0;

    bool May(ClanMemberRolePermission permission) const {
        // For a role number that isn't in the list, at throws std::out_of_range, so a damaged row
        // grants nothing.
        const auto& all = roles.at(role).permissions;
        return std::find(all.begin(), all.end(), permission) != all.end();
    }
    void Need(ClanMemberRolePermission permission) const {
        if (!May(permission)) throw NotEnoughPermissionRpcException();
    }
    // The permission for those below them, or the one for their equals.
    void NeedOver(const Member& other, ClanMemberRolePermission less, ClanMemberRolePermission equal) const {
        // An officer, 1, needs less over a member, 0. Over another officer they need equal, which
        // officers lack. Over the leader, 2, they fail right here, whatever their permissions.
        if (other.role > role) throw NotEnoughPermissionRpcException();
        Need(other.role < role ? less : equal);
    }
};

// A player who asks to join, or who is invited.
struct Request {
    // The fields stand in the column order of clan_request, because Select fills them by position.
    int64_t id = 0;
    int64_t clan = 0;
    // The one who would become a member, whichever side asked.
    PlayerId player = 0;
    // The same as player for a join request, the inviting member for an invitation.
    PlayerId sender = 0;
    RequestType type = NONE_TYPE;
    int64_t date = 0;
    int64_t closed = 0;
    // Counts only once the request is closed; open rows hold the column's default.
    ClanClosingReason reason = ACCEPT_REQUEST;
};

// The rules and the storage of clans, one instance for all handlers. Create, Leave, Kick,
// AskToJoin, Invite, End, Upgrade and Say check the caller themselves. Enter, Join, Remove,
// Assign, AddRequest and Close do as they are told, so whoever calls those must have checked
// first.
class Clans {
public:
    // Only references are kept, so both arguments must outlive the handlers that hold this object.
    Clans(BackEnd& backEnd, Inventory& inventory)
        : backEnd(backEnd), data(backEnd.Data()), inventory(inventory) {}

    void MakeTables() {
        // Uniqueness regards case, so Falcons and falcons can be two clans. AUTOINCREMENT keeps
        // the id of a deleted clan from being given out again, which matters because the key of
        // the chat is made from it.
        data.MakeTable(R"(CREATE TABLE IF NOT EXISTS clan (
            id INTEGER PRIMARY KEY AUTOINCREMENT,
            name TEXT NOT NULL UNIQUE,
            tag TEXT NOT NULL UNIQUE,
            type INTEGER NOT NULL,
            avatar TEXT NOT NULL DEFAULT '',
            date INTEGER NOT NULL,
            level INTEGER NOT NULL DEFAULT 0))");
        // UNIQUE on player is what holds a player to one clan at a time. The clan column has no
        // REFERENCES, so Leave has to clear away by itself what belongs to a deleted clan.
        data.MakeTable(R"(CREATE TABLE IF NOT EXISTS clan_member (
            id INTEGER PRIMARY KEY AUTOINCREMENT,
            player INTEGER NOT NULL UNIQUE REFERENCES player,
            clan INTEGER NOT NULL,
            role INTEGER NOT NULL,
            date INTEGER NOT NULL))");
        // Closed is the date, 0 while it is open.
        data.MakeTable(R"(CREATE TABLE IF NOT EXISTS clan_request (
            id INTEGER PRIMARY KEY AUTOINCREMENT,
            clan INTEGER NOT NULL,
            player INTEGER NOT NULL REFERENCES player,
            sender INTEGER NOT NULL REFERENCES player,
            type INTEGER NOT NULL,
            date INTEGER NOT NULL,
            closed INTEGER NOT NULL DEFAULT 0,
            reason INTEGER NOT NULL DEFAULT 0))");
    }

    // Empty for a player without a clan; Create, AskToJoin and Invite use that as their test for
    // being free to join.
    std::optional<Member> FindMember(PlayerId player) {
        const auto row = data.Find<int64_t, int64_t, int32_t, int64_t>(
            "SELECT id, clan, role, date FROM clan_member WHERE player = ?", player);
        if (!row) return std::nullopt;
        const auto& [id, clan, role, date] = *row;
        return Member{id, player, clan, role, date};
    }
    // ClanMemberNotFoundRpcException for a player without a clan.
    Member Own(PlayerId player) {
        const std::optional<Member> member = FindMember(player);
        if (!member) throw ClanMemberNotFoundRpcException();
        return *member;
    }
    // Another one of the same clan.
    Member Colleague(const Member& member, const std::string& id) {
        // The clan in the condition keeps members of other clans out of reach, even by an existing
        // id. The caller's own id counts as not found too, so nobody can kick or promote
        // themselves this way.
        const auto player = data.Find<PlayerId>("SELECT player FROM clan_member WHERE id = ? AND clan = ?",
                                                ParseId(id), member.clan);
        if (!player || *player == member.player) throw ClanMemberNotFoundRpcException();
        return Own(*player);
    }
    // In the order of joining. The size also serves as the head count in Enter and Leave.
    std::vector<PlayerId> PlayersOf(int64_t clan) {
        return data.All<PlayerId>("SELECT player FROM clan_member WHERE clan = ? ORDER BY id", clan);
    }
    // The string ties a clan to its conversation: "clan 7" for id 7. It must come out the same on
    // each call, or joining, writing and reading would work on different talks.
    Talk TalkOf(int64_t clan) { return Talk(backEnd, "clan " + std::to_string(clan)); }

    // Throws for an unknown id, which AskToJoin and GetClan use as their check that the clan
    // exists.
    Clan Read(int64_t id) {
        const auto row = data.Find<std::string, std::string, ClanType, std::string, int64_t, int32_t>(
            "SELECT name, tag, type, avatar, date, level FROM clan WHERE id = ?", id);
        if (!row) throw ClanNotFoundRpcException();
        const auto& [name, tag, type, avatar, date, level] = *row;
        Clan clan;
        clan.set_id(std::to_string(id));
        clan.set_name(name);
        clan.set_tag(tag);
        clan.set_clantype(type);
        clan.set_avatarid(avatar);
        clan.set_createdate(date);
        clan.set_clanlevel(level);
        return clan;
    }
    // The id is the role's number as text, although the assigning calls take the name, see
    // FindRole.
    static ClanMemberRole ReadRole(int32_t number) {
        ClanMemberRole role;
        role.set_id(std::to_string(number));
        role.set_name(roles.at(number).name);
        role.set_level(number);
        for (const ClanMemberRolePermission permission : roles.at(number).permissions)
            role.add_permissions(permission);
        return role;
    }
    // The index isn't checked here, so callers must bound it: GetLevels loops below the size, and
    // Upgrade has passed its own limit by then.
    static ClanLevel ReadLevel(int32_t number) {
        ClanLevel level;
        level.set_levelnumber(number);
        level.set_maxmemberscount(levels[number].maxMembers);
        level.mutable_levelupcost()->set_currencyid(gold);
        level.mutable_levelupcost()->set_value(levels[number].price);
        return level;
    }
    ClanMember Read(const Member& member) {
        ClanMember message;
        message.set_id(std::to_string(member.id));
        *message.mutable_player() = ReadPlayer(backEnd, member.player);
        message.set_clanid(std::to_string(member.clan));
        *message.mutable_role() = ReadRole(member.role);
        message.set_createdate(member.date);
        return message;
    }
    // Looks up the clan and the players anew, so it throws once the clan's row is gone.
    ClanRequest Read(const Request& request) {
        ClanRequest message;
        message.set_id(std::to_string(request.id));
        *message.mutable_clan() = Read(request.clan);
        *message.mutable_requestsender() = ReadPlayer(backEnd, request.sender);
        message.set_createdate(request.date);
        message.set_requesttype(request.type);
        *message.mutable_invitedplayer() = ReadPlayer(backEnd, request.player);
        return message;
    }

    // Compares the exact name, with regard to case; "Officer" gives 1. An unknown name throws
    // rather than falling back to a role.
    static int32_t FindRole(const std::string& name) {
        for (int32_t role = 0; role <= leader; ++role) {
            if (name == roles[role].name) return role;
        }
        throw InvalidArgumentRpcException();
    }
    static void CheckType(ClanType type) {
        // A protobuf enum can carry a number that has no name, and without this it would be stored
        // in the clan's row.
        if (!ClanType_IsValid(type)) throw InvalidArgumentRpcException();
    }

    // All but one.
    template <class... Params>
    void Tell(int64_t clan, PlayerId except, RemoteEvent<void(Params...)> Events::* event,
              const std::type_identity_t<Params>&... params) {
        // The members are read at this moment, so whether Enter or Remove has already run decides
        // who hears the event. type_identity_t keeps the arguments out of template deduction, so
        // Params come from the event alone.
        for (const PlayerId player : PlayersOf(clan)) {
            if (player != except) backEnd.Push(player, event, params...);
        }
    }

    Clan Create(PlayerId player, const std::string& name, const std::string& tag, ClanType type) {
        // Checked before the insert; otherwise Enter would fail on the second membership when the
        // new clan has already been written.
        if (FindMember(player)) throw PlayerIsAlreadyInClanRpcException();
        CheckType(type);
        // The conditions run from left to right, so the insert is tried only with valid names. OR
        // IGNORE turns a taken name or tag into 0 changed rows, which ends in the same exception
        // as a malformed one.
        if (!IsName(name, maxClanNameBytes) || !IsName(tag, maxClanTagBytes) ||
            data.Run("INSERT OR IGNORE INTO clan (name, tag, type, date) VALUES (?, ?, ?, ?)", name, tag,
                     type, BackEnd::Now()) == 0) {
            throw ConstraintViolationRpcException();
        }
        // Must be read before Enter, whose own insert would replace the last id.
        const int64_t clan = data.LastId();
        Enter(player, clan, leader);
        // A new member's client can't show their own messages before it knows them as a member.
        OnMemberJoinedToClanEvent event;
        *event.mutable_clanmember() = Read(Own(player));
        backEnd.Push(player, &Events::OnMemberJoinedToClan, event);
        return Read(clan);
    }

    // The one way into a clan, for founders and newcomers alike. It doesn't look whether the
    // player already has a clan: callers do, and the UNIQUE column would refuse a second row.
    void Enter(PlayerId player, int64_t clan, int32_t role) {
        const auto level = data.Find<int32_t>("SELECT level FROM clan WHERE id = ?", clan);
        if (!level) throw ClanNotFoundRpcException();
        // At level 0 the limit is 10: with 9 members the tenth still gets in, with 10 the next one
        // is refused. This comes before any write, so a refusal leaves no trace.
        if (int32_t(PlayersOf(clan).size()) >= levels.at(*level).maxMembers)
            throw ClanHasAlreadyFilledRpcException();
        data.Run("INSERT INTO clan_member (player, clan, role, date) VALUES (?, ?, ?, ?)", player, clan, role,
                 BackEnd::Now());
        TalkOf(clan).Join(player);
        // What they have asked others, and were asked, is settled.
        for (const Request& open :
             Select("SELECT * FROM clan_request WHERE player = ? AND closed = 0", player)) {
            // Say the player has asked clans 3 and 5 and enters 5: the request to 5 is closed as
            // accepted, the one to 3 as cancelled. Invitations are covered as well, so none stays
            // open for a player who has joined elsewhere.
            Close(open, open.clan == clan ? ACCEPT_REQUEST : CANCEL_REQUEST);
        }
    }

    void Join(PlayerId player, int64_t clan) {
        // Newcomers get 0, the lowest role. Enter goes first: it throws for a full clan before
        // anybody is told, and the second event reads the row it writes. The newcomer is sent the
        // clan, the others are sent the new member.
        Enter(player, clan, 0);
        OnJoinedToClanEvent own;
        *own.mutable_clan() = Read(clan);
        backEnd.Push(player, &Events::OnJoinedToClan, own);
        OnMemberJoinedToClanEvent event;
        *event.mutable_clanmember() = Read(Own(player));
        Tell(clan, player, &Events::OnMemberJoinedToClan, event);
    }

    // Tells nobody and doesn't look for the leader's role; Leave and Kick see to that. It works on
    // a copy, so callers can still use the ids after the row is gone.
    void Remove(const Member& member) {
        data.Run("DELETE FROM clan_member WHERE id = ?", member.id);
        // Clients can't show messages of strangers.
        TalkOf(member.clan).DeleteMessagesOf(member.player);
        TalkOf(member.clan).Leave(member.player);
    }

    void Leave(PlayerId player) {
        const Member member = Own(player);
        // Counted before Remove, while the player is still in the list; 1 means there is nobody
        // else.
        const bool isLast = PlayersOf(member.clan).size() == 1;
        // A leader with others around must first hand over through AssignLeaderRole, or nobody
        // left could change the settings.
        if (member.role == leader && !isLast) throw ClanIsLeftByLeaderRpcException();
        Remove(member);
        if (isLast) {
            // Closed requests go as well as open ones: a player listing their old requests would
            // otherwise run into ClanNotFoundRpcException. No member remains who could be told.
            data.Run("DELETE FROM clan_request WHERE clan = ?", member.clan);
            data.Run("DELETE FROM clan WHERE id = ?", member.clan);
            return;
        }
        OnLeftFromClan event;
        event.set_memberid(std::to_string(member.id));
        Tell(member.clan, player, &Events::OnLeftFromClan, event);
    }

    void Kick(PlayerId player, const std::string& id, const std::string& reason) {
        const Member member = Own(player), kicked = Colleague(member, id);
        member.NeedOver(kicked, KICK_MEMBER_LESS, KICK_MEMBER_EQUAL);
        OnKickedMemberEvent event;
        event.set_kickermemberid(std::to_string(member.id));
        event.set_kickedmemberid(std::to_string(kicked.id));
        // The kicked player is still a member here, so they must be left out explicitly; their own
        // event below brings the reason. The others, the kicker included, learn who kicked whom,
        // but not why.
        Tell(member.clan, kicked.player, &Events::OnKickedMember, event);
        OnKickedEvent own;
        own.set_kickingreason(reason);
        backEnd.Push(kicked.player, &Events::OnKickedEvent, own);
        Remove(kicked);
    }

    // Checks nothing; the handlers in AddMembership do that first. Everybody in the clan except by
    // is told, so the one with the new role hears of it unless both are the same. The Members
    // passed in keep their old role.
    void Assign(const Member& by, const Member& to, int32_t role) {
        data.Run("UPDATE clan_member SET role = ? WHERE id = ?", role, to.id);
        schema::clan::OnAssignedRoleEvent event;
        *event.mutable_newrole() = ReadRole(role);
        event.set_assignatormemberid(std::to_string(by.id));
        event.set_assigningmemberid(std::to_string(to.id));
        Tell(by.clan, by.player, &Events::OnAssignedRoleEvent, event);
    }

    // Who is asked by the other side as well is in.
    void AskToJoin(PlayerId player, int64_t clan) {
        if (FindMember(player)) throw PlayerIsAlreadyInClanRpcException();
        const ClanType type = Read(clan).clantype();
        // At most one request is open for a player and a clan, since AskToJoin and Invite join or
        // throw when they find one. Looking at the first is therefore enough.
        const std::vector<Request> open =
            Select("SELECT * FROM clan_request WHERE player = ? AND clan = ? AND closed = 0", player, clan);
        // An invitation opens even a closed or invite-only clan. An open clan lets the player in
        // despite an earlier request of their own, which Enter then closes as accepted.
        if (type == OPEN || (!open.empty() && open[0].type == INVITE_REQUEST)) return Join(player, clan);
        if (!open.empty()) throw RequestToJoinClanAlreadySentRpcException();
        if (type == CLOSED) throw NotEnoughPermissionRpcException();
        OnJoinRequestTakenEvent event;
        event.set_requestid(AddRequest(clan, player, player, JOIN_REQUEST));
        *event.mutable_player() = ReadPlayer(backEnd, player);
        for (const PlayerId member : PlayersOf(clan)) {
            // With the roles above this reaches the officers and the leader.
            if (Own(member).May(ACCEPT_MEMBER)) backEnd.Push(member, &Events::OnJoinRequestTaken, event);
        }
    }
    void Invite(PlayerId player, PlayerId invited) {
        const Member member = Own(player);
        CheckNotBlocked(backEnd, player, invited);
        if (FindMember(invited)) throw PlayerIsAlreadyInClanRpcException();
        const std::vector<Request> open = Select(
            "SELECT * FROM clan_request WHERE player = ? AND clan = ? AND closed = 0", invited, member.clan);
        // The player has already asked, so inviting them means accepting them. That takes
        // ACCEPT_MEMBER instead of INVITE_MEMBER. The type of the clan plays no part in either
        // case.
        if (!open.empty() && open[0].type == JOIN_REQUEST) {
            member.Need(ACCEPT_MEMBER);
            return Join(invited, member.clan);
        }
        member.Need(INVITE_MEMBER);
        if (!open.empty()) throw RequestToJoinClanAlreadySentRpcException();
        schema::clan::OnInvitedToClanEvent event;
        event.set_requestid(AddRequest(member.clan, invited, player, INVITE_REQUEST));
        *event.mutable_clan() = Read(member.clan);
        *event.mutable_player() = ReadPlayer(backEnd, player);
        backEnd.Push(invited, &Events::OnInvitedToClanEvent, event);
    }

    // Returns the new id as text, the form that events carry. Looking for an open request
    // beforehand is up to the caller.
    std::string AddRequest(int64_t clan, PlayerId player, PlayerId sender, RequestType type) {
        data.Run("INSERT INTO clan_request (clan, player, sender, type, date) VALUES (?, ?, ?, ?, ?)", clan,
                 player, sender, type, BackEnd::Now());
        return std::to_string(data.LastId());
    }
    // The row stays, with the time as its mark, so that it turns up in the lists of closed
    // requests.
    void Close(const Request& request, ClanClosingReason reason) {
        data.Run("UPDATE clan_request SET closed = ?, reason = ? WHERE id = ?", BackEnd::Now(), reason,
                 request.id);
    }

    // Ends a request: one side takes it back, or the other one declines it. Nobody else may.
    void End(PlayerId player, const std::string& id, ClanClosingReason reason) {
        // A closed request isn't found, so ending one twice throws the second time.
        const std::vector<Request> found =
            Select("SELECT * FROM clan_request WHERE id = ? AND closed = 0", ParseId(id));
        if (found.empty()) throw RequestNotFoundRpcException();
        const Request& request = found[0];
        // Cancelling a join request and declining an invitation are up to the player; declining a
        // join request and cancelling an invitation are up to the clan. A declined join request,
        // for example, compares true with false, so the clan decides.
        const bool isPlayers = (request.type == JOIN_REQUEST) == (reason == CANCEL_REQUEST);
        const std::optional<Member> member = FindMember(player);
        // On the clan's side each member with the permission may act, not just the one who sent
        // the invitation.
        const bool isAllowed =
            isPlayers ? player == request.player
                      : member && member->clan == request.clan &&
                            member->May(request.type == JOIN_REQUEST ? ACCEPT_MEMBER : INVITE_MEMBER);
        if (!isAllowed) throw NotEnoughPermissionRpcException();
        Close(request, reason);
        // A request that is taken back ends without an event; a declined one is reported to
        // whoever sent it.
        if (reason != DECLINE_REQUEST) return;
        schema::clan::OnRequestDeclined event;
        event.set_requestid(std::to_string(request.id));
        event.set_requesttype(request.type);
        *event.mutable_clantojoin() = Read(request.clan);
        *event.mutable_invitedplayer() = ReadPlayer(backEnd, request.player);
        backEnd.Push(request.sender, &Events::OnRequestDeclined, event);
    }

    template <class... Params>
    std::vector<Request> Select(Sql sql, const Params&... params) {
        // The statement must be a SELECT * on clan_request: the types below and the fields of
        // Request follow the table's columns, so a new column has to be added in all three places.
        // Gathering the rows first lets Enter update the table while it goes through them.
        std::vector<Request> requests;
        for (const auto& [id, clan, player, sender, type, date, closed, reason] :
             data.All<int64_t, int64_t, PlayerId, PlayerId, RequestType, int64_t, int64_t, ClanClosingReason>(
                 sql, params...)) {
            requests.push_back({id, clan, player, sender, type, date, closed, reason});
        }
        return requests;
    }
    // Type 0 stands for all.
    std::vector<Request> RequestsOf(PlayerId player, bool isOpen, RequestType type, const Paging& paging) {
        // In SQL (closed = 0) is 1 or 0 and is compared with isOpen. With type 0, the test 0 IN
        // (0, type) holds for each row; otherwise only an equal type passes. The plain question
        // marks take the numbers 1 and 2, and the others go on from there. The newest come first.
        return Select(
            "SELECT * FROM clan_request WHERE player = ? AND (closed = 0) = ? AND ?3 IN (0, type) ORDER BY "
            "id DESC LIMIT ?4 OFFSET ?5",
            player, isOpen, type, paging.limit, paging.offset);
    }
    // The same for a clan: the join requests it received and the invitations it sent.
    std::vector<Request> RequestsTo(int64_t clan, bool isOpen, RequestType type, const Paging& paging) {
        return Select(
            "SELECT * FROM clan_request WHERE clan = ? AND (closed = 0) = ? AND ?3 IN (0, type) ORDER BY id "
            "DESC LIMIT ?4 OFFSET ?5",
            clan, isOpen, type, paging.limit, paging.offset);
    }
    std::vector<ClanOpenRequest> ToOpen(const std::vector<Request>& requests) {
        std::vector<ClanOpenRequest> messages;
        for (const Request& request : requests)
            *messages.emplace_back().mutable_clanrequest() = Read(request);
        return messages;
    }
    std::vector<ClanClosedRequest> ToClosed(const std::vector<Request>& requests) {
        std::vector<ClanClosedRequest> messages;
        for (const Request& request : requests) {
            ClanClosedRequest& message = messages.emplace_back();
            *message.mutable_clanrequest() = Read(request);
            message.set_closedate(request.closed);
            message.set_closingreason(request.reason);
        }
        return messages;
    }

    void Upgrade(PlayerId player) {
        const Member member = Own(player);
        // Of the roles above only the leader's has this permission.
        member.Need(CHANGE_CLAN_SETTINGS);
        const int32_t next = Read(member.clan).clanlevel() + 1;
        // A clan at level 0 goes to 1. At level 4 next is 5, the size of levels, so there is
        // nothing left to buy.
        if (next >= int32_t(std::size(levels))) throw MaxClanLevelAchievedRpcException();
        // The player pays, not the clan. Paying comes before the update, so an exception from it
        // leaves the level as it was.
        inventory.Pay(player, gold, levels.at(next).price);
        data.Run("UPDATE clan SET level = ? WHERE id = ?", next, member.clan);
        schema::clan::OnClanUpgradeEvent event;
        *event.mutable_clanlevel() = ReadLevel(next);
        // With 0 as the exception, the one who paid gets the event too.
        Tell(member.clan, 0, &Events::OnClanUpgrade, event);
    }

    void Say(PlayerId player, const std::string& text) {
        // Throws for a player without a clan before anything is said. The writer gets no event for
        // their own message.
        const Member member = Own(player);
        OnIncomingClanMessage event;
        *event.mutable_message() = ToClanMessage(TalkOf(member.clan).Say(player, text));
        Tell(member.clan, player, &Events::OnIncomingClanMessage, event);
    }
    // Shared by Say and GetClanMsgs, so a message has the same form whether it is pushed or
    // fetched.
    static ClanUserMessage ToClanMessage(const Talk::Message& message) {
        ClanUserMessage own;
        own.set_senderid(message.senderid());
        own.set_message(message.message());
        own.set_timestamp(message.timestamp());
        return own;
    }

    BackEnd& backEnd;
    Database& data;
    Inventory& inventory;
};

void AddLookUps(BackEnd& backEnd, const std::shared_ptr<Clans>& clans) {
    // A reference, so capturing it by & below binds to the back end's Database and not to
    // something that ends with this function.
    Database& data = backEnd.Data();
    backEnd.ForPlayers(&Remote::GetPlayerClan,
                       [clans](PlayerId player) { return clans->Read(clans->Own(player).clan); });
    backEnd.ForPlayers(&Remote::GetClan,
                       [clans](PlayerId, const std::string& id) { return clans->Read(ParseId(id)); });
    backEnd.ForPlayers(&Remote::FindClan, [clans, &data](PlayerId, const std::optional<std::string>& name,
                                                         const std::optional<std::string>& tag, int32_t page,
                                                         int32_t size) {
        const Paging paging(page, size);
        std::vector<Clan> found;
        // A missing name or tag arrives as NULL and lets each clan pass; given both, a clan must
        // match both. instr finds the text anywhere, so "falc" finds Falcons. Without NOCASE,
        // names with capitals would sort before those in small letters.
        for (
            const int64_t id : data.All<int64_t>(
                R"(SELECT id FROM clan WHERE (?1 IS NULL OR instr(lower(name), lower(?1))) AND (?2 IS NULL OR instr(lower(tag), lower(?2)))
                    ORDER BY name COLLATE NOCASE LIMIT ?3 OFFSET ?4)",
                name, tag, paging.limit, paging.offset)) {
            found.push_back(clans->Read(id));
        }
        return found;
    });
    // Roles, like the levels below, are the same for all clans, so no membership is asked for.
    backEnd.ForPlayers(&Remote::GetRoles, [](PlayerId) {
        std::vector<ClanMemberRole> all;
        for (int32_t role = 0; role <= leader; ++role) all.push_back(Clans::ReadRole(role));
        return all;
    });
    backEnd.ForPlayers(&Remote::GetLevels, [](PlayerId) {
        std::vector<ClanLevel> all;
        for (int32_t level = 0; level < int32_t(std::size(levels)); ++level)
            all.push_back(Clans::ReadLevel(level));
        return all;
    });
    backEnd.ForPlayers(&Remote::GetAllClanMembers, [clans](PlayerId player) {
        std::vector<ClanMember> members;
        for (const PlayerId each : clans->PlayersOf(clans->Own(player).clan))
            members.push_back(clans->Read(clans->Own(each)));
        return members;
    });
}

void AddMembership(BackEnd& backEnd, const std::shared_ptr<Clans>& clans) {
    backEnd.ForPlayers(&Remote::CreateClan,
                       [clans](PlayerId player, const std::string& name, const std::string& tag,
                               ClanType type) { return clans->Create(player, name, tag, type); });
    backEnd.ForPlayers(&Remote::UpgradeClan, [clans](PlayerId player) { clans->Upgrade(player); });
    backEnd.ForPlayers(&Remote::LeaveClan, [clans](PlayerId player) { clans->Leave(player); });
    backEnd.ForPlayers(&Remote::KickMember,
                       [clans](PlayerId player, const std::string& member, const std::string& reason) {
                           clans->Kick(player, member, reason);
                       });
    backEnd.ForPlayers(&Remote::AssignRoleToMember,
                       [clans](PlayerId player, const std::string& id, const std::string& name) {
                           const Member member = clans->Own(player), other = clans->Colleague(member, id);
                           const int32_t role = Clans::FindRole(name);
                           // An officer, 1, over a member, 0, may give 0 or 1. The leader, 2, may
                           // also give only 0 or 1.
                           member.NeedOver(other, ASSIGN_ROLE_LESS, ASSIGN_ROLE_EQUAL);
                           // Nobody makes others more than they are themselves, and leadership is handed
                           // over.
                           if (role > member.role || role == leader) throw NotEnoughPermissionRpcException();
                           clans->Assign(member, other, role);
                       });
    backEnd.ForPlayers(&Remote::AssignLeaderRole,
                       [clans](PlayerId player, const std::string& id, const std::string& ownNewRole) {
                           const Member member = clans->Own(player), other = clans->Colleague(member, id);
                           const int32_t role = Clans::FindRole(ownNewRole);
                           // Keeping the leader's role for oneself is refused as well, since the
                           // clan would end up with two leaders.
                           if (member.role != leader || role == leader)
                               throw NotEnoughPermissionRpcException();
                           // The successor is raised first, so the clan has a leader between the
                           // two updates. The second call names the caller on both sides and tells
                           // the others of the former leader's new role.
                           clans->Assign(member, other, leader);
                           clans->Assign(member, member, role);
                       });
}

void AddClanSettings(BackEnd& backEnd, const std::shared_ptr<Clans>& clans) {
    Database& data = backEnd.Data();
    backEnd.ForPlayers(&Remote::ChangeClanName, [clans, &data](PlayerId player, const std::string& name) {
        const Member member = clans->Own(player);
        member.Need(CHANGE_CLAN_SETTINGS);
        // OR IGNORE makes a name that another clan holds end in 0 changed rows instead of a
        // database error.
        if (!IsName(name, maxClanNameBytes) ||
            data.Run("UPDATE OR IGNORE clan SET name = ? WHERE id = ?", name, member.clan) == 0) {
            throw ConstraintViolationRpcException();
        }
        OnClanNameChanged event;
        event.set_newname(name);
        clans->Tell(member.clan, player, &Events::OnClanNameChanged, event);
    });
    backEnd.ForPlayers(&Remote::ChangeClanType, [clans, &data](PlayerId player, ClanType type) {
        const Member member = clans->Own(player);
        member.Need(CHANGE_CLAN_SETTINGS);
        Clans::CheckType(type);
        // Open requests are left as they are. When a clan becomes open, a player still waiting for
        // an answer gets in by asking again.
        data.Run("UPDATE clan SET type = ? WHERE id = ?", type, member.clan);
        OnClanTypeChanged event;
        event.set_newclantype(type);
        clans->Tell(member.clan, player, &Events::OnClanTypeChanged, event);
    });
    backEnd.ForPlayers(&Remote::SetClanAvatar,
                       [clans, &backEnd, &data](PlayerId player, const std::vector<uint8_t>& picture) {
                           const Member member = clans->Own(player);
                           member.Need(CHANGE_CLAN_SETTINGS);
                           // Stored only after the permission check. No event goes out from here;
                           // the caller gets the id back, and others find it when they next read
                           // the clan.
                           const std::string avatar = AddAvatar(backEnd, picture);
                           data.Run("UPDATE clan SET avatar = ? WHERE id = ?", avatar, member.clan);
                           return avatar;
                       });
    // FindClan shows the avatar ids of clans the caller isn't in, so this doesn't ask for a
    // membership.
    backEnd.ForPlayers(&Remote::GetAvatars, [&backEnd](PlayerId, const std::vector<std::string>& ids) {
        return ReadAvatars(backEnd, ids);
    });
}

void AddRequests(BackEnd& backEnd, const std::shared_ptr<Clans>& clans) {
    backEnd.ForPlayers(&Remote::RequestToJoinClan, [clans](PlayerId player, const std::string& clan) {
        clans->AskToJoin(player, ParseId(clan));
    });
    backEnd.ForPlayers(&Remote::InviteToClan, [clans, &backEnd](PlayerId player, const std::string& id) {
        clans->Invite(player, FindPlayer(backEnd, id));
    });
    // Cancelling and declining differ only in the reason; End works out from it which side the
    // caller must be on.
    backEnd.ForPlayers(&Remote::CancelRequest, [clans](PlayerId player, const std::string& id) {
        clans->End(player, id, CANCEL_REQUEST);
    });
    backEnd.ForPlayers(&Remote::DeclineRequest, [clans](PlayerId player, const std::string& id) {
        clans->End(player, id, DECLINE_REQUEST);
    });
    backEnd.ForPlayers(&Remote::GetPlayerOpenRequests,
                       [clans](PlayerId player, RequestType type, int32_t page, int32_t size) {
                           return clans->ToOpen(clans->RequestsOf(player, true, type, Paging(page, size)));
                       });
    backEnd.ForPlayers(&Remote::GetPlayerClosedRequests,
                       [clans](PlayerId player, RequestType type, int32_t page, int32_t size) {
                           return clans->ToClosed(clans->RequestsOf(player, false, type, Paging(page, size)));
                       });
    // The clan comes from the caller's membership, not from the client, so nobody can name another
    // clan. Being a member is enough here, whatever the role.
    backEnd.ForPlayers(
        &Remote::GetClanOpenRequests, [clans](PlayerId player, RequestType type, int32_t page, int32_t size) {
            return clans->ToOpen(clans->RequestsTo(clans->Own(player).clan, true, type, Paging(page, size)));
        });
    backEnd.ForPlayers(&Remote::GetClanClosedRequests, [clans](PlayerId player, RequestType type,
                                                               int32_t page, int32_t size) {
        return clans->ToClosed(clans->RequestsTo(clans->Own(player).clan, false, type, Paging(page, size)));
    });
}

// Each call finds the talk through the caller's present membership, so someone who was kicked
// loses the chat at once, and someone who changed clans gets the new clan's.
void AddChat(BackEnd& backEnd, const std::shared_ptr<Clans>& clans) {
    backEnd.ForPlayers(&Remote::SendMsgToClan,
                       [clans](PlayerId player, const std::string& text) { clans->Say(player, text); });
    backEnd.ForPlayers(&Remote::GetClanMsgs, [clans](PlayerId player, int32_t page, int32_t size) {
        std::vector<ClanUserMessage> messages;
        for (const Talk::Message& message : clans->TalkOf(clans->Own(player).clan).Read(player, page, size)) {
            messages.push_back(Clans::ToClanMessage(message));
        }
        return messages;
    });
    backEnd.ForPlayers(&Remote::GetUnreadClanMessagesCount, [clans](PlayerId player) {
        return clans->TalkOf(clans->Own(player).clan).CountUnread(player);
    });
    backEnd.ForPlayers(&Remote::ReadClanMsgs,
                       [clans](PlayerId player) { clans->TalkOf(clans->Own(player).clan).MarkRead(player); });
    backEnd.ForPlayers(&Remote::DeleteClanMsgs,
                       [clans](PlayerId player) { clans->TalkOf(clans->Own(player).clan).Delete(player); });
}

}  // namespace

// Makes the tables before a handler can query them. The handlers share ownership of the Clans
// object, so it lives on after this function returns, for as long as they do.
void AddClans(BackEnd& backEnd, Inventory& inventory) {
    const auto clans = std::make_shared<Clans>(backEnd, inventory);
    clans->MakeTables();
    AddLookUps(backEnd, clans);
    AddMembership(backEnd, clans);
    AddClanSettings(backEnd, clans);
    AddRequests(backEnd, clans);
    AddChat(backEnd, clans);
}

}  // namespace game
