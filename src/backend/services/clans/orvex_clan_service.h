#pragma once

#include <optional>

#include "backend/rpc/orvex_event.h"
#include "backend/rpc/service.h"
#include "backend/services/clans/clan_events.h"
#include "engine/base/mutex.h"
#include "engine/base/task.h"

namespace game {

class ClanRemoteService;
class ClansRemoteEventListener;
class RpcClient;

class OrvexClansException : public OrvexException {
public:
    using OrvexException::OrvexException;
};

// The clan of the signed-in player, and requests to join one. Roles and levels are known when they were in
// the clan at the beginning of the session. A member's id is that of their membership.
class OrvexClanService : public OrvexService<OrvexClanService> {
public:
    using Clans = std::vector<std::shared_ptr<OrvexClan>>;
    using Members = std::vector<std::shared_ptr<OrvexClanMember>>;
    using Roles = std::vector<std::shared_ptr<const OrvexClanMemberRole>>;
    using Levels = std::vector<std::shared_ptr<const OrvexClanLevel>>;
    using OpenRequests = std::vector<std::shared_ptr<OrvexClanOpenRequest>>;
    using ClosedRequests = std::vector<std::shared_ptr<OrvexClanClosedRequest>>;
    using Messages = std::vector<std::shared_ptr<OrvexClanMessage>>;

    explicit OrvexClanService(RpcClient& client);
    ~OrvexClanService() override;

    OrvexEvent<const ClanMemberJoinedEventArgs&> ClanMemberJoinedEvent;
    // The player has joined a clan, whose members are known by now.
    OrvexEvent<const JoinedToClanEventArgs&> JoinedToClanEvent;
    OrvexEvent<const OnLeftFromClanEventArgs&> OnMemberLeftFromClanEvent;
    // Somebody wants to join.
    OrvexEvent<const OnJoinRequestTakenEventArgs&> OnJoinRequestTakenEvent;
    OrvexEvent<const OnInvitedToClanEventArgs&> OnInvitedToClanEvent;
    OrvexEvent<const OnClanNameChangedEventArgs&> OnClanNameChangedEvent;
    // The player was thrown out.
    OrvexEvent<const OnKickedEventArgs&> OnKickedEvent;
    OrvexEvent<const OnKickedMemberEventArgs&> OnKickedMemberEvent;
    OrvexEvent<const OnIncomingMessageEventArgs&> OnIncomingMessageEvent;
    OrvexEvent<const OnClanTypeChangedArgs&> OnClanTypeChangedEvent;
    OrvexEvent<const OnRequestDeclinedEventArgs&> OnRequestDeclinedEvent;
    // The player has a new role, or another member has.
    OrvexEvent<const OnAssignedRoleEventArgs&> OnAssignedRoleEvent;
    OrvexEvent<const OnAssignedToMemberEventArgs&> OnAssignedToMemberEvent;
    OrvexEvent<const OnClanUpgradeEventArgs&> OnClanUpgradeEvent;

    // The player's clan; none without one.
    std::shared_ptr<OrvexClan> GetClan() const { return clan; }
    Roles GetRoles() const;
    Levels GetLevels() const;
    Members GetMembers() const;
    // A member by the id of their membership; OrvexClansException when they aren't known.
    std::shared_ptr<OrvexClanMember> GetMember(const std::string& memberId) const;
    std::shared_ptr<OrvexClanMember> GetMyMember() const;
    int32_t GetUnreadMessagesCount() const { return unreadMessagesCount; }

    // Members become known as the back end tells of them, roles with the next session.
    Task<std::shared_ptr<OrvexClan>> CreateClan(const std::string& name, const std::string& tag,
                                                OrvexClanType clanType);
    // The new level comes with its event.
    Task<> UpgradeClan();
    // Pages are counted from 0. Either text may be left out.
    Task<Clans> FindClan(const std::optional<std::string>& name, const std::optional<std::string>& tag,
                         int32_t page, int32_t size);
    Task<std::shared_ptr<OrvexClan>> GetClanById(const std::string& id);

    // Requests of the player, then those that concern their clan.
    Task<OpenRequests> GetPlayerOpenRequest(OrvexClanRequestType requestType, int32_t page, int32_t size);
    Task<ClosedRequests> GetPlayerClosedRequest(OrvexClanRequestType requestType, int32_t page, int32_t size);
    Task<OpenRequests> GetClanOpenRequests(OrvexClanRequestType requestType, int32_t page, int32_t size);
    Task<ClosedRequests> GetClanClosedRequests(OrvexClanRequestType requestType, int32_t page, int32_t size);
    Task<> RequestToJoinClan(const std::string& clanId);
    Task<> InviteToClan(const std::string& playerId);
    Task<> CancelRequest(const std::string& requestId);
    Task<> DeclineRequest(const std::string& requestId);

    // Leaves the clan; here that is so at once, whatever the back end answers.
    Task<> LeaveClan();
    // Throws a member out, who goes with the event.
    Task<> KickMember(const std::string& memberId, const std::string& reason);
    // Roles by their names. OrvexClansException, without asking the back end, when member or role aren't
    // known.
    Task<> AssignRole(const std::string& memberId, const std::string& roleName);
    // The member leads from now on, and the player takes the named role.
    Task<> AssignLeaderRole(const std::string& memberId, const std::string& myNewRoleName);
    // Sets the avatar, an image file. The clan here keeps its old one.
    Task<> SetClanAvatar(const std::vector<uint8_t>& avatar);
    Task<> ChangeClanName(const std::string& newName);
    Task<> ChangeClanType(OrvexClanType clanType);

    Task<> SendClanMessage(const std::string& message);
    // Marks all messages as read, whatever the back end answers.
    Task<> ReadClanMessages();
    // Fails when one of them is from somebody who has left.
    Task<Messages> GetClanMessages(int32_t page, int32_t size);
    Task<> DeleteClanMessages();

    void Load() override;
    void BindEvents() override;
    void UnbindEvents() override;
    void Unload() override;

private:
    void ListenToMembers();
    void ListenToClan();
    // The player's clan; OrvexClansException without one.
    std::shared_ptr<OrvexClan> RequireClan() const;
    std::shared_ptr<OrvexClanMember> FindMemberOfPlayer(const std::string& playerId) const;
    std::shared_ptr<const OrvexClanMemberRole> GetRoleByName(const std::string& name) const;
    std::shared_ptr<const OrvexClanMemberRole> GetLeaderRole() const;
    // Adds a member; one with the same id stays.
    void AddMember(const std::shared_ptr<OrvexClanMember>& member);
    void RemoveMember(const std::string& memberId);
    // Forgets the clan, and all but the levels.
    void ForgetClan();

    RpcClient& client;
    const std::unique_ptr<ClanRemoteService> remote;
    const std::shared_ptr<ClansRemoteEventListener> listener;
    Guarded<std::shared_ptr<OrvexClan>> clan;
    std::atomic<int32_t> unreadMessagesCount{0};

    // Guards what follows.
    mutable Mutex mutex;
    std::map<std::string, std::shared_ptr<OrvexClanMember>> members GUARDED_BY(mutex);
    // The roles in the back end's order.
    Roles roles GUARDED_BY(mutex);
    std::map<int32_t, std::shared_ptr<const OrvexClanLevel>> levels GUARDED_BY(mutex);
};

}  // namespace game
