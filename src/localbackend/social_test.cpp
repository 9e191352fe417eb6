
#include "backend/rpc/remote/chat_remote_service.h"
#include "backend/rpc/remote/friends_remote_event_listener.h"
#include "backend/rpc/remote/friends_remote_service.h"
#include "backend/rpc/remote/group_remote_service.h"
#include "backend/rpc/remote/matchmaking_remote_event_listener.h"
#include "backend/rpc/remote/matchmaking_remote_service.h"
#include "backend/rpc/remote/messages_remote_event_listener.h"
#include "backend/rpc/remote/orvex_remote_service.h"
#include "backend/rpc/remote/player_remote_service.h"
#include "backend/rpc/rpc_error.h"
#include "engine/base/mutex.h"
#include "localbackend/test_players.h"

namespace game {
namespace {

using namespace schema::friends;
using namespace schema::matchmaking;
using testing::ElementsAre;

// Calls the services by their tables, and writes down what it hears.
class Person : public TestPlayer {
    static std::string Text(const std::string& text) { return text; }
    static std::string Text(const PlayerFriend& other) { return other.player().name(); }
    static std::string Text(const schema::chat::UserMessage& message) { return message.message(); }
    static std::string Text(const schema::chat::GlobalChatUserMessage& message) {
        return message.sender().name() + ": " + message.message();
    }

    auto Note(const std::string& what) {
        return [this, what](const auto&... params) {
            const Lock lock(mutex);
            heard.push_back((what + ... + (" " + Text(params))));
        };
    }

public:
    Person(int port, const std::string& name) : TestPlayer(port, name), id(player.GetCurrentPlayer().id()) {
        const auto friendships = std::make_shared<FriendsRemoteEventListener>();
        friendships->OnNewFriendshipRequest = Note("asked by");
        friendships->OnRevokeFriendshipRequest = Note("no longer asked by");
        friendships->OnFriendAdded = Note("friend");
        friendships->OnFriendRemoved = Note("no friend");
        friendships->OnFriendNameChanged = Note("renamed");
        const auto messages = std::make_shared<MessagesRemoteEventListener>();
        messages->OnMsgFromFriend = Note("message");
        messages->OnIncomingGlobalChatMessage = Note("everybody:");
        const auto party = std::make_shared<MatchmakingRemoteEventListener>();
        party->OnReceivedInviteToLobby = Note("invited by");
        party->OnNewPlayerInvitedToLobby = Note("invitation");
        party->OnRevokeInviteToLobby = Note("no invitation");
        party->OnNewPlayerJoinedLobby = Note("joined");
        party->OnPlayerLeftLobby = Note("left");
        party->OnPlayerKickedFromLobby = Note("kicked");
        party->OnLobbyOwnerChanged = Note("owner");
        party->OnLobbyChatMessage = Note("party");
        for (const std::shared_ptr<RpcEventListener>& listener :
             std::vector<std::shared_ptr<RpcEventListener>>{friendships, messages, party}) {
            Connection().AddEventListener(listener);
        }
    }

    ~Person() { Disconnect(); }

    // What has arrived since the last time, as soon as it is so much.
    std::vector<std::string> Heard(size_t count = 1) {
        EXPECT_TRUE(WaitUntil([&] {
            const Lock lock(mutex);
            return heard.size() >= count;
        }));
        const Lock lock(mutex);
        return std::exchange(heard, {});
    }

    PlayerRemoteService player{&Connection()};
    FriendsRemoteService friends{&Connection()};
    ChatRemoteService chats{&Connection()};
    GroupRemoteService groups{&Connection()};
    MatchmakingRemoteService lobbies{&Connection()};
    const std::string id;

private:
    Mutex mutex;
    std::vector<std::string> heard GUARDED_BY(mutex);
};

class LocalPeopleTest : public testing::Test {
protected:
    void MakeFriends() {
        alice.friends.SendFriendRequest(bob.id);
        bob.friends.AcceptFriendRequest(alice.id);
        alice.Heard();
        bob.Heard();
    }

    // Calls write to the log of the current one.
    Client client;
    Client::Scope scope{client};
    const BackgroundBackEnd backEnd{TestBackEnd()};
    Person alice{backEnd.Port(), "alice"}, bob{backEnd.Port(), "bob"};
};

TEST_F(LocalPeopleTest, AFriendshipFromRequestToEnd) {
    EXPECT_EQ(alice.friends.SendFriendRequest(bob.id), RequestRecipient);
    EXPECT_THAT(bob.Heard(), ElementsAre("asked by alice"));
    EXPECT_THAT(bob.friends.GetPlayerFriendsIds({RequestInitiator}), ElementsAre(alice.id));
    // Only the one who was asked can accept.
    EXPECT_THROW(alice.friends.AcceptFriendRequest(bob.id), RequestNotFoundRpcException);
    EXPECT_EQ(bob.friends.AcceptFriendRequest(alice.id), Friend);
    EXPECT_THAT(alice.Heard(), ElementsAre("friend bob"));
    EXPECT_THAT(bob.Heard(), ElementsAre("friend alice"));
    const std::vector<PlayerFriend> friends = alice.friends.GetPlayerFriends({Friend}, 0, INT32_MAX);
    ASSERT_EQ(friends.size(), 1u);
    EXPECT_EQ(friends[0].player().playerstatus().onlinestatus(), schema::player::StateOnline);
    bob.player.SetPlayerName("Robert");
    EXPECT_THAT(alice.Heard(), ElementsAre("renamed " + bob.id + " Robert"));
    EXPECT_EQ(alice.friends.RemoveFriend(bob.id), None);
    EXPECT_THAT(bob.Heard(), ElementsAre("no friend " + alice.id));
    EXPECT_EQ(alice.friends.GetPlayerFriendsCount({Friend}), 0);
}

TEST_F(LocalPeopleTest, WhoIsBlockedReachesNobody) {
    MakeFriends();
    const std::string lobby = bob.lobbies.CreateLobby("", PUBLIC, 5).id();
    EXPECT_EQ(bob.friends.BlockFriend(alice.id), Blocked);
    EXPECT_THAT(alice.Heard(), ElementsAre("no friend " + bob.id));
    EXPECT_THROW(alice.friends.SendFriendRequest(bob.id), BlockedPlayerRpcException);
    EXPECT_THROW(alice.chats.SendFriendMsg(bob.id, "hello"), BlockedPlayerRpcException);
    EXPECT_THROW(alice.lobbies.JoinLobby(lobby), LobbyJoinRestrictedRpcException);
    // A player's own block ends only by themselves.
    alice.friends.BlockFriend(bob.id);
    alice.friends.UnblockFriend(bob.id);
    EXPECT_THROW(alice.friends.SendFriendRequest(bob.id), BlockedPlayerRpcException);
    bob.friends.UnblockFriend(alice.id);
    EXPECT_EQ(alice.friends.SendFriendRequest(bob.id), RequestRecipient);
}

TEST_F(LocalPeopleTest, PlayersAreFoundByNameAndNumber) {
    EXPECT_EQ(alice.friends.SearchPlayers("BO", 0, 10).at(0).player().id(), bob.id);
    EXPECT_EQ(alice.friends.SearchPlayers(bob.id, 0, 10).at(0).player().name(), "bob");
    EXPECT_EQ(alice.friends.GetPlayersCount("%"), 0);
    EXPECT_THROW(alice.friends.GetPlayer("1 OR 1"), PlayerNotFoundRpcException);
}

TEST_F(LocalPeopleTest, MessagesAreReadAndDeletedByEachForHimself) {
    for (const char* text : {"one", "two", "three"}) alice.chats.SendFriendMsg(bob.id, text);
    EXPECT_THAT(bob.Heard(3), ElementsAre("message one", "message two", "message three"));
    EXPECT_EQ(bob.chats.GetUnreadChatUsersCount(), 1);
    EXPECT_EQ(alice.chats.GetUnreadChatUsersCount(), 0);
    const auto texts = [](Person& reader, const std::string& other, int32_t page) {
        std::vector<std::string> all;
        for (const auto& message : reader.chats.GetFriendMsgs(other, page, 2))
            all.push_back(message.message() + (message.isread() ? " (read)" : ""));
        return all;
    };
    EXPECT_THAT(texts(alice, bob.id, 0), ElementsAre("two", "three"));
    EXPECT_THAT(texts(alice, bob.id, 1), ElementsAre("one"));
    bob.chats.ReadFriendMsgs(alice.id);
    EXPECT_THAT(texts(alice, bob.id, 1), ElementsAre("one (read)"));
    EXPECT_EQ(bob.chats.GetChatUsers().at(0).unreadmsgscount(), 0);
    bob.chats.DeleteFriendMsgs(alice.id);
    EXPECT_TRUE(bob.chats.GetChatUsers().empty());
    EXPECT_EQ(alice.chats.GetChatUsers().at(0).message(), "three");
}

TEST_F(LocalPeopleTest, GroupsAreForThoseWhoWereAsked) {
    Person carol(backEnd.Port(), "carol");
    EXPECT_THROW(alice.groups.CreateGroup({bob.id}), PrivacyRestrictionRpcException);
    MakeFriends();
    const schema::groups::Group group = alice.groups.CreateGroup({bob.id});
    EXPECT_GT(group.id().size(), bob.id.size());
    EXPECT_EQ(group.name(), "alice, bob");
    alice.chats.SendGroupMsg(group.id(), "hello");
    EXPECT_EQ(bob.chats.GetGroupMsgs(group.id(), 0, 10).at(0).message(), "hello");
    EXPECT_EQ(bob.chats.GetChatUsers().at(0).group().players_size(), 2);
    EXPECT_THROW(carol.chats.GetGroupMsgs(group.id(), 0, 10), GroupNotFoundRpcException);
    EXPECT_THROW(carol.groups.JoinGroup(group.id()), GroupNotFoundRpcException);
}

TEST_F(LocalPeopleTest, TheGlobalChatReachesThoseWhoListen) {
    OrvexRemoteService(&bob.Connection()).Subscribe("global_chat_fra");
    alice.chats.SendGlobalChatMessage("global_chat_nyc", "nobody hears this");
    alice.chats.SendGlobalChatMessage("global_chat_fra", "hello");
    EXPECT_THAT(bob.Heard(), ElementsAre("everybody: alice: hello"));
}

TEST_F(LocalPeopleTest, APartyFromInvitationToEnd) {
    const Lobby lobby = alice.lobbies.CreateLobby("party", PRIVATE, 2);
    EXPECT_THROW(bob.lobbies.JoinLobby(lobby.id()), LobbyJoinRestrictedRpcException);
    alice.lobbies.InvitePlayerToLobby(bob.id);
    EXPECT_THAT(alice.Heard(), ElementsAre("invitation " + alice.id + " bob"));
    EXPECT_THAT(bob.Heard(), ElementsAre("invited by alice " + lobby.id()));
    EXPECT_EQ(bob.lobbies.GetInvitesToLobby().at(0).lobbyid(), lobby.id());
    const Lobby joined = bob.lobbies.JoinLobby(lobby.id());
    EXPECT_EQ(joined.members_size(), 2);
    EXPECT_EQ(joined.invites_size(), 0);
    EXPECT_EQ(joined.members(1).player().playerstatus().playingame().lobbyid(), lobby.id());
    EXPECT_THAT(alice.Heard(), ElementsAre("joined bob"));
    // She asks him once more before she sees him.
    alice.lobbies.InvitePlayerToLobby(bob.id);
    EXPECT_TRUE(alice.lobbies.GetLobby(lobby.id()).invites().empty());

    EXPECT_THROW(bob.lobbies.SetLobbyName("mine"), NotLobbyOwnerRpcException);
    const auto set = [&](const std::string& key) {
        schema::common::Dictionary data;
        data.add_content()->set_key(key);
        data.mutable_content(0)->set_value("1");
        bob.lobbies.SetLobbyData(data);
    };
    set("MemberBadgeId" + bob.id);
    EXPECT_THROW(set("MemberBadgeId" + alice.id), NotLobbyOwnerRpcException);
    EXPECT_THROW(set("LobbyOptions"), NotLobbyOwnerRpcException);
    EXPECT_THROW(alice.lobbies.SetLobbyMaxMembers(1), IncorrectLobbyParamRpcException);
    bob.lobbies.SendLobbyChatMsg("hello");
    EXPECT_THAT(alice.Heard(), ElementsAre("party " + bob.id + " hello"));
    EXPECT_THAT(bob.Heard(), ElementsAre("party " + bob.id + " hello"));
    alice.lobbies.LeaveLobby();
    EXPECT_THAT(bob.Heard(2), ElementsAre("owner " + bob.id, "left " + alice.id));
    bob.lobbies.LeaveLobby();
    EXPECT_THROW(alice.lobbies.GetLobby(lobby.id()), LobbyNotFoundRpcException);
}

TEST_F(LocalPeopleTest, AClosedPartyTakesOnlyWhoIsInvited) {
    const std::string lobby = alice.lobbies.CreateLobby("", PUBLIC, 2).id();
    alice.lobbies.SetLobbyJoinable(false);
    EXPECT_THROW(bob.lobbies.JoinLobby(lobby), LobbyJoinRestrictedRpcException);
    alice.lobbies.InvitePlayerToLobby(bob.id);
    EXPECT_EQ(bob.lobbies.JoinLobby(lobby).members_size(), 2);
}

TEST_F(LocalPeopleTest, ASpectatorWhoIsInvitedToPlayDoesSo) {
    const std::string lobby = alice.lobbies.CreateLobbyWithSpectators("", PUBLIC, 2, 1).id();
    bob.lobbies.JoinLobbyAs(lobby, schema::matchmaking::SPECTATOR);
    EXPECT_EQ(alice.lobbies.GetLobby(lobby).spectators_size(), 1);
    alice.lobbies.InvitePlayerToLobby(bob.id);
    EXPECT_EQ(alice.lobbies.GetLobby(lobby).members_size(), 2);
}

TEST_F(LocalPeopleTest, WhoLosesTheConnectionLeavesHisPartyAndIsAskedBack) {
    std::string carolsId, lobby;
    {
        Person carol(backEnd.Port(), "carol");
        carolsId = carol.id;
        lobby = carol.lobbies.CreateLobby("", PUBLIC, 2).id();
        alice.lobbies.JoinLobby(lobby);
        EXPECT_THROW(bob.lobbies.JoinLobby(lobby), LobbyIsFullRpcException);
    }
    EXPECT_THAT(alice.Heard(3),
                ElementsAre("owner " + alice.id, "left " + carolsId, "invitation " + alice.id + " carol"));
    EXPECT_EQ(Person(backEnd.Port(), "carol").lobbies.GetInvitesToLobby().at(0).lobbyid(), lobby);
    EXPECT_EQ(bob.lobbies.RequestLobbyList(DEFAULT, {}).size(), 1u);
    bob.lobbies.JoinLobby(lobby);
    alice.lobbies.KickPlayerFromLobby(bob.id);
    EXPECT_THAT(bob.Heard(), ElementsAre("kicked " + alice.id + " " + bob.id));
    EXPECT_THROW(bob.lobbies.SendLobbyChatMsg("hello"), NotInLobbyRpcException);
}

}  // namespace
}  // namespace game
