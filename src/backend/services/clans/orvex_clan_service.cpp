/*
 * Keeps a local picture of the signed-in player's clan and carries clan requests to the back end.
 * Load fills the picture from the remote service, and the listener's handlers then change it as
 * events come in, before raising the service's own events. The calls that return a Task run on a
 * worker and use the mappers to turn wire types into game types and back. Members, roles and
 * levels share one mutex; the clan and the unread count are held outside it. List getters return
 * copies of the list, but the objects in it are shared.
 */
#include "backend/services/clans/orvex_clan_service.h"

#include <algorithm>

#include "backend/rpc/call_together.h"
#include "backend/rpc/logger.h"
#include "backend/rpc/orvex_player_api.h"
#include "backend/rpc/remote/clan_remote_service.h"
#include "backend/rpc/remote/clans_remote_event_listener.h"
#include "backend/rpc/rpc_error.h"
#include "backend/services/clans/clan_mapper.h"
#include "backend/services/player/orvex_player_service.h"
#include "backend/services/player/player_mapper.h"

namespace game {

namespace proto = schema::clan;

namespace {

// Runs a remote call on a worker.
template <class Work>
auto Async(Work work) {
    // The work runs after the caller has moved on, so the lambdas passed here copy their arguments
    // with [=]. They hold the service as a plain pointer, so it has to outlive its tasks.
    return OrvexPlayerApi::Instance().Async(std::move(work));
}

// The predicate keeps a reference to the name, so use it while that string is alive, as in the
// same expression. It fits lists of pointers to anything with a Name.
auto HasName(const std::string& name) {
    return [&name](const auto& role) { return role->Name == name; };
}

}  // namespace

// The handlers are in place before BindEvents hands the listener to the client, so no event can
// meet an empty one.
OrvexClanService::OrvexClanService(RpcClient& client)
    : client(client),
      remote(std::make_unique<ClanRemoteService>(&client)),
      listener(std::make_shared<ClansRemoteEventListener>()) {
    ListenToMembers();
    ListenToClan();
}

// Defined here because the header only declares ClanRemoteService, and destroying the unique_ptr
// needs the full type.
OrvexClanService::~OrvexClanService() = default;

// Starts from nothing and gathers the answers in locals first. A failed call or a duplicate
// therefore throws before anything new is stored, and the service stays empty until the next Load.
// Having no clan isn't an error: the method returns with everything cleared.
void OrvexClanService::Load() {
    Unload();
    std::shared_ptr<OrvexClan> loadedClan;
    try {
        loadedClan = OrvexClanMapper().ToOriginal(remote->GetPlayerClan());
    } catch (const ClanMemberNotFoundRpcException& error) {
        // The player has no clan.
        Logger::Debug(error.Message());
        // Other errors of GetPlayerClan go on to the caller. Without a clan the remaining four
        // calls aren't made, so the levels stay empty too.
        return;
    }
    // The calls are handed over without being made here, and their results are unpacked in the
    // same order as the arguments. Change both lists together.
    const auto [roleProtos, memberProtos, unread, levelProtos] = CallTogether(
        remote->GetRoles, remote->GetAllClanMembers, remote->GetUnreadClanMessagesCount, remote->GetLevels);
    Roles loadedRoles;
    for (const auto& role : OrvexClanMemberRoleMapper().ToOriginalList(roleProtos)) {
        // GetRoleByName takes the first match, so a second role of the same name could never be
        // reached. The roles stay in a vector to keep their order, hence the search instead of a
        // map's key.
        if (std::ranges::any_of(loadedRoles, HasName(role->Name))) {
            throw DuplicateKeyException("There are two roles " + role->Name);
        }
        loadedRoles.push_back(role);
    }
    const Members loadedMembers = OrvexClanMemberMapper().ToOriginalList(memberProtos);
    std::map<int32_t, std::shared_ptr<const OrvexClanLevel>> loadedLevels;
    for (const auto& level : OrvexClanLevelMapper().ToOriginalList(levelProtos)) {
        // The second value of emplace is false when the number is already a key, so two levels
        // numbered 1 end in "There are two levels 1".
        if (!loadedLevels.emplace(level->LevelNumber, level).second) {
            throw DuplicateKeyException("There are two levels " + std::to_string(level->LevelNumber));
        }
    }

    // AddMember locks the mutex itself, so this loop stays outside the locked block below.
    for (const auto& member : loadedMembers) AddMember(member);
    {
        const Lock lock(mutex);
        // The locals take over the former contents, which are then destroyed after the lock is
        // released.
        roles.swap(loadedRoles);
        levels.swap(loadedLevels);
    }
    unreadMessagesCount = unread;
    // Set last, so whoever sees the clan from this load also finds its members, roles and levels.
    clan = loadedClan;
}

void OrvexClanService::BindEvents() {
    client.AddEventListener(listener);
}
void OrvexClanService::UnbindEvents() {
    client.RemoveEventListener(listener);
}

// Goes further than ForgetClan, which leaves the levels. ForgetClan has released the mutex by the
// time it is locked here.
void OrvexClanService::Unload() {
    ForgetClan();
    const Lock lock(mutex);
    levels.clear();
}

// Shared by Unload, being kicked and leaving. Members and roles go under one lock, so no reader
// finds one list cleared and the other not yet.
void OrvexClanService::ForgetClan() {
    clan = nullptr;
    unreadMessagesCount = 0;
    const Lock lock(mutex);
    members.clear();
    roles.clear();
}

// Sets the handlers for events about members. Where a handler changes something here, it does so
// before it raises the service's event. GetMember throws for an unknown id, which ends the handler
// with nothing changed and no event raised.
void OrvexClanService::ListenToMembers() {
    listener->OnMemberJoinedToClan = [this](const proto::OnMemberJoinedToClanEvent& event) {
        const std::shared_ptr<OrvexClanMember> member =
            OrvexClanMemberMapper().ToOriginal(event.clanmember());
        AddMember(member);
        ClanMemberJoinedEvent.Invoke({member});
    };
    listener->OnLeftFromClan = [this](const proto::OnLeftFromClan& event) {
        const std::shared_ptr<OrvexClanMember> member = GetMember(event.memberid());
        // The player knows it already.
        if (member->Player->IsLocal()) return;
        // The local pointer keeps the member alive, so the event can still carry them although a
        // lookup by id would now fail.
        RemoveMember(member->Id);
        OnMemberLeftFromClanEvent.Invoke({member});
    };
    listener->OnKickedMember = [this](const proto::OnKickedMemberEvent& event) {
        // Both are looked up before the removal. With an unknown kicker the handler throws while
        // the kicked member is still listed.
        const std::shared_ptr<OrvexClanMember> kicked = GetMember(event.kickedmemberid());
        const std::shared_ptr<OrvexClanMember> kicker = GetMember(event.kickermemberid());
        RemoveMember(kicked->Id);
        OnKickedMemberEvent.Invoke({kicker, kicked});
    };
    listener->OnAssignedRoleEvent = [this](const proto::OnAssignedRoleEvent& event) {
        const std::shared_ptr<OrvexClanMember> assignator = GetMember(event.assignatormemberid());
        const std::shared_ptr<OrvexClanMember> assigned = GetMember(event.assigningmemberid());
        // The role is built from the event and not searched in the known roles. It therefore works
        // after joining a clan in mid-session, when no roles are loaded.
        const std::shared_ptr<const OrvexClanMemberRole> role =
            OrvexClanMemberRoleMapper().ToOriginal(event.newrole());
        assigned->Role = role;
        // The player's own change and another member's are told through different events; only the
        // second needs to name who was assigned.
        if (assigned->Player->IsLocal()) {
            OnAssignedRoleEvent.Invoke({role, assignator});
        } else {
            OnAssignedToMemberEvent.Invoke({role, assignator, assigned});
        }
    };
    listener->OnIncomingClanMessage = [this](const proto::OnIncomingClanMessage& event) {
        const proto::ClanUserMessage& message = event.message();
        // The message names its sender by player id, not membership id. The lookup comes before
        // the count, so a message from an unknown sender throws and leaves the count as it was.
        const std::shared_ptr<OrvexClanMember> sender = FindMemberOfPlayer(message.senderid());
        ++unreadMessagesCount;
        OnIncomingMessageEvent.Invoke({sender, message.message(), message.timestamp()});
    };
    listener->OnJoinRequestTaken = [this](const proto::OnJoinRequestTakenEvent& event) {
        OnJoinRequestTakenEvent.Invoke({PlayerMapper().ToOriginal(event.player()), event.requestid()});
    };
}

// Sets the handlers for events about the clan as a whole, and for invitations and declined
// requests. The last two concern clans the player needn't be in, so they change nothing here and
// just pass on the mapped data.
void OrvexClanService::ListenToClan() {
    listener->OnJoinedToClan = [this](const proto::OnJoinedToClanEvent& event) {
        const std::shared_ptr<OrvexClan> joined = OrvexClanMapper().ToOriginal(event.clan());
        clan = joined;
        // The event brings the clan without using any member list from it, so the members are
        // fetched before JoinedToClanEvent is raised. Roles and levels aren't fetched here.
        for (const auto& member : OrvexClanMemberMapper().ToOriginalList(remote->GetAllClanMembers()))
            AddMember(member);
        JoinedToClanEvent.Invoke({joined});
    };
    listener->OnKickedEvent = [this](const proto::OnKickedEvent& event) {
        // The clan is gone before listeners hear of it. The levels stay, as ForgetClan doesn't
        // touch them.
        ForgetClan();
        OnKickedEvent.Invoke({event.kickingreason()});
    };
    listener->OnClanUpgrade = [this](const proto::OnClanUpgradeEvent& event) {
        // Without a clan RequireClan throws, and the event below isn't raised. The new member
        // limit is passed on in the event but not stored here.
        RequireClan()->Level = event.clanlevel().levelnumber();
        OnClanUpgradeEvent.Invoke({event.clanlevel().levelnumber(), event.clanlevel().maxmemberscount()});
    };
    listener->OnClanNameChanged = [this](const proto::OnClanNameChanged& event) {
        RequireClan()->Name = event.newname();
        OnClanNameChangedEvent.Invoke({event.newname()});
    };
    listener->OnClanTypeChanged = [this](const proto::OnClanTypeChanged& event) {
        // Mapped first, because the mapper throws on a type it doesn't know; the clan then keeps
        // its old type.
        const OrvexClanType type = OrvexClanTypeMapper::ToOriginal(event.newclantype());
        RequireClan()->ClanType = type;
        OnClanTypeChangedEvent.Invoke({type});
    };
    listener->OnInvitedToClanEvent = [this](const proto::OnInvitedToClanEvent& event) {
        OnInvitedToClanEvent.Invoke({OrvexClanMapper().ToOriginal(event.clan()),
                                     PlayerMapper().ToOriginal(event.player()), event.requestid()});
    };
    listener->OnRequestDeclined = [this](const proto::OnRequestDeclined& event) {
        OnRequestDeclinedEvent.Invoke({OrvexClanRequestTypeMapper::ToOriginal(event.requesttype()),
                                       PlayerMapper().ToOriginal(event.invitedplayer()),
                                       OrvexClanMapper().ToOriginal(event.clantojoin())});
    };
}

std::shared_ptr<OrvexClan> OrvexClanService::RequireClan() const {
    // The pointer is copied once, so the test and the result concern the same clan even if another
    // thread clears the field in between.
    if (const std::shared_ptr<OrvexClan> known = clan) return known;
    throw OrvexClansException("The player has no clan");
}

OrvexClanService::Roles OrvexClanService::GetRoles() const {
    const Lock lock(mutex);
    return roles;
}

OrvexClanService::Levels OrvexClanService::GetLevels() const {
    const Lock lock(mutex);
    Levels all;
    // The map is sorted by its key, so the levels come in rising order of their numbers.
    for (const auto& [number, level] : levels) all.push_back(level);
    return all;
}

// The order is that of the membership ids, not of joining. A role changed later shows through the
// returned pointers too.
OrvexClanService::Members OrvexClanService::GetMembers() const {
    const Lock lock(mutex);
    Members all;
    for (const auto& [id, member] : members) all.push_back(member);
    return all;
}

std::shared_ptr<OrvexClanMember> OrvexClanService::GetMember(const std::string& memberId) const {
    const Lock lock(mutex);
    const auto found = members.find(memberId);
    if (found == members.end()) throw OrvexClansException("Member with id " + memberId + " not found!");
    return found->second;
}

// The map is keyed by membership id, so a player id takes a walk through the members. It walks
// over a copy, with the mutex already released.
std::shared_ptr<OrvexClanMember> OrvexClanService::FindMemberOfPlayer(const std::string& playerId) const {
    for (const auto& member : GetMembers()) {
        if (member->Player->Id == playerId) return member;
    }
    throw OrvexClansException("Player with id " + playerId + " not found!");
}

std::shared_ptr<OrvexClanMember> OrvexClanService::GetMyMember() const {
    // Held in a local so that the test and the use below see the same player.
    const std::shared_ptr<OrvexPlayer> me = OrvexPlayerService::Instance()->Player;
    // Nobody before the first session.
    return FindMemberOfPlayer(me ? me->Id : "");
}

std::shared_ptr<const OrvexClanMemberRole> OrvexClanService::GetRoleByName(const std::string& name) const {
    const Roles all = GetRoles();
    const auto found = std::ranges::find_if(all, HasName(name));
    if (found == all.end()) throw OrvexClansException("Role with name " + name + " not found!");
    // Copies the pointer out, since the list it was found in ends with this method.
    return *found;
}

// The first of the highest.
std::shared_ptr<const OrvexClanMemberRole> OrvexClanService::GetLeaderRole() const {
    const Roles all = GetRoles();
    // max_element returns the end of an empty list, which must not be dereferenced.
    if (all.empty()) throw OrvexClansException("The clan has no roles");
    // On a tie max_element keeps the earlier one: for soldier 1, leader 5, founder 5 it gives
    // leader. The back end's order of roles therefore matters.
    return *std::ranges::max_element(all, {}, [](const auto& role) { return role->Level; });
}

void OrvexClanService::AddMember(const std::shared_ptr<OrvexClanMember>& member) {
    const Lock lock(mutex);
    // A known id keeps its object, so pointers handed out earlier go on showing later role
    // changes.
    members.emplace(member->Id, member);
}

void OrvexClanService::RemoveMember(const std::string& memberId) {
    const Lock lock(mutex);
    // Erasing an unknown id does nothing; handlers that need to know look the member up first.
    members.erase(memberId);
}

Task<std::shared_ptr<OrvexClan>> OrvexClanService::CreateClan(const std::string& name, const std::string& tag,
                                                              OrvexClanType clanType) {
    return Async([=, this] {
        const std::shared_ptr<OrvexClan> created = OrvexClanMapper().ToOriginal(
            remote->CreateClan(name, tag, OrvexClanTypeMapper::ToProto(clanType)));
        // Reached only when the back end has created the clan; after a failure the former value
        // stays.
        clan = created;
        return created;
    });
}

Task<> OrvexClanService::UpgradeClan() {
    return Async([this] { remote->UpgradeClan(); });
}

Task<OrvexClanService::Clans> OrvexClanService::FindClan(const std::optional<std::string>& name,
                                                         const std::optional<std::string>& tag, int32_t page,
                                                         int32_t size) {
    return Async(
        [=, this] { return OrvexClanMapper().ToOriginalList(remote->FindClan(name, tag, page, size)); });
}

Task<std::shared_ptr<OrvexClan>> OrvexClanService::GetClanById(const std::string& id) {
    return Async([=, this] { return OrvexClanMapper().ToOriginal(remote->GetClan(id)); });
}

Task<OrvexClanService::OpenRequests> OrvexClanService::GetPlayerOpenRequest(OrvexClanRequestType requestType,
                                                                            int32_t page, int32_t size) {
    return Async([=, this] {
        // The request type is converted inside the task, so an error of the mapper reaches the
        // caller through the Task, as one of the remote call does. The other three request lists
        // work alike.
        return OrvexClanOpenRequestMapper().ToOriginalList(
            remote->GetPlayerOpenRequests(OrvexClanRequestTypeMapper::ToProto(requestType), page, size));
    });
}

Task<OrvexClanService::ClosedRequests> OrvexClanService::GetPlayerClosedRequest(
    OrvexClanRequestType requestType, int32_t page, int32_t size) {
    return Async([=, this] {
        return OrvexClanClosedRequestMapper().ToOriginalList(
            remote->GetPlayerClosedRequests(OrvexClanRequestTypeMapper::ToProto(requestType), page, size));
    });
}

Task<OrvexClanService::OpenRequests> OrvexClanService::GetClanOpenRequests(OrvexClanRequestType requestType,
                                                                           int32_t page, int32_t size) {
    return Async([=, this] {
        return OrvexClanOpenRequestMapper().ToOriginalList(
            remote->GetClanOpenRequests(OrvexClanRequestTypeMapper::ToProto(requestType), page, size));
    });
}

Task<OrvexClanService::ClosedRequests> OrvexClanService::GetClanClosedRequests(
    OrvexClanRequestType requestType, int32_t page, int32_t size) {
    return Async([=, this] {
        return OrvexClanClosedRequestMapper().ToOriginalList(
            remote->GetClanClosedRequests(OrvexClanRequestTypeMapper::ToProto(requestType), page, size));
    });
}

Task<> OrvexClanService::RequestToJoinClan(const std::string& clanId) {
    return Async([=, this] { remote->RequestToJoinClan(clanId); });
}

Task<> OrvexClanService::InviteToClan(const std::string& playerId) {
    return Async([=, this] { remote->InviteToClan(playerId); });
}

Task<> OrvexClanService::CancelRequest(const std::string& requestId) {
    return Async([=, this] { remote->CancelRequest(requestId); });
}

Task<> OrvexClanService::DeclineRequest(const std::string& requestId) {
    return Async([=, this] { remote->DeclineRequest(requestId); });
}

// Forgets before asking. If the call fails, its error comes through the Task, but the clan stays
// forgotten until something sets it again, such as Load.
Task<> OrvexClanService::LeaveClan() {
    return Async([this] {
        ForgetClan();
        remote->LeaveClan();
    });
}

Task<> OrvexClanService::KickMember(const std::string& memberId, const std::string& reason) {
    // The member isn't removed here because the OnKickedMember handler still has to find them.
    // Removing them early would make it throw and lose OnKickedMemberEvent.
    return Async([=, this] { remote->KickMember(memberId, reason); });
}

Task<> OrvexClanService::AssignRole(const std::string& memberId, const std::string& roleName) {
    return Async([=, this] {
        // Both lookups come before the remote call, so an unknown member or role costs no request.
        // The role is set after it, so a refusal leaves the old one.
        const std::shared_ptr<OrvexClanMember> member = GetMember(memberId);
        const std::shared_ptr<const OrvexClanMemberRole> role = GetRoleByName(roleName);
        remote->AssignRoleToMember(memberId, roleName);
        member->Role = role;
    });
}

Task<> OrvexClanService::AssignLeaderRole(const std::string& memberId, const std::string& myNewRoleName) {
    return Async([=, this] {
        const std::shared_ptr<OrvexClanMember> member = GetMember(memberId);
        // The back end is sent no name for the leader's role, so it is worked out here as the
        // highest known one. All three lookups precede the call, which keeps a bad name from
        // reaching the back end.
        const std::shared_ptr<const OrvexClanMemberRole> leaderRole = GetLeaderRole();
        const std::shared_ptr<const OrvexClanMemberRole> myNewRole = GetRoleByName(myNewRoleName);
        remote->AssignLeaderRole(memberId, myNewRoleName);
        member->Role = leaderRole;
        GetMyMember()->Role = myNewRole;
    });
}

Task<> OrvexClanService::SetClanAvatar(const std::vector<uint8_t>& avatar) {
    return Async([=, this] { remote->SetClanAvatar(avatar); });
}

Task<> OrvexClanService::ChangeClanName(const std::string& newName) {
    return Async([=, this] {
        remote->ChangeClanName(newName);
        // The clan may have been left or lost during the call, and then there is nothing to
        // rename. That is no error here, unlike in the event handlers, which use RequireClan.
        if (const std::shared_ptr<OrvexClan> known = clan) known->Name = newName;
    });
}

Task<> OrvexClanService::ChangeClanType(OrvexClanType clanType) {
    return Async([=, this] {
        remote->ChangeClanType(OrvexClanTypeMapper::ToProto(clanType));
        if (const std::shared_ptr<OrvexClan> known = clan) known->ClanType = clanType;
    });
}

Task<> OrvexClanService::SendClanMessage(const std::string& message) {
    return Async([=, this] { remote->SendMsgToClan(message); });
}

Task<> OrvexClanService::ReadClanMessages() {
    return Async([this] {
        // Reset before the call, so the count is 0 even when the call throws.
        unreadMessagesCount = 0;
        remote->ReadClanMsgs();
    });
}

Task<OrvexClanService::Messages> OrvexClanService::GetClanMessages(int32_t page, int32_t size) {
    return Async([=, this] {
        Messages messages;
        for (const proto::ClanUserMessage& message : remote->GetClanMsgs(page, size)) {
            // The sender is the same object that GetMember returns, not a copy. An unknown sender
            // throws out of the loop, and the messages gathered so far are dropped.
            messages.push_back(std::make_shared<OrvexClanMessage>(OrvexClanMessage{
                FindMemberOfPlayer(message.senderid()), message.timestamp(), message.message()}));
        }
        return messages;
    });
}

Task<> OrvexClanService::DeleteClanMessages() {
    return Async([this] { remote->DeleteClanMsgs(); });
}

}  // namespace game
