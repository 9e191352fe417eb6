#include "backend/rpc/rpc_error.h"
#include "backend/services/clans/orvex_clan_service.h"
#include "backend/services/friends/orvex_friends_service.h"
#include "backend/services/matchmaking/orvex_matchmaking_service.h"
#include "backend/services/messages/orvex_messages_service.h"
#include "backend/services/player/orvex_player_service.h"
#include "localbackend/test_players.h"

namespace game {
namespace {

// Two players with the services that the screens use: what one does reaches the other.
class LocalPartyTest : public testing::Test {
protected:
    struct Person : TestPlayer {
        using TestPlayer::TestPlayer;
        ~Person() { Disconnect(); }
        const std::string id = Ask([] { return OrvexPlayerService::Instance()->Player.Get()->Id; });
    };

    void MakeFriends() {
        alice.Do([&] { return OrvexFriendsService::Instance()->SendFriendRequest(bob.id); });
        ASSERT_TRUE(
            bob.WaitUntil([] { return OrvexFriendsService::Instance()->GetFriendshipRequestCount() == 1; }));
        const auto asking = bob.Do([&] { return OrvexFriendsService::Instance()->LoadFriend(alice.id); });
        EXPECT_EQ(asking->Relationship, RelationshipStatus::RequestInitiator);
        bob.Do([&] { return OrvexFriendsService::Instance()->AcceptFriendRequest(asking); });
        EXPECT_EQ(asking->Relationship, RelationshipStatus::Friend);
        ASSERT_TRUE(
            alice.WaitUntil([&] { return OrvexFriendsService::Instance()->GetFriend(bob.id) != nullptr; }));
    }

    const BackgroundBackEnd backEnd{TestBackEnd()};
    Person alice{backEnd.Port(), "alice"}, bob{backEnd.Port(), "bob"};
};

TEST_F(LocalPartyTest, FriendsMeetAndTalk) {
    MakeFriends();
    EXPECT_EQ(bob.Ask([] { return OrvexFriendsService::Instance()->GetFriendshipRequestCount(); }), 0);
    alice.Do([] { return OrvexPlayerService::Instance()->SetName("Alicia"); });
    EXPECT_TRUE(bob.WaitUntil(
        [&] { return OrvexFriendsService::Instance()->GetFriend(alice.id)->Name == "Alicia"; }));

    alice.Do([&] { return OrvexMessagesService::Instance()->SendFriendMsg(bob.id, "hi"); });
    ASSERT_TRUE(bob.WaitUntil([] { return OrvexMessagesService::Instance()->GetUnreaChatsCount() == 1; }));
    const auto messages =
        bob.Do([&] { return OrvexMessagesService::Instance()->GetFriendMsgs(alice.id, 0, 10); });
    ASSERT_EQ(messages.size(), 1u);
    EXPECT_EQ(messages[0]->Message, "hi");
    EXPECT_EQ(messages[0]->Sender->Name, "Alicia");
    bob.Do([&] { return OrvexMessagesService::Instance()->ReadFriendMsgs(alice.id); });
    EXPECT_EQ(bob.Ask([] { return OrvexMessagesService::Instance()->GetUnreaChatsCount(); }), 0);
}

// Players who ask each other both know it at once, whoever of them answers with a request of their own.
TEST_F(LocalPartyTest, PlayersWhoAskEachOtherAreFriends) {
    alice.Do([&] { return OrvexFriendsService::Instance()->SendFriendRequest(bob.id); });
    ASSERT_TRUE(
        bob.WaitUntil([] { return OrvexFriendsService::Instance()->GetFriendshipRequestCount() == 1; }));
    bob.Do([&] { return OrvexFriendsService::Instance()->SendFriendRequest(alice.id); });
    EXPECT_TRUE(
        alice.WaitUntil([&] { return OrvexFriendsService::Instance()->GetFriend(bob.id) != nullptr; }));
    EXPECT_TRUE(
        bob.WaitUntil([&] { return OrvexFriendsService::Instance()->GetFriend(alice.id) != nullptr; }));
    EXPECT_EQ(bob.Ask([] { return OrvexFriendsService::Instance()->GetFriendshipRequestCount(); }), 0);
}

// Bob's list of requests is older than Alice's sign-in.
TEST_F(LocalPartyTest, ANewFriendIsSeenOnlineWhoCameAfterTheRequestWasRead) {
    alice.Do([&] { return OrvexFriendsService::Instance()->SendFriendRequest(bob.id); });
    const auto asking = bob.Do([&] { return OrvexFriendsService::Instance()->LoadFriend(alice.id); });
    asking->PlayerStatus = nullptr;
    bob.Do([&] { return OrvexFriendsService::Instance()->AcceptFriendRequest(asking); });
    EXPECT_TRUE(bob.WaitUntil([&] {
        return OrvexFriendsService::Instance()->GetFriend(alice.id)->OnlineStatus() ==
               OnlineStatus::StateOnline;
    }));
}

TEST_F(LocalPartyTest, AWithdrawnRequestMakesNoFriend) {
    const auto asked = alice.Do([&] { return OrvexFriendsService::Instance()->LoadFriend(bob.id); });
    alice.Do([&] { return OrvexFriendsService::Instance()->SendFriendRequest(asked); });
    const auto asking = bob.Do([&] { return OrvexFriendsService::Instance()->LoadFriend(alice.id); });
    alice.Do([&] { return OrvexFriendsService::Instance()->RevokeFriendRequest(asked); });
    // Bob's screen may still show the request.
    EXPECT_THROW(bob.Do([&] { return OrvexFriendsService::Instance()->AcceptFriendRequest(asking); }),
                 RequestNotFoundRpcException);
    EXPECT_EQ(bob.Ask([&] { return OrvexFriendsService::Instance()->GetFriend(alice.id); }), nullptr);
}

TEST_F(LocalPartyTest, APartyGoesToItsRoom) {
    MakeFriends();
    const auto lobby = alice.Do([] {
        return OrvexMatchmakingService::Instance()->CreateLobby("party", OrvexLobbyType::Private, 5, 2);
    });
    alice.Do([&] { return OrvexMatchmakingService::Instance()->InviteMemberToLobby(bob.id); });
    EXPECT_TRUE(alice.WaitUntil([&] { return lobby->IsMemberInvited(bob.id); }));
    EXPECT_EQ(alice.Ask([] { return OrvexMatchmakingService::Instance()->LobbyInvitesOutcoming().size(); }),
              1u);
    ASSERT_TRUE(bob.WaitUntil(
        [] { return OrvexMatchmakingService::Instance()->LobbyInvitesIncoming().size() == 1; }));
    const auto joined = bob.Do([&] { return OrvexMatchmakingService::Instance()->JoinLobby(lobby->Id); });
    EXPECT_EQ(joined->LobbyOwnerId(), alice.id);
    EXPECT_TRUE(
        alice.WaitUntil([&] { return lobby->IsLobbyMember(bob.id) && !lobby->IsMemberInvited(bob.id); }));

    alice.Do([] { return OrvexMatchmakingService::Instance()->SetLobbyData({{"map", "yard"}}); });
    alice.Do([] {
        return OrvexMatchmakingService::Instance()->SetLobbyPhotonGame(
            std::make_shared<OrvexPhotonGame>(OrvexPhotonGame{"eu", "room", "1.0"}));
    });
    EXPECT_TRUE(bob.WaitUntil([&] { return joined->PhotonGame.Get() != nullptr; }));
    EXPECT_EQ(joined->PhotonGame.Get()->RoomId, "room");
    EXPECT_EQ(joined->Data.Get()["map"], "yard");

    // The party is the last one's who stays.
    alice.Do([] { return OrvexMatchmakingService::Instance()->LeaveLobby(); });
    EXPECT_TRUE(bob.WaitUntil([&] { return !joined->IsLobbyMember(alice.id); }));
    EXPECT_TRUE(bob.Ask([] { return OrvexMatchmakingService::Instance()->IsLobbyOwner(); }));
}

// What becomes of the party that she has left doesn't matter to whom she invites to the next one.
TEST_F(LocalPartyTest, TheLastInviteOfAPlayerCounts) {
    Person carol{backEnd.Port(), "carol"};
    const auto create = [] {
        return OrvexMatchmakingService::Instance()->CreateLobby("", OrvexLobbyType::Public, 5, 2);
    };
    const auto invite = [&] { return OrvexMatchmakingService::Instance()->InviteMemberToLobby(bob.id); };
    const auto leave = [] { return OrvexMatchmakingService::Instance()->LeaveLobby(); };
    const std::string first = alice.Do(create)->Id;
    carol.Do([&] { return OrvexMatchmakingService::Instance()->JoinLobby(first); });
    alice.Do(invite);
    alice.Do(leave);
    const std::string second = alice.Do(create)->Id;
    alice.Do(invite);
    carol.Do(leave);
    EXPECT_TRUE(bob.WaitUntil([&] {
        const auto invites = OrvexMatchmakingService::Instance()->LobbyInvitesIncoming();
        return invites.size() == 1 && invites[0]->LobbyId == second;
    }));
}

TEST_F(LocalPartyTest, AClanGrows) {
    const auto clan = alice.Do(
        [] { return OrvexClanService::Instance()->CreateClan("Falcons", "FLC", OrvexClanType::Open); });
    bob.Do([&] { return OrvexClanService::Instance()->RequestToJoinClan(clan->Id); });
    ASSERT_TRUE(bob.WaitUntil([] { return OrvexClanService::Instance()->GetMembers().size() == 2; }));
    EXPECT_EQ(bob.Ask([] { return OrvexClanService::Instance()->GetClan()->Name.Get(); }), "Falcons");
    alice.Do([] { return OrvexClanService::Instance()->SendClanMessage("welcome"); });
    EXPECT_TRUE(bob.WaitUntil([] { return OrvexClanService::Instance()->GetUnreadMessagesCount() == 1; }));
    for (Person* reader : {&alice, &bob}) {
        const auto messages = reader->Do([] { return OrvexClanService::Instance()->GetClanMessages(0, 10); });
        EXPECT_EQ(messages.at(0)->RequestSender->Player->Id, alice.id);
    }
}

}  // namespace
}  // namespace game
