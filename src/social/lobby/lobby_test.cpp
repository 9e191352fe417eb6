/*
 * Tests a player's lobby on the friends screen against a scripted back end and a local network.
 * Requests from the client are written into one list in the order they arrive, and events are
 * pushed the other way, as the back end would send them. Simulated time moves only through Step,
 * so tests use Until to wait for work that also needs real time. Most of the checks compare the
 * list of requests, the text of the chat and whether a search or a room is left.
 */
#include <chrono>
#include <thread>

#include "backend/rpc/remote/friends_remote_event_listener.h"
#include "backend/rpc/remote/matchmaking_remote_event_listener.h"
#include "backend/rpc/remote/matchmaking_remote_service.h"
#include "backend/services/friends/orvex_friends_service.h"
#include "backend/services/matchmaking/orvex_matchmaking_service.h"
#include "engine/objects/loop.h"
#include "engine/objects/scene.h"
#include "engine/widgets/canvas.h"
#include "engine/widgets/test_touch.h"
#include "inventory/inventory_test.h"
#include "net/photon_matchmaker.h"
#include "room/local_network.h"
#include "room/room_client.h"
#include "room/room_hub.h"
#include "settings/game_settings_manager.h"
#include "social/friends/friends_controller.h"

namespace game {
namespace {

namespace proto = schema::matchmaking;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::Not;
using testing::StartsWith;
using Events = MatchmakingRemoteEventListener;
using Remote = MatchmakingRemoteService;

// The id is also the name, so a chat line can be checked by the id. The version belongs to the
// member's game status, and a test makes a member differ from the lobby's 1.0 through it.
schema::friends::PlayerFriend Member(const std::string& id, const std::string& version = "1.0") {
    schema::friends::PlayerFriend member;
    member.mutable_player()->set_id(id);
    member.mutable_player()->set_name(id);
    member.mutable_player()->mutable_playerstatus()->mutable_playingame()->set_gameversion(version);
    return member;
}

// The friends screen of "me", who comes back from a match into a lobby.
class LobbyTest : public InventoryTest {
protected:
    LobbyTest() {
        Start();
        canvas = &Object::MakeWith<Canvas>("Canvas")->GetObject();
        OrvexPlayerService::Instance()->Player = std::make_shared<OrvexPlayer>("me", "", "", "");
        Add<OrvexFriendsService>();
        lobbies = Add<OrvexMatchmakingService>();
        lobbies->BindEvents();
        GameSettingsManager::Init();
        network.Open("hub", hub);
        RoomClient::Current().SetLocalNetwork(&network, "me");
        RoomClient::Current().RunInLoop();
        ServerRegistry::SetServers({region});
        // Records the request and also pushes the event, so the client hears of the change it
        // asked for. AMatchThatTheOthersDontHearOfIsLeft replaces this with an answer that pushes
        // nothing.
        backEnd.Answer(&Remote::SetLobbyJoinable, [this](bool joinable) {
            requests.push_back(joinable ? "open" : "close");
            backEnd.Push(&Events::OnLobbyJoinableChanged, joinable);
        });
        backEnd.Answer(&Remote::KickPlayerFromLobby,
                       [this](const std::string& id) { requests.push_back("kick " + id); });
        backEnd.Answer(&Remote::SetLobbyMaxMembers,
                       [this](int32_t limit) { requests.push_back("limit " + std::to_string(limit)); });
        backEnd.Answer(&Remote::SetLobbyType,
                       [this](proto::LobbyType type) { requests.push_back("type " + std::to_string(type)); });
        // Publishing a match is recorded and then fails. The exception's text is what a test later
        // looks for in the chat.
        backEnd.Answer(&Remote::SetLobbyPhotonGame, [this](const std::optional<schema::common::PhotonGame>&) {
            requests.push_back("publish");
            throw Exception("No room for it");
        });
    }
    // The last one owns it.
    void OpenScreen(const std::vector<schema::friends::PlayerFriend>& members, proto::LobbyType type) {
        // Captures by value, so the answer doesn't depend on the caller's list, which is often a
        // temporary.
        backEnd.Answer(&Remote::JoinLobby, [=](const std::string& id) {
            proto::Lobby lobby;
            lobby.set_id(id);
            for (const auto& member : members) *lobby.add_members() = member;
            // The list mustn't be empty. With ann and then me the player owns the lobby, with me
            // and then ann they are only a member.
            lobby.set_ownerplayerid(members.back().player().id());
            lobby.set_maxmembers(10);
            lobby.set_lobbytype(type);
            lobby.set_joinable(true);
            auto* options = lobby.add_data();
            options->set_key("LobbyOptions");
            options->set_value(R"({"GameModeName":"DeathMatch","LevelNames":["Harbour"]})");
            return lobby;
        });
        // Waits for the lobby before the screen is loaded, so Init and Open run with the player
        // already in it.
        lobbies->JoinLobby("party").Wait();
        Scenes::LoadAdditive("FriendsController");
        Step();
        screen = Scenes::FindComponents<FriendsController>().at(0);
        screen->GetObject().SetParent(canvas);
        screen->Init();
        screen->Open();
        Step(5);
        // Picks the fixture's region, whose address names the hub opened on the local network.
        screen->GetPlayButton()->SetRegion(region);
    }
    void Step(int frames = 1) {
        for (int i = 0; i < frames; ++i) {
            // The network moves before the loop, so what arrives can be handled in the same frame.
            network.Advance(17);
            Loop::Step(1.0f / 60);
        }
    }
    // Lets workers finish, too.
    template <class F>
    bool Until(F holds) {
        // Sleeps a real millisecond in each frame, because workers don't follow the simulated
        // time. It gives up after 3000 frames, which are 50 simulated seconds. The condition is
        // asked once more at the end, so it must bear being called again after it has held.
        for (int i = 0; i < 3000 && !holds(); ++i) {
            Step();
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        }
        return holds();
    }
    void Press(const char* name) { Object::FindByName(name)->Find<Button>()->Clicked(); }
    void Search() {
        // The condition presses the button itself, again in each frame until the play state is
        // reached. The last call by Until presses nothing, since the state is looked at first.
        EXPECT_TRUE(Until([&] {
            if (!screen->GetPlayButton()->IsPlayState()) Press("PlayButton");
            return screen->GetPlayButton()->IsPlayState();
        })) << captured.Text();
    }
    // The button and the matchmaker each have a state of their own, and a search is over only when
    // neither is busy.
    bool IsSearching() { return screen->GetPlayButton()->IsPlayState() || PhotonMatchmaker::IsSearching(); }
    std::string Chat() {
        return Object::FindByName("Chat")->FindDeep("Content")->FindChild("Text")->Find<Text>()->GetText();
    }

    const ServerRegistry::Server region =
        std::make_shared<PhotonServer>("fra", "F", "local:hub", "local:hub");
    LocalNetwork network;
    RoomHub hub{{}};
    CapturedLog captured;
    Ref<Object> canvas;
    Ref<OrvexMatchmakingService> lobbies;
    Ref<FriendsController> screen;
    // What the back end was asked for.
    std::vector<std::string> requests;
};

TEST_F(LobbyTest, WhoMakesItSmallerStays) {
    OpenScreen({Member("a"), Member("b"), Member("c"), Member("d"), Member("e"), Member("f"), Member("me")},
               proto::PRIVATE);
    Press("Type");
    Press("Public");
    // Seven members have to become five before the lobby goes public. They are kicked from the end
    // of the list, but the owner, who stands last, is passed over, so f and e go. The limit and
    // the type follow once there are few enough.
    EXPECT_TRUE(Until([&] { return requests.size() == 4; }));
    EXPECT_THAT(requests, ElementsAre("kick f", "kick e", "limit 5", "type 2"));
}

TEST_F(LobbyTest, ASearchEndsWithWhatItWasFor) {
    OpenScreen({Member("ann"), Member("me")}, proto::PRIVATE);
    // A member leaves.
    Search();
    backEnd.Push(&Events::OnPlayerLeftLobby, std::string("ann"));
    EXPECT_TRUE(Until([&] { return Chat().find("The search was cancelled") != std::string::npos; }));
    EXPECT_FALSE(IsSearching());
    EXPECT_THAT(requests, ElementsAre("close", "open"));
    EXPECT_THAT(Chat(), HasSubstr("ann left the lobby"));

    // The player is thrown out themselves.
    requests.clear();
    Search();
    backEnd.Push(&Events::OnPlayerKickedFromLobby, std::string("ann"), std::string("me"));
    EXPECT_TRUE(Until([&] { return !IsSearching(); }));
    // Nothing is opened again this time: whoever is thrown out has no lobby left to open, unlike
    // the owner whose member went away.
    EXPECT_THAT(requests, ElementsAre("close"));
    EXPECT_TRUE(Object::FindByName("CreateLobby"));
    EXPECT_EQ(RoomClient::Current().CurrentRoom(), nullptr);
}

TEST_F(LobbyTest, NobodyPlaysWithAnotherVersion) {
    OpenScreen({Member("ann", "0.9"), Member("me")}, proto::PRIVATE);
    Press("PlayButton");
    // The requests are counted too, since IsSearching alone could be false before the search has
    // got going. The lobby is closed before the versions are found to differ, so it has to be
    // opened again.
    EXPECT_TRUE(Until([&] { return requests.size() == 2 && !IsSearching(); }));
    EXPECT_THAT(requests, ElementsAre("close", "open"));
    EXPECT_THAT(Chat(), HasSubstr("ann has game version 0.9, but the lobby needs 1.0"));
}

TEST_F(LobbyTest, AMatchThatTheOthersDontHearOfIsLeft) {
    OpenScreen({Member("ann"), Member("me")}, proto::PRIVATE);
    // Nor does the player hear of the lobby's closing in time.
    backEnd.Answer(&Remote::SetLobbyJoinable,
                   [this](bool joinable) { requests.push_back(joinable ? "open" : "close"); });
    Press("PlayButton");
    EXPECT_TRUE(Until([&] { return requests.size() == 3 && !IsSearching(); })) << captured.Text();
    // The match is published although the closing was never confirmed. When that fails, the room
    // is left and the lobby opened again.
    EXPECT_THAT(requests, ElementsAre("close", "publish", "open"));
    EXPECT_THAT(Chat(), HasSubstr("No room for it"));
    EXPECT_EQ(RoomClient::Current().CurrentRoom(), nullptr);
}

TEST_F(LobbyTest, WhoWasSearchingAloneFollowsTheOwner) {
    // Without a network the player's own search can't end before the owner's match is pushed.
    network.Cut("me");
    CancellationSource alone;
    const auto search = PhotonMatchmaker::Find(
        "fra", FindGameFilter(GameModeUtils::Load(GameModeNames::DeathMatch)), {}, alone.Token());
    // ann stands last and owns the lobby, so her match is the one to follow.
    OpenScreen({Member("me"), Member("ann")}, proto::PRIVATE);
    schema::common::PhotonGame match;
    match.set_region("fra");
    match.set_roomid("room");
    backEnd.Push(&Events::OnLobbyPhotonGameChanged, std::optional(match));
    Step(5);
    alone.Cancel();
    EXPECT_TRUE(Until([&] { return search.IsCompleted(); }));
    // Restored only when the old search has ended, so what the chat says next comes from following
    // the owner.
    network.Restore("me");
    // There is no such room, but that is where they go.
    EXPECT_TRUE(Until([&] { return Chat().find("went wrong") != std::string::npos; })) << captured.Text();
    // Such a message would mean that the player's own search still stood in the way.
    EXPECT_THAT(Chat(), Not(HasSubstr("in progress")));
}

TEST_F(LobbyTest, WhoBecomesAFriendThereIsOne) {
    // The fixture binds only the events of matchmaking, and this test pushes one about friends.
    OrvexFriendsService::Instance()->BindEvents();
    OpenScreen({Member("ann"), Member("me")}, proto::PUBLIC);
    schema::friends::PlayerFriend ann = Member("ann");
    ann.set_relationshipstatus(schema::friends::Friend);
    // Sent after the screen is open, so the menu has to use the new relationship and not the one
    // ann joined with.
    backEnd.Push(&FriendsRemoteEventListener::OnFriendAdded, ann);
    Step(2);
    for (const Ref<Text>& name : Object::FindByName("Members")->FindAllInChildren<Text>()) {
        if (name->GetText() == "ann") Tap(name->GetObject());
    }
    Step(2);
    std::string offered;
    for (const Ref<Text>& text : Scenes::FindComponents<Text>()) offered += text->GetText() + "|";
    EXPECT_THAT(offered, HasSubstr("Remove friend"));
}

TEST_F(LobbyTest, PlayersCantWriteMarks) {
    OpenScreen({Member("ann"), Member("me")}, proto::PUBLIC);
    // The name carries a mark as well, and the expected lines have plain ann, so names are
    // filtered like messages.
    lobbies->CurrentLobby()->GetLobbyMember("ann")->Name = "<size=90>ann";
    // Each pair is what ann says and what the chat must hold. In the first her red tags are gone,
    // and the colours that remain are the chat's own.
    const std::pair<const char*, const char*> said[] = {
        {"<color=#FF0000>red</color>", "<color=#8FC1F0>ann: </color>red<color=#8FA0B5></color>"},
        {"#errorOh", "<color=#8FC1F0>ann: </color><color=#8FA0B5></color><color=#F0524F>Oh</color>"}};
    for (const auto& [text, line] : said) {
        backEnd.Push(&Events::OnLobbyChatMessage, std::string("ann"), std::string(text));
        Step(2);
        EXPECT_THAT(Chat(), HasSubstr(line));
    }
    // Who isn't a member isn't heard.
    backEnd.Push(&Events::OnLobbyChatMessage, std::string("bob"), std::string("Hello"));
    // As many frames as the lines above needed to appear, so a missing line means that it was
    // dropped.
    Step(2);
    EXPECT_THAT(Chat(), Not(HasSubstr("Hello")));
}

TEST_F(LobbyTest, WhoeverWritesWithoutEndFillsNoMemory) {
    OpenScreen({Member("ann"), Member("me")}, proto::PUBLIC);
    // A hundred messages of over 1000 characters make more than 100,000, so a chat below 30,000
    // must have let old ones go.
    for (int i = 1; i <= 100; ++i)
        backEnd.Push(&Events::OnLobbyChatMessage, std::string("ann"),
                     std::to_string(i) + std::string(1000, '.'));
    // Asserted, because the size says nothing until the last message is in.
    ASSERT_TRUE(Until([&] { return Chat().find("ann: </color>100.") != std::string::npos; }));
    EXPECT_LT(Chat().size(), 30'000u);
    // The text still begins with a tag, so old lines weren't cut off in the middle of one.
    EXPECT_THAT(Chat(), StartsWith("<color="));
}

}  // namespace
}  // namespace game
