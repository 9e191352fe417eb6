/*
 * Runs clans from end to end: three connected players call the remote services, and a back end set
 * up for each test answers them. One test follows requests and invitations, the other follows
 * roles, leadership and leaving. The steps build on the memberships that earlier steps left, so
 * their order matters.
 */
#include "backend/rpc/remote/clan_remote_service.h"
#include "backend/rpc/remote/clans_remote_event_listener.h"
#include "backend/rpc/remote/friends_remote_service.h"
#include "backend/rpc/remote/player_remote_service.h"
#include "backend/rpc/rpc_error.h"
#include "localbackend/test_players.h"

namespace game {
namespace {

using namespace schema::clan;

struct Clansman : TestPlayer {
    using TestPlayer::TestPlayer;
    // Members are destroyed after this body, so clans, which points to the connection, still
    // exists while it is closed.
    ~Clansman() { Disconnect(); }
    // Kicking and assigning take membership ids, not player ids. The player must be in a clan, or
    // the call throws.
    std::string MemberId() {
        for (const ClanMember& member : clans.GetAllClanMembers()) {
            if (member.player().id() == id) return member.id();
        }
        return "";
    }
    ClanRemoteService clans{&Connection()};
    const std::string id = PlayerRemoteService(&Connection()).GetCurrentPlayer().id();
};

class LocalClansTest : public testing::Test {
protected:
    Client client;
    Client::Scope scope{client};
    const BackgroundBackEnd backEnd{TestBackEnd()};
    // Declared after the back end, since each one connects to its port and asks for its own id
    // during construction.
    Clansman alice{backEnd.Port(), "alice"}, bob{backEnd.Port(), "bob"}, carol{backEnd.Port(), "carol"};
};

TEST_F(LocalClansTest, PlayersAskAndAreAsked) {
    EXPECT_THROW(alice.clans.GetPlayerClan(), ClanMemberNotFoundRpcException);
    const std::string clan = alice.clans.CreateClan("Falcons", "FLC", INVITE_ONLY).id();
    // Another tag doesn't help, because the name alone is taken.
    EXPECT_THROW(bob.clans.CreateClan("Falcons", "X", OPEN), ConstraintViolationRpcException);

    std::atomic<int> joined = 0;
    const auto events = std::make_shared<ClansRemoteEventListener>();
    events->OnJoinedToClan = [&](const OnJoinedToClanEvent&) { ++joined; };
    bob.Connection().AddEventListener(events);
    // The clan isn't open, so this leaves a request instead of letting Bob in.
    bob.clans.RequestToJoinClan(clan);
    EXPECT_THROW(bob.clans.RequestToJoinClan(clan), RequestToJoinClanAlreadySentRpcException);
    EXPECT_EQ(alice.clans.GetClanOpenRequests(JOIN_REQUEST, 0, 10).at(0).clanrequest().requestsender().name(),
              "bob");
    // Bob has already asked, so the invitation makes him a member at once.
    alice.clans.InviteToClan(bob.id);
    EXPECT_TRUE(bob.WaitUntil([&] { return joined == 1; }));

    alice.clans.InviteToClan(carol.id);
    const std::string invitation =
        carol.clans.GetPlayerOpenRequests(INVITE_REQUEST, 0, 10).at(0).clanrequest().id();
    // Declining an invitation is up to the invited player, who is Carol.
    EXPECT_THROW(bob.clans.DeclineRequest(invitation), NotEnoughPermissionRpcException);
    carol.clans.DeclineRequest(invitation);
    EXPECT_EQ(carol.clans.GetPlayerClosedRequests(NONE_TYPE, 0, 10).at(0).closingreason(), DECLINE_REQUEST);
    FriendsRemoteService(&carol.Connection()).BlockFriend(alice.id);
    EXPECT_THROW(alice.clans.InviteToClan(carol.id), BlockedPlayerRpcException);
    EXPECT_EQ(alice.clans.GetAllClanMembers().size(), 2u);
    EXPECT_EQ(carol.clans.FindClan("falc", std::nullopt, 0, 10).size(), 1u);
}

TEST_F(LocalClansTest, RolesDecideWhatAMemberMayDo) {
    const std::string clan = alice.clans.CreateClan("Falcons", "FLC", OPEN).id();
    bob.clans.RequestToJoinClan(clan);
    carol.clans.RequestToJoinClan(clan);
    // Both are plain members, so this needs KICK_MEMBER_EQUAL, which only the leader has.
    EXPECT_THROW(bob.clans.KickMember(carol.MemberId(), ""), NotEnoughPermissionRpcException);
    EXPECT_THROW(bob.clans.ChangeClanName("Bobs"), NotEnoughPermissionRpcException);
    EXPECT_THROW(alice.clans.LeaveClan(), ClanIsLeftByLeaderRpcException);
    alice.clans.AssignRoleToMember(bob.MemberId(), "Officer");
    // Bob is at 1 now, and Leader is 2, more than he may give.
    EXPECT_THROW(bob.clans.AssignRoleToMember(carol.MemberId(), "Leader"), NotEnoughPermissionRpcException);
    EXPECT_THROW(bob.clans.KickMember(alice.MemberId(), ""), NotEnoughPermissionRpcException);
    carol.clans.SendMsgToClan("hello");
    EXPECT_EQ(bob.clans.GetUnreadClanMessagesCount(), 1);
    bob.clans.KickMember(carol.MemberId(), "noise");
    EXPECT_THROW(carol.clans.GetClanMsgs(0, 10), ClanMemberNotFoundRpcException);
    // Nobody knows the sender any more.
    EXPECT_TRUE(bob.clans.GetClanMsgs(0, 10).empty());
    alice.clans.AssignLeaderRole(bob.MemberId(), "Member");
    // Works because Bob leads now; level 1 costs him 100.
    bob.clans.UpgradeClan();
    EXPECT_EQ(alice.clans.GetPlayerClan().clanlevel(), 1);
    alice.clans.LeaveClan();
    // As the last member the leader may go, and the clan goes too.
    bob.clans.LeaveClan();
    EXPECT_THROW(bob.clans.GetClan(clan), ClanNotFoundRpcException);
}

}  // namespace
}  // namespace game
