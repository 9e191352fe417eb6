/*
 * Tests the clan service against a fake back end, which answers remote calls from lambdas and
 * pushes events into the service's listener. The fixture loads a small clan and turns the
 * service's events into short texts, which the tests compare through Heard(). The tests cover
 * loading, members and roles, messages, changes that wait for the back end's consent, and the
 * mapping of requests.
 */
#include "backend/services/clans/orvex_clan_service.h"

#include "backend/rpc/connection_error.h"
#include "backend/rpc/remote/clan_remote_service.h"
#include "backend/rpc/remote/clans_remote_event_listener.h"
#include "backend/rpc/rpc_error.h"
#include "backend/services/clans/clan_mapper.h"
#include "backend/services/fake_back_end.h"
#include "backend/services/player/orvex_player_service.h"

namespace game {
namespace {

namespace proto = schema::clan;
using testing::ElementsAre;
using testing::IsEmpty;
using Events = ClansRemoteEventListener;
using Remote = ClanRemoteService;

// The player is in a clan with Ann, who leads it; the ids of their memberships are "m-me" and "m-ann".
class ClanServiceTest : public ServiceTest {
protected:
    // The order counts: the player and the answers must be there before Load, which asks for them.
    // TakeCalls at the end drops the calls made by loading, so a test sees just its own.
    ClanServiceTest() {
        Add<OrvexPlayerService>()->Player = std::make_shared<OrvexPlayer>("me", "", "", "");
        clans = Add<OrvexClanService>();
        backEnd.Answer(&Remote::GetPlayerClan, [] {
            proto::Clan clan;
            clan.set_name("Wolves");
            return clan;
        });
        // Reads the field at the time of the call, so a test can change the roles and load again.
        backEnd.Answer(&Remote::GetRoles, [this] { return roles; });
        backEnd.Answer(&Remote::GetAllClanMembers, [] { return std::vector{Member("ann"), Member("me")}; });
        backEnd.Answer(&Remote::GetUnreadClanMessagesCount, [] { return 2; });
        backEnd.Answer(&Remote::GetLevels, [] {
            std::vector<proto::ClanLevel> levels(1);
            levels[0].set_levelnumber(1);
            return levels;
        });
        clans->ClanMemberJoinedEvent.AddListener(
            [this](const auto& args) { heard.push_back("joined " + args.ClanMember->Id); });
        // Counts the members from within the listener, which shows that they are known by the time
        // the event is heard.
        clans->JoinedToClanEvent.AddListener([this](const auto& args) {
            heard.push_back("in " + args.Clan->Name.Get() + " with " +
                            std::to_string(clans->GetMembers().size()));
        });
        clans->OnMemberLeftFromClanEvent.AddListener(
            [this](const auto& args) { heard.push_back("left " + args.ClanMember->Id); });
        clans->OnKickedEvent.AddListener(
            [this](const auto& args) { heard.push_back("kicked: " + args.KickingReason); });
        clans->OnKickedMemberEvent.AddListener([this](const auto& args) {
            heard.push_back(args.KickerMember->Id + " kicked " + args.KickedMember->Id);
        });
        clans->OnAssignedRoleEvent.AddListener(
            [this](const auto& args) { heard.push_back("I am " + args.NewRole->Name); });
        clans->OnAssignedToMemberEvent.AddListener([this](const auto& args) {
            heard.push_back(args.AssignedMember->Id + " is " + args.NewRole->Name);
        });
        clans->OnIncomingMessageEvent.AddListener(
            [this](const auto& args) { heard.push_back(args.Sender->Id + ": " + args.Message); });
        clans->OnClanNameChangedEvent.AddListener(
            [this](const auto& args) { heard.push_back("name " + args.NewName); });
        clans->Load();
        clans->BindEvents();
        backEnd.TakeCalls();
    }

    static proto::ClanMemberRole Role(const std::string& name, int level) {
        proto::ClanMemberRole role;
        role.set_name(name);
        role.set_level(level);
        return role;
    }
    // Membership and player ids differ, "m-ann" and "ann", so code that mixes them up finds
    // nobody.
    static proto::ClanMember Member(const std::string& player) {
        proto::ClanMember member;
        member.set_id("m-" + player);
        member.mutable_player()->set_id(player);
        return member;
    }
    // Ann assigns the role "officer", which isn't among the loaded roles. The service must
    // therefore take it from the event.
    static proto::OnAssignedRoleEvent Assigned(const std::string& memberId) {
        proto::OnAssignedRoleEvent event;
        event.set_assignatormemberid("m-ann");
        event.set_assigningmemberid(memberId);
        event.mutable_newrole()->set_name("officer");
        return event;
    }
    std::string RoleOf(const std::string& memberId) const {
        return clans->GetMember(memberId)->Role.Get()->Name;
    }
    // Members, roles, levels and unread messages.
    std::vector<int> Counts() const {
        // The casts are needed because a braced list doesn't allow narrowing from size_t to int.
        return {int(clans->GetMembers().size()), int(clans->GetRoles().size()),
                int(clans->GetLevels().size()), clans->GetUnreadMessagesCount()};
    }

    // Leader and founder share level 5, so the choice of the leader's role depends on their order.
    // The field is initialised before the constructor's body loads the clan.
    std::vector<proto::ClanMemberRole> roles{Role("soldier", 1), Role("leader", 5), Role("founder", 5)};
    Ref<OrvexClanService> clans;
};

// Loads repeatedly with changed answers; each Load must replace what the one before left, be it
// complete, failed or empty.
TEST_F(ClanServiceTest, LoadsAnewEachTime) {
    EXPECT_EQ(clans->GetClan()->Name, "Wolves");
    // Ann and the player, three roles, one level and two unread messages.
    EXPECT_THAT(Counts(), ElementsAre(2, 3, 1, 2));
    EXPECT_EQ(clans->GetMyMember()->Id, "m-me");

    // What a failed load leaves behind doesn't fail the next one.
    backEnd.Answer(&Remote::GetLevels,
                   []() -> std::vector<proto::ClanLevel> { throw ConnectionFailedException(); });
    // One failing call out of the four makes the whole load fail with that call's error.
    EXPECT_THROW(clans->Load(), ConnectionFailedException);
    backEnd.Answer(&Remote::GetLevels, [] { return std::vector<proto::ClanLevel>(1); });
    clans->Load();
    EXPECT_THAT(Counts(), ElementsAre(2, 3, 1, 2));
    // The level differs from that of the first "leader", yet the load fails, since the name alone
    // must be unique.
    roles.push_back(Role("leader", 1));
    EXPECT_THROW(clans->Load(), DuplicateKeyException);

    backEnd.Answer(&Remote::GetPlayerClan, []() -> proto::Clan { throw ClanMemberNotFoundRpcException(); });
    // Having no clan doesn't throw, and the levels go as well, unlike after a kick.
    clans->Load();
    EXPECT_EQ(clans->GetClan(), nullptr);
    EXPECT_THAT(Counts(), ElementsAre(0, 0, 0, 0));
    EXPECT_THROW(clans->GetMyMember(), OrvexClansException);
    OrvexPlayerService::Instance()->Player = nullptr;
    // With no members known the search fails whatever id it is given, so a missing player ends in
    // the same exception.
    EXPECT_THROW(clans->GetMyMember(), OrvexClansException);
}

// Pushes member and clan events in one long sequence, in which later steps rely on who is still a
// member after the earlier ones.
TEST_F(ClanServiceTest, MembersComeAndGo) {
    proto::OnMemberJoinedToClanEvent joined;
    *joined.mutable_clanmember() = Member("bob");
    backEnd.Push(&Events::OnMemberJoinedToClan, joined);
    backEnd.Push(&Events::OnAssignedRoleEvent, Assigned("m-bob"));
    backEnd.Push(&Events::OnAssignedRoleEvent, Assigned("m-me"));
    EXPECT_EQ(RoleOf("m-bob") + RoleOf("m-me"), "officerofficer");
    EXPECT_THAT(Heard(), ElementsAre("joined m-bob", "m-bob is officer", "I am officer"));

    proto::OnLeftFromClan left;
    left.set_memberid("m-me");
    backEnd.Push(&Events::OnLeftFromClan, left);
    // The player's own leaving raises nothing and doesn't remove them either; further down "m-me"
    // is still found as the one who kicks.
    EXPECT_THAT(Heard(), IsEmpty());
    left.set_memberid("m-bob");
    backEnd.Push(&Events::OnLeftFromClan, left);
    // Bob went with the first push, so the second can't find him.
    EXPECT_THROW(backEnd.Push(&Events::OnLeftFromClan, left), OrvexClansException);
    proto::OnKickedMemberEvent kicked;
    kicked.set_kickermemberid("m-me");
    kicked.set_kickedmemberid("m-ann");
    backEnd.Push(&Events::OnKickedMember, kicked);
    EXPECT_THAT(Heard(), ElementsAre("left m-bob", "m-me kicked m-ann"));

    proto::OnKickedEvent out;
    out.set_kickingreason("idle");
    backEnd.Push(&Events::OnKickedEvent, out);
    EXPECT_EQ(clans->GetClan(), nullptr);
    // Being kicked clears members, roles and unread messages, while the one level stays.
    EXPECT_THAT(Counts(), ElementsAre(0, 0, 1, 0));
    proto::OnClanNameChanged renamed;
    // There is no clan to rename at this point, so RequireClan throws and no event is heard.
    EXPECT_THROW(backEnd.Push(&Events::OnClanNameChanged, renamed), OrvexClansException);
    proto::OnJoinedToClanEvent in;
    in.mutable_clan()->set_name("Bears");
    backEnd.Push(&Events::OnJoinedToClan, in);
    renamed.set_newname("Cubs");
    backEnd.Push(&Events::OnClanNameChanged, renamed);
    EXPECT_EQ(clans->GetClan()->Name, "Cubs");
    // The player joined "Bears", but the text says "Cubs". The event carries the shared clan
    // object, which had been renamed by the time the listener read it.
    EXPECT_THAT(Heard(), ElementsAre("kicked: idle", "in Cubs with 2", "name Cubs"));
}

TEST_F(ClanServiceTest, RolesAreAssignedByName) {
    clans->AssignRole("m-ann", "soldier").Result();
    EXPECT_EQ(RoleOf("m-ann"), "soldier");
    clans->AssignLeaderRole("m-ann", "soldier").Result();
    // Leader comes before founder at the same level 5, so Ann becomes leader.
    EXPECT_EQ(RoleOf("m-ann"), "leader");
    EXPECT_EQ(RoleOf("m-me"), "soldier");
    EXPECT_THAT(backEnd.TakeCalls(), ElementsAre("assignRoleToMember", "assignLeaderRole"));
    // An unknown role and an unknown member both fail before the remote call, as the empty list of
    // calls shows.
    EXPECT_THROW(clans->AssignRole("m-ann", "king").Result(), OrvexClansException);
    EXPECT_THROW(clans->AssignRole("m-bob", "soldier").Result(), OrvexClansException);
    EXPECT_THAT(backEnd.TakeCalls(), IsEmpty());
}

TEST_F(ClanServiceTest, MessagesHaveTheirMembers) {
    proto::OnIncomingClanMessage event;
    event.mutable_message()->set_senderid("ann");
    event.mutable_message()->set_message("hi");
    backEnd.Push(&Events::OnIncomingClanMessage, event);
    // Two from loading and one from the event.
    EXPECT_EQ(clans->GetUnreadMessagesCount(), 3);
    event.mutable_message()->set_senderid("eve");
    // Nobody in the clan has the player id "eve", so the message is neither counted nor heard.
    EXPECT_THROW(backEnd.Push(&Events::OnIncomingClanMessage, event), OrvexClansException);
    EXPECT_EQ(clans->GetUnreadMessagesCount(), 3);
    EXPECT_THAT(Heard(), ElementsAre("m-ann: hi"));

    backEnd.Answer(&Remote::GetClanMsgs, [](int32_t, int32_t) {
        std::vector<proto::ClanUserMessage> messages(1);
        messages[0].set_senderid("ann");
        return messages;
    });
    // Compares pointers: the message must refer to the known member itself.
    EXPECT_EQ(clans->GetClanMessages(0, 10).Result().at(0)->RequestSender, clans->GetMember("m-ann"));
    backEnd.Answer(&Remote::ReadClanMsgs, [] { throw ConnectionFailedException(); });
    EXPECT_THROW(clans->ReadClanMessages().Result(), ConnectionFailedException);
    // The count was reset before the call failed.
    EXPECT_EQ(clans->GetUnreadMessagesCount(), 0);
}

TEST_F(ClanServiceTest, TheClanChangesOnceTheBackEndAgrees) {
    // Refuses an empty name and accepts others, so one answer serves both the failing and the
    // successful change.
    backEnd.Answer(&Remote::ChangeClanName, [](const std::string& name) {
        if (name.empty()) throw ConnectionFailedException();
    });
    EXPECT_THROW(clans->ChangeClanName("").Result(), ConnectionFailedException);
    // The failed call threw before the name was set.
    EXPECT_EQ(clans->GetClan()->Name, "Wolves");
    clans->ChangeClanName("Bears").Result();
    clans->ChangeClanType(OrvexClanType::Open).Result();
    EXPECT_EQ(clans->GetClan()->Name, "Bears");
    EXPECT_EQ(clans->GetClan()->ClanType, OrvexClanType::Open);
    // Only leaving needs no agreement.
    backEnd.Answer(&Remote::LeaveClan, [] { throw ConnectionFailedException(); });
    EXPECT_THROW(clans->LeaveClan().Result(), ConnectionFailedException);
    // The error reaches the caller, yet the clan is gone. As after a kick, the level remains.
    EXPECT_EQ(clans->GetClan(), nullptr);
    EXPECT_THAT(Counts(), ElementsAre(0, 0, 1, 0));
}

TEST_F(ClanServiceTest, RequestsToJoinHaveNobodyInvited) {
    backEnd.Answer(&Remote::GetClanOpenRequests, [](proto::RequestType type, int32_t, int32_t) {
        std::vector<proto::ClanOpenRequest> requests(1);
        // Echoes the type it was asked for, so the check below covers the mapping to the wire type
        // and back.
        requests[0].mutable_clanrequest()->set_requesttype(type);
        requests[0].mutable_clanrequest()->mutable_requestsender()->set_id("bob");
        return requests;
    });
    const auto requests = clans->GetClanOpenRequests(OrvexClanRequestType::JoinRequest, 0, 10).Result();
    EXPECT_EQ(requests.at(0)->RequestType, OrvexClanRequestType::JoinRequest);
    EXPECT_EQ(requests.at(0)->RequestSender->Id, "bob");
    // The fake sets a sender but no invited player, and that must become null and not an empty
    // player.
    EXPECT_EQ(requests.at(0)->InvitedPlayer, nullptr);
    // A number the mapper doesn't know must throw and not pass as some clan type.
    EXPECT_THROW(OrvexClanTypeMapper::ToOriginal(proto::ClanType(3)), ArgumentOutOfRangeException);
}

}  // namespace
}  // namespace game
