/*
 * Runs the matchmaking service against a fake back end. The fixture gives canned answers to remote
 * calls and turns the events that the service raises into short texts. A test either calls an
 * operation and waits for it with Result, or pushes an event as the back end would. It then
 * compares the texts, the calls that were made and the state of the lobby. Heard and TakeCalls
 * hand over what has gathered since they were last asked, so their order within a test matters.
 */
#include "backend/services/matchmaking/orvex_matchmaking_service.h"

#include <future>

#include "backend/rpc/connection_error.h"
#include "backend/rpc/remote/matchmaking_remote_event_listener.h"
#include "backend/rpc/remote/matchmaking_remote_service.h"
#include "backend/services/fake_back_end.h"
#include "backend/services/matchmaking/lobby_mapper.h"
#include "backend/services/player/orvex_player_service.h"

namespace game {
namespace {

namespace proto = schema::matchmaking;
using schema::friends::PlayerFriend;
using testing::ElementsAre;
using testing::IsEmpty;
using Events = MatchmakingRemoteEventListener;
using Remote = MatchmakingRemoteService;

// Only the id is set; the other fields keep their protobuf defaults. Members, senders and invited
// players are all made this way.
PlayerFriend Player(const std::string& id) {
    PlayerFriend player;
    player.mutable_player()->set_id(id);
    return player;
}

// The player ("me") has an invite of Ann to her lobby "party", where Bob is too. A lobby of their own is
// "mine".
class MatchmakingServiceTest : public ServiceTest {
protected:
    // The answers have to be in place before Load and BindEvents, as the invites must be there
    // when a test begins. The listeners are attached before that too, and nothing empties the
    // texts afterwards, so tests with exact texts also show that loading raises none of these
    // events.
    MatchmakingServiceTest() {
        Add<OrvexPlayerService>()->Player = std::make_shared<OrvexPlayer>("me", "", "", "");
        lobbies = Add<OrvexMatchmakingService>();
        backEnd.Answer(&Remote::GetInvitesToLobby, [] {
            // Two invites to the same lobby by the same sender, which differ in their type alone.
            // With both, a test can see that joining, or a newer invite, clears every invite to
            // that lobby and not just the first. The first one leaves its type unset, which reads
            // as Member.
            std::vector<proto::LobbyInvite> invites(2);
            for (proto::LobbyInvite& invite : invites) {
                invite.set_lobbyid("party");
                *invite.mutable_invitecreator() = Player("ann");
            }
            invites[1].set_playertype(proto::SPECTATOR);
            return invites;
        });
        backEnd.Answer(&Remote::CreateLobbyWithSpectators, [](const std::string&, proto::LobbyType, int32_t,
                                                              int32_t) { return MakeLobby("mine", {"me"}); });
        // Ann comes first and so owns the lobby; the player joins as an ordinary member.
        backEnd.Answer(&Remote::JoinLobby,
                       [](const std::string& id) { return MakeLobby(id, {"ann", "bob", "me"}); });
        // For events without arguments. The listener keeps the bare pointer, so pass string
        // literals only, which live as long as the program.
        const auto note = [this](const char* what) { return [this, what] { heard.push_back(what); }; };
        lobbies->IncomingInvitesChangedEvent.AddListener(note("incoming"));
        lobbies->OutcomingInvitesChangedEvent.AddListener(note("outcoming"));
        Note(lobbies->NewPlayerJoinedEvent, "joined ", [](const auto& args) { return args.JoinedPlayer; });
        Note(lobbies->NewSpectatorJoinedEvent, "watches ",
             [](const auto& args) { return args.JoinedPlayer; });
        Note(lobbies->NewPlayerInvitedEvent, "invited ", [](const auto& args) { return args.InvitedPlayer; });
        Note(lobbies->NewSpectatorInvitedEvent, "invited to watch ",
             [](const auto& args) { return args.InvitedPlayer; });
        Note(lobbies->PlayerLeftEvent, "left ", [](const auto& args) { return args.LeftPlayer; });
        Note(lobbies->PlayerKickedEvent, "kicked ", [](const auto& args) { return args.KickedPlayer; });
        Note(lobbies->PlayerRefusedEvent, "refused ", [](const auto& args) { return args.RefusedPlayer; });
        Note(lobbies->PlayerRevokedEvent, "revoked ", [](const auto& args) { return args.RevokedPlayer; });
        Note(lobbies->LobbyOwnerChangedEvent, "owner ", [](const auto& args) { return args.Owner; });
        Note(lobbies->ReceivedInviteEvent, "invite of ",
             [](const auto& args) { return args.LobbyInvite->Friend; });
        lobbies->LobbyJoinedEvent.AddListener(
            [this](const auto& args) { heard.push_back("in " + args.LobbyJoined->Id); });
        // There is no lobby in the arguments when the player left without being in one; that is
        // noted as a plain "out".
        lobbies->LobbyLeftEvent.AddListener([this](const auto& args) {
            heard.push_back(args.LobbyLeft ? "out of " + args.LobbyLeft->Id : "out");
        });
        lobbies->LobbyNameChangedEvent.AddListener(
            [this](const auto& args) { heard.push_back("name " + args.Name); });
        lobbies->LobbyPlayerTypeChangedEvent.AddListener(
            [this](const auto& args) { heard.push_back(ToText(args.PlayerType) + " " + args.PlayerId); });
        lobbies->LobbyChatMessageEvent.AddListener([this](const auto& args) {
            heard.push_back(args.LobbyMessage.SenderId + ": " + args.LobbyMessage.Message);
        });
        lobbies->Load();
        lobbies->BindEvents();
        // Drops the calls made while loading, so that tests count only their own.
        backEnd.TakeCalls();
    }
    // Notes an event about a player as a prefix and an id, such as "joined bob". The function who
    // picks the player out of the arguments; it may return null, which is noted as "?".
    template <class Args, class Who>
    void Note(OrvexEvent<const Args&>& event, std::string what, Who who) {
        event.AddListener([this, what, who](const Args& args) {
            heard.push_back(what + (who(args) ? who(args)->Id : "?"));
        });
    }

    // The first member becomes the owner, so the list must not be empty.
    static proto::Lobby MakeLobby(const std::string& id, const std::vector<std::string>& members) {
        proto::Lobby lobby;
        lobby.set_id(id);
        lobby.set_ownerplayerid(members[0]);
        for (const std::string& member : members) *lobby.add_members() = Player(member);
        return lobby;
    }
    // Brings the player into Ann's lobby and forgets the texts and calls of doing so, so that a
    // test starts with an empty record.
    void Join() {
        lobbies->JoinLobby("party").Result();
        Heard();
        backEnd.TakeCalls();
    }
    // The same for a lobby that the player owns and is alone in. The canned answer ignores the
    // name, type and limits given here.
    void Create() {
        lobbies->CreateLobby("", OrvexLobbyType::Private, 5, 2).Result();
        Heard();
        backEnd.TakeCalls();
    }

    // Keeps the order of the list, so comparing the text checks the order too.
    static std::string Ids(const OrvexLobby::Players& players) {
        std::string text;
        for (const auto& player : players) text += (text.empty() ? "" : " ") + player->Id;
        return text;
    }
    // "members | spectators | invited | invited to watch"
    std::string Everybody() const {
        // Throws OutOfLobbyException outside a lobby, so use this only while the player is in one.
        const auto lobby = lobbies->CurrentLobby();
        return Ids(lobby->LobbyMembers) + " | " + Ids(lobby->LobbySpectators) + " | " +
               Ids(lobby->LobbyMemberInvites) + " | " + Ids(lobby->LobbySpectatorInvites);
    }
    // "player-lobby-type"
    static std::vector<std::string> Texts(const OrvexMatchmakingService::Invites& invites) {
        // Friend is the other side of the invite: the sender for an incoming one, the invited
        // player for an outcoming one.
        std::vector<std::string> texts;
        for (const auto& invite : invites) {
            texts.push_back(invite->Friend->Id + "-" + invite->LobbyId + "-" + ToText(invite->PlayerType));
        }
        return texts;
    }

    Ref<OrvexMatchmakingService> lobbies;
};

TEST_F(MatchmakingServiceTest, APlayerIsInOneLobbyAtMost) {
    EXPECT_FALSE(lobbies->IsInLobby());
    EXPECT_THROW(lobbies->CurrentLobby(), OutOfLobbyException);
    // Compares pointers: the task returns the very object that becomes the current lobby.
    EXPECT_EQ(lobbies->CreateLobby("", OrvexLobbyType::Public, 5, 2).Result(), lobbies->CurrentLobby());
    EXPECT_TRUE(lobbies->IsLobbyOwner());
    EXPECT_THROW(lobbies->CreateLobby("", OrvexLobbyType::Public, 5, 2).Result(), AlreadyInLobbyException);
    EXPECT_THROW(lobbies->JoinLobby("party").Result(), AlreadyInLobbyException);
    lobbies->LeaveLobby().Result();
    EXPECT_FALSE(lobbies->IsInLobby());
    // Leaving without a lobby is no error. The back end is asked all the same, and the event comes
    // without a lobby.
    lobbies->LeaveLobby().Result();
    // The second CreateLobby and the JoinLobby are missing here, because the service turns them
    // down before it asks the back end.
    EXPECT_THAT(backEnd.TakeCalls(), ElementsAre("createLobbyWithSpectators", "leaveLobby", "leaveLobby"));
    EXPECT_THAT(Heard(), ElementsAre("in mine", "out of mine", "out"));

    lobbies->JoinLobby("other").Result();
    EXPECT_THAT(Heard(), ElementsAre("in other"));
    EXPECT_FALSE(lobbies->IsLobbyOwner());
    // Joining "other" leaves the invites to "party" alone. Joining "party" below uses up both, and
    // that change is announced before the player is reported to be in.
    EXPECT_EQ(Texts(lobbies->LobbyInvitesIncoming()).size(), 2u);
    lobbies->LeaveLobby().Result();
    lobbies->JoinLobby("party").Result();
    EXPECT_THAT(lobbies->LobbyInvitesIncoming(), IsEmpty());
    EXPECT_THAT(Heard(), ElementsAre("out of other", "incoming", "in party"));

    // The player is still in "party" here, without having called LeaveLobby.
    lobbies->Unload();
    EXPECT_FALSE(lobbies->IsInLobby());
}

// Each operation may change the local state only once the back end has agreed. Here joining,
// refusing and leaving fail in turn, and neither the lobby nor the invites may change, nor may an
// event be raised.
TEST_F(MatchmakingServiceTest, AFailureLeavesEverythingAsItWas) {
    backEnd.Answer(&Remote::JoinLobby,
                   [](const std::string&) -> proto::Lobby { throw ConnectionFailedException(); });
    backEnd.Answer(&Remote::LeaveLobby, [] { throw ConnectionFailedException(); });
    backEnd.Answer(&Remote::RefuseInvitationToLobby,
                   [](const std::string&) { throw ConnectionFailedException(); });
    EXPECT_THROW(lobbies->JoinLobby("party").Result(), ConnectionFailedException);
    EXPECT_THROW(lobbies->RefuseInvitationToLobby("party").Result(), ConnectionFailedException);
    EXPECT_EQ(lobbies->LobbyInvitesIncoming().size(), 2u);
    // This time the back end lets the player in, but the owner it names isn't among the members.
    // Reading the lobby fails after the request has succeeded, and a half-read lobby must not
    // become the current one.
    backEnd.Answer(&Remote::JoinLobby, [](const std::string& id) {
        proto::Lobby lobby = MakeLobby(id, {"ann"});
        lobby.set_ownerplayerid("nobody");
        return lobby;
    });
    EXPECT_THROW(lobbies->JoinLobby("party").Result(), KeyNotFoundException);
    EXPECT_FALSE(lobbies->IsInLobby());
    EXPECT_THAT(Heard(), IsEmpty());
    Create();
    EXPECT_THROW(lobbies->LeaveLobby().Result(), ConnectionFailedException);
    EXPECT_TRUE(lobbies->IsInLobby());
    EXPECT_THAT(Heard(), IsEmpty());
}

// The main thread reads while an operation waits for the back end; events come after it.
TEST_F(MatchmakingServiceTest, OnlyEventsWaitForAnOperation) {
    // The promises fix the order between the threads: asked tells that the request has reached the
    // back end, and answer keeps it there until the test has looked around.
    std::promise<void> asked, answer;
    backEnd.Answer(&Remote::JoinLobby, [&](const std::string& id) {
        // A promise can be set only once, so this answer serves a single JoinLobby.
        asked.set_value();
        answer.get_future().wait();
        return MakeLobby(id, {"ann", "me"});
    });
    Task<std::shared_ptr<OrvexLobby>> joining = lobbies->JoinLobby("party");
    asked.get_future().wait();
    // These reads happen while the join is held up. If one of them waited for the operation, the
    // test would hang, as the answer is given further down on this same thread.
    EXPECT_FALSE(lobbies->IsLobbyOwner());
    EXPECT_FALSE(lobbies->IsInLobby());
    EXPECT_EQ(lobbies->LobbyInvitesIncoming().size(), 2u);
    // Pushing from this thread would block it before it could give the answer, so the events get a
    // thread of their own. The async policy matters: a deferred task wouldn't start, and wait_for
    // would report deferred instead of timeout.
    const std::future<void> event = std::async(std::launch::async, [&] {
        const Client::Scope scope(client);
        backEnd.Push(&Events::OnReceivedInviteToLobby, Player("bob"), "party");
        backEnd.Push(&Events::OnLobbyOwnerChanged, "me");
    });
    // Still waiting after 20 ms means that the handlers are held back by the join. A slow machine
    // can't make this fail, since a thread that starts late times out as well.
    EXPECT_EQ(event.wait_for(std::chrono::milliseconds(20)), std::future_status::timeout);
    answer.set_value();
    joining.Result();
    event.wait();
    EXPECT_TRUE(lobbies->IsLobbyOwner());
    // Nobody needs an invite to where they are.
    EXPECT_THAT(lobbies->LobbyInvitesIncoming(), IsEmpty());
    // The one "incoming" comes from the join, which used up Ann's invites. Bob's invite to "party"
    // was handled when the player was already there, so it leaves no trace.
    EXPECT_THAT(Heard(), ElementsAre("incoming", "in party", "owner me"));
}

TEST_F(MatchmakingServiceTest, OnlyOwnersChangeALobby) {
    // Tries every operation of an owner and returns the calls that got through. It runs three
    // times: outside a lobby, as a member of Ann's lobby, and as its owner. Only the last run may
    // reach the back end.
    const auto changeAll = [this] {
        lobbies->SetLobbyName("n").Result();
        lobbies->SetLobbyType(OrvexLobbyType::Public).Result();
        lobbies->SetLobbyOwner("bob").Result();
        lobbies->SetLobbyMaxMembers(3).Result();
        lobbies->SetLobbyMaxSpectators(3).Result();
        lobbies->SetLobbyJoinable(true).Result();
        lobbies->KickFromLobby("bob").Result();
        lobbies->RevokeInvitationToLobby("carl").Result();
        return backEnd.TakeCalls();
    };
    EXPECT_THAT(changeAll(), IsEmpty());
    Join();
    EXPECT_THAT(changeAll(), IsEmpty());
    backEnd.Push(&Events::OnLobbyOwnerChanged, "me");
    EXPECT_THAT(changeAll(), ElementsAre("setLobbyName", "setLobbyType", "setLobbyOwner",
                                         "setLobbyMaxMembers", "setLobbyMaxSpectators", "setLobbyJoinable",
                                         "kickPlayerFromLobby", "revokePlayerInvitationToLobby"));
    // The settings raise nothing by themselves, as this back end sends no events in return. Only
    // the revocation announces a change, although the player had sent no invite to Carl.
    EXPECT_THAT(Heard(), ElementsAre("owner me", "outcoming"));
}

TEST_F(MatchmakingServiceTest, InvitesToOthers) {
    Create();
    // Pushes the event from inside the request, so the handler runs before the request returns.
    // Inviting therefore must not keep handlers waiting until it is done.
    backEnd.Answer(&Remote::InvitePlayerToLobbyAs, [&](const std::string& id, proto::LobbyPlayerType type) {
        backEnd.Push(type == proto::MEMBER ? &Events::OnNewPlayerInvitedToLobby
                                           : &Events::OnNewSpectatorInvitedToLobby,
                     "me", Player(id));
    });
    lobbies->InviteMemberToLobby("ann").Result();
    lobbies->InviteMemberToLobby("bob").Result();
    EXPECT_THAT(Heard(), ElementsAre("outcoming", "invited ann", "outcoming", "invited bob"));
    EXPECT_EQ(Everybody(), "me |  | ann bob | ");
    // One invite for each player.
    lobbies->InviteSpectatorToLobby("ann").Result();
    // Ann's invite as a member is replaced, not added to: she moves to those invited to watch, and
    // her new invite goes to the end of the outcoming ones.
    EXPECT_EQ(Everybody(), "me |  | bob | ann");
    EXPECT_THAT(Texts(lobbies->LobbyInvitesOutcoming()),
                ElementsAre("bob-mine-Member", "ann-mine-Spectator"));
    EXPECT_THAT(Heard(), ElementsAre("outcoming", "invited to watch ann"));

    // Joining uses up the invite. Bob moves from the invited to the members, and the outcoming
    // invites change before he is reported as joined.
    backEnd.Push(&Events::OnNewPlayerJoinedLobby, Player("bob"));
    EXPECT_EQ(Everybody(), "me bob |  |  | ann");
    EXPECT_THAT(Heard(), ElementsAre("outcoming", "joined bob"));
    // Invites that others have sent are theirs.
    backEnd.Push(&Events::OnNewPlayerInvitedToLobby, "bob", Player("carl"));
    // Carl is invited in the lobby, but by Bob, so the player's own list stays as it was. That is
    // why neither his invite nor its revocation is noted with "outcoming".
    EXPECT_THAT(Texts(lobbies->LobbyInvitesOutcoming()), ElementsAre("ann-mine-Spectator"));
    backEnd.Push(&Events::OnRevokeInviteToLobby, "bob", "carl");
    EXPECT_THAT(Heard(), ElementsAre("invited carl", "revoked carl"));
    // Nobody like that is invited here.
    EXPECT_THROW(backEnd.Push(&Events::OnRefuseInviteToLobby, "me", "dora"), KeyNotFoundException);
    // The failed event above was dropped as a whole, without a text.
    EXPECT_THAT(Heard(), IsEmpty());
    backEnd.Push(&Events::OnRefuseInviteToLobby, "me", "ann");
    EXPECT_EQ(Everybody(), "me bob |  |  | ");
    // Ann's was the last open invite in the lobby. With none left, the same unknown player no
    // longer throws; the event is raised without a player and noted as "?".
    backEnd.Push(&Events::OnRefuseInviteToLobby, "me", "dora");
    EXPECT_THAT(lobbies->LobbyInvitesOutcoming(), IsEmpty());
    EXPECT_THAT(Heard(), ElementsAre("outcoming", "refused ann", "outcoming", "refused ?"));
}

TEST_F(MatchmakingServiceTest, InvitesToThePlayer) {
    EXPECT_THAT(Texts(lobbies->LobbyInvitesIncoming()),
                ElementsAre("ann-party-Member", "ann-party-Spectator"));
    // The last invite to a lobby counts.
    backEnd.Push(&Events::OnReceivedInviteToLobby, Player("ann"), "second");
    // Replaces both of Ann's invites to "party", though the sender and the type differ: the lobby
    // alone decides which invites give way. Her invite to "second" stays.
    backEnd.Push(&Events::OnReceivedSpectatorInviteToLobby, Player("bob"), "party");
    EXPECT_THAT(Texts(lobbies->LobbyInvitesIncoming()),
                ElementsAre("ann-second-Member", "bob-party-Spectator"));
    EXPECT_THAT(Heard(), ElementsAre("incoming", "invite of ann", "incoming", "invite of bob"));
    // This event names the sender and the invited player but no lobby, so the invite is found by
    // its sender. Ann's goes and Bob's stays.
    backEnd.Push(&Events::OnRevokeInviteToLobby, "ann", "me");
    EXPECT_THAT(Texts(lobbies->LobbyInvitesIncoming()), ElementsAre("bob-party-Spectator"));
    // The invite to "second" has just been revoked, so there is nothing to refuse and the back end
    // isn't asked.
    lobbies->RefuseInvitationToLobby("second").Result();
    EXPECT_THAT(backEnd.TakeCalls(), IsEmpty());
    lobbies->RefuseInvitationToLobby("party").Result();
    EXPECT_THAT(lobbies->LobbyInvitesIncoming(), IsEmpty());
    // One text for the revocation and one for the refusal of "party". An invite to the player that
    // is taken back raises no PlayerRevokedEvent.
    EXPECT_THAT(Heard(), ElementsAre("incoming", "incoming"));
}

TEST_F(MatchmakingServiceTest, PeopleComeAndGo) {
    Join();
    // A copy from before the changes, to show that a list once read stays as it was.
    const OrvexLobby::Players before = lobbies->CurrentLobby()->LobbyMembers;
    backEnd.Push(&Events::OnNewSpectatorJoinedLobby, Player("carl"));
    backEnd.Push(&Events::OnLobbyPlayerTypeChanged, "carl", proto::MEMBER);
    backEnd.Push(&Events::OnLobbyPlayerTypeChanged, "bob", proto::SPECTATOR);
    // Dora isn't in the lobby. Nobody moves, yet the event is still raised with her id.
    backEnd.Push(&Events::OnLobbyPlayerTypeChanged, "dora", proto::SPECTATOR);
    EXPECT_EQ(Everybody(), "ann me carl | bob |  | ");
    EXPECT_EQ(Ids(before), "ann bob me");
    EXPECT_THAT(Heard(), ElementsAre("watches carl", "Member carl", "Spectator bob", "Spectator dora"));

    EXPECT_THROW(backEnd.Push(&Events::OnPlayerLeftLobby, "dora"), KeyNotFoundException);
    // Bob only watches by now, and an owner has to be among the members. The failed change leaves
    // Ann as the owner.
    EXPECT_THROW(backEnd.Push(&Events::OnLobbyOwnerChanged, "bob"), KeyNotFoundException);
    EXPECT_EQ(lobbies->CurrentLobby()->LobbyOwnerId(), "ann");
    backEnd.Push(&Events::OnPlayerLeftLobby, "bob");
    // The first id is the one who kicks, the second the one who is kicked.
    backEnd.Push(&Events::OnPlayerKickedFromLobby, "ann", "carl");
    EXPECT_EQ(Everybody(), "ann me |  |  | ");
    // Gives the player an open outcoming invite, so that there is something to clear when they are
    // kicked.
    backEnd.Push(&Events::OnNewPlayerInvitedToLobby, "me", Player("bob"));
    backEnd.Push(&Events::OnPlayerKickedFromLobby, "ann", "me");
    EXPECT_FALSE(lobbies->IsInLobby());
    EXPECT_THAT(lobbies->LobbyInvitesOutcoming(), IsEmpty());
    // After "kicked me" comes neither "out of party" nor another "outcoming": the lobby and its
    // invites go without events of their own.
    EXPECT_THAT(Heard(), ElementsAre("left bob", "kicked carl", "outcoming", "invited bob", "kicked me"));

    // An event about the lobby that arrives after the player is out throws, while a chat message
    // needs no lobby and is passed on.
    EXPECT_THROW(backEnd.Push(&Events::OnLobbyNameChanged, "late"), OutOfLobbyException);
    backEnd.Push(&Events::OnLobbyChatMessage, "ann", "bye");
    EXPECT_THAT(Heard(), ElementsAre("ann: bye"));
    Join();
    backEnd.Push(&Events::OnPlayerLeftLobby, "me");
    EXPECT_FALSE(lobbies->IsInLobby());
    EXPECT_THAT(Heard(), ElementsAre("left me"));
}

TEST_F(MatchmakingServiceTest, SettingsFollowTheBackEnd) {
    Join();
    // Events change this object in place, so one pointer is enough to follow all the settings.
    const std::shared_ptr<OrvexLobby> lobby = lobbies->CurrentLobby();
    lobby->Data = {{"map", "dust"}, {"mode", "duel"}};
    std::map<std::string, std::string> changes;
    lobbies->LobbyDataChangedEvent.AddListener([&](const auto& args) { changes = args.LobbyData; });
    // Sends the entries straight back as an event. The request alone wouldn't change the lobby.
    backEnd.Answer(&Remote::SetLobbyData, [&](const schema::common::Dictionary& data) {
        backEnd.Push(&Events::OnLobbyDataChanged, data);
    });
    // "map" is replaced, the empty value takes "mode" away, and "none" was never there, which does
    // no harm. One entry is left. Listeners get the three changes as they were sent, empty values
    // included, not the data that results.
    lobbies->SetLobbyData({{"map", "sand"}, {"mode", ""}, {"none", ""}}).Result();
    Heard();
    EXPECT_EQ(lobby->Data, (std::map<std::string, std::string>{{"map", "sand"}}));
    EXPECT_EQ(changes, (std::map<std::string, std::string>{{"map", "sand"}, {"mode", ""}, {"none", ""}}));

    // An empty optional stands for no room; it is what the null pointer below turns into.
    backEnd.Answer(&Remote::SetLobbyPhotonGame, [&](const std::optional<schema::common::PhotonGame>& game) {
        backEnd.Push(&Events::OnLobbyPhotonGameChanged, game);
    });
    lobbies->SetLobbyPhotonGame(std::make_shared<OrvexPhotonGame>(OrvexPhotonGame{"eu", "room", "1.0"}))
        .Result();
    EXPECT_EQ(lobby->PhotonGame.Get()->RoomId, "room");
    lobbies->SetLobbyPhotonGame(nullptr).Result();
    EXPECT_EQ(lobby->PhotonGame, nullptr);

    schema::common::GameServer server;
    server.set_port(7);
    // From here on the events come without a request, as when somebody else has changed the lobby.
    backEnd.Push(&Events::OnLobbyGameServerChanged, server);
    backEnd.Push(&Events::OnLobbyNameChanged, "n");
    backEnd.Push(&Events::OnLobbyTypeChanged, proto::INVISIBLE);
    backEnd.Push(&Events::OnLobbyJoinableChanged, true);
    backEnd.Push(&Events::OnLobbyMaxMembersChanged, 255);
    backEnd.Push(&Events::OnLobbyMaxSpectatorsChanged, 4);
    EXPECT_EQ(lobby->GameServer.Get()->Port, 7);
    EXPECT_EQ(lobby->Name, "n");
    EXPECT_EQ(lobby->Type, OrvexLobbyType::Invisible);
    EXPECT_TRUE(lobby->Joinable);
    EXPECT_EQ(lobby->MaxMembers, 255);
    EXPECT_EQ(lobby->MaxSpectators, 4);
}

TEST_F(MatchmakingServiceTest, SearchesByData) {
    // The answer itself checks what the service made of the filter, since that is seen only inside
    // the call. Name, value and comparison must arrive as they were set, and the distance is
    // DEFAULT although the caller never names one.
    backEnd.Answer(&Remote::RequestLobbyList, [](proto::LobbyDistanceFilter distance,
                                                 const std::vector<schema::common::Filter>& filters) {
        EXPECT_EQ(distance, proto::DEFAULT);
        EXPECT_EQ(filters.at(0).name() + filters.at(0).stringvalue(), "mapdust");
        EXPECT_EQ(filters.at(0).comparison(), schema::common::NOT_EQUAL);
        return std::vector{MakeLobby("a", {"ann"}), MakeLobby("b", {"bob"})};
    });
    OrvexFilter filter;
    filter.Name = "map";
    filter.StringValue = "dust";
    filter.Compare = OrvexFilter::Comparison::NotEqual;
    const auto found = lobbies->RequestLobbyList({filter}).Result();
    // The lobbies keep the order in which the back end sent them. Finding them doesn't put the
    // player into one.
    EXPECT_EQ(found.at(0)->Id + found.at(1)->Id, "ab");
    EXPECT_FALSE(lobbies->IsInLobby());
}

}  // namespace
}  // namespace game
