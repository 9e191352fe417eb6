#include "net/photon_matchmaker.h"

#include <gtest/gtest.h>

#include <set>

#include "modes/level_definitions.h"
#include "net/photon_async.h"
#include "net/server_registry.h"
#include "net/test_search.h"

namespace game {
namespace {

// As a guest: begins a search for any room of a mode.
Task<GameSearchResult> Find(Guest& guest, bool alone = false, CancellationToken token = {},
                            PhotonMatchmaker::SearchProgressHandler handler = {}) {
    return guest.Do([&](RoomClient&) {
        FindGameFilter filter(MakeTestMode());
        filter.NickName = guest.name;
        filter.SkipWaitForPlayers = alone;
        return PhotonMatchmaker::Find("test", filter, handler, token);
    });
}

// All four at once on connections as bad as phones have them. They find each other, whoever happens to open
// the first room and whatever is lost on the way; also those who would play alone, and so look only once.
TEST(PhotonMatchmaker, FourWhoSearchAtOnceEndUpInOneRoom) {
    for (const uint32_t seed : {1, 2, 3, 4, 5, 6, 7, 8}) {
        SCOPED_TRACE(seed);
        TestRegion region(seed, {.latency = 60, .jitter = 50, .loss = 0.05f, .reordering = 0.05f});
        std::vector<Task<GameSearchResult>> searches;
        for (const char* name : {"alice", "bob", "carol", "dave"})
            searches.push_back(Find(region.AddPlayer(name), seed % 2 == 0));

        ASSERT_TRUE(region.Until([&] {
            return std::all_of(searches.begin(), searches.end(),
                               [](const auto& search) { return search.IsCompleted(); });
        }));
        std::set<std::string> rooms;
        for (const auto& search : searches) rooms.insert(search.Result().RoomName);
        EXPECT_EQ(rooms.size(), 1u);
        EXPECT_TRUE(rooms.begin()->starts_with("Defuse_"));
        // Whoever has joined a room sees the others once the messages flow.
        for (const auto& guest : region.guests)
            guest->Do([](RoomClient& client) { client.SetQueueRunning(true); });
        region.Run(30000);
        for (const auto& guest : region.guests)
            EXPECT_EQ(guest->Do([](RoomClient& client) { return client.Players().size(); }), 4u)
                << guest->name;
    }
}

TEST(PhotonMatchmaker, AsksForWhatTheFilterSays) {
    TestRegion region;
    Guest& alice = region.AddPlayer("alice");
    Client::Scope scope(alice.client);
    CapturedLog log;
    FindGameFilter filter(MakeTestMode());
    filter.SkipWaitForPlayers = true;
    Task<GameSearchResult> search = PhotonMatchmaker::Find("test", filter);
    EXPECT_TRUE(PhotonMatchmaker::IsSearching());
    ASSERT_TRUE(region.Succeeds(search));
    EXPECT_FALSE(PhotonMatchmaker::IsSearching());
    EXPECT_EQ(log.Count("JoinRandomRoom (C0=\"Defuse\" AND C2<=19)"), 1);
    EXPECT_EQ(log.Count("JoinRandomRoom (C0=\"Defuse\" AND C2<=199)"), 1);
    ASSERT_TRUE(region.Succeeds(PhotonAsync::Disconnect()));
    region.Run(30000);

    log.Clear();
    for (const char* name : {"A", "B"}) {
        filter.Levels.push_back(MakeRef<LevelDefinition>());
        filter.Levels.back()->SetName(name);
    }
    filter.SandboxFilter = SandboxFilter::True;
    filter.RecentlyStarted = true;
    ASSERT_TRUE(region.Succeeds(PhotonMatchmaker::Find("test", filter)));
    EXPECT_EQ(log.Count("JoinRandomRoom (C0=\"Defuse\" AND C2<=19 AND C1 IN ('A','B') AND C3=1)"), 1);
    EXPECT_EQ(log.Count("C2<=199"), 0);
}

TEST(PhotonMatchmaker, RoomsAreMadeWithTheirProperties) {
    TestRegion region;
    Guest& alice = region.AddPlayer("alice");
    Client::Scope scope(alice.client);
    CreateGameOptions options(MakeTestMode());
    options.Levels = {LevelDefinitions::GetLevel("Sandstone")};
    options.SandboxFilter = SandboxFilter::False;
    options.SessionId = 7;
    options.RoomName = "abc";
    const Task<GameSearchResult> create = PhotonMatchmaker::Create("test", options);
    ASSERT_TRUE(region.Succeeds(create));
    EXPECT_EQ(create.Result().Region, "test");
    EXPECT_EQ(create.Result().RoomName, "Defuse_abc");
    const std::shared_ptr<Room> room = RoomClient::Current().CurrentRoom();
    EXPECT_EQ(room->MaxPlayers(), 4);
    EXPECT_TRUE(room->IsVisible());
    EXPECT_EQ(room->Properties(), (RoomTable{{"C0", "Defuse"},
                                             {"C1", "Sandstone"},
                                             {"C2", uint8_t(0)},
                                             {"C3", int32_t(2)},
                                             {"region", "test"},
                                             {"game_type", int32_t(0)},
                                             {"session_id", int32_t(7)}}));
    ASSERT_TRUE(region.Succeeds(PhotonAsync::Disconnect()));

    ASSERT_TRUE(
        region.Succeeds(PhotonMatchmaker::CreateRankedGame("test", RankedGameFilter(options.GameMode))));
    const std::shared_ptr<Room> ranked = RoomClient::Current().CurrentRoom();
    EXPECT_EQ(ranked->Name(), "Defuse (GameMode)01");
    EXPECT_EQ(ranked->MaxPlayers(), 10);
    // One of the mode's levels.
    const std::string level = ranked->Properties().Get("C1", std::string());
    EXPECT_TRUE(LevelDefinitions::GetLevel(level)) << level;
    EXPECT_EQ(ranked->Properties(), (RoomTable{{"C0", "Defuse"},
                                               {"C1", level},
                                               {"C2", uint8_t(0)},
                                               {"region", "test"},
                                               {"game_type", int32_t(0)}}));
}

TEST(PhotonMatchmaker, OnlyExpectedPlayersStayInAPrivateRoom) {
    TestRegion region;
    Guest& host = region.AddPlayer("host");
    const auto create = host.Do([](RoomClient&) {
        CreateGameOptions options(MakeTestMode());
        options.GameType = GameType::Private;
        options.ExpectedPlayers = {"friend-id"};
        options.RoomName = "party";
        return PhotonMatchmaker::Create("test", options);
    });
    ASSERT_TRUE(region.Succeeds(create));
    const auto join = [&](const std::string& name, bool isOwnLobby = false) {
        Guest& guest = region.AddPlayer(name);
        return region.FailureOf(guest.Do([&](RoomClient&) {
            JoinGameOptions options("Defuse_party");
            options.UserId = name + "-id";
            options.IsOwnLobby = isOwnLobby;
            return PhotonMatchmaker::Join("test", options);
        }));
    };
    EXPECT_EQ(join("friend"), "no failure");
    // Who watches the lobby that plays there.
    EXPECT_EQ(join("spectator", true), "no failure");
    EXPECT_EQ(join("stranger"), "PrivateGameAccessException: ");
    EXPECT_EQ(region.guests.back()->Do([](RoomClient& client) { return client.PeerState(); }),
              RoomPeerState::Disconnected);

    // Nobody comes upon it by chance.
    const auto search = Find(region.AddPlayer("passer-by"), true);
    ASSERT_TRUE(region.Succeeds(search));
    EXPECT_NE(search.Result().RoomName, "Defuse_party");
}

TEST(PhotonMatchmaker, EndsWhenItIsCancelled) {
    TestRegion region;
    Guest& alice = region.AddPlayer("alice");
    CancellationSource cancellation;
    int reports = 0;
    const auto search = Find(alice, false, cancellation.Token(),
                             [&](const PhotonServer& server, int32_t online, int32_t, const std::string&) {
                                 EXPECT_EQ(server.Location, "test");
                                 EXPECT_EQ(online, 1);
                                 ++reports;
                             });
    // Another one changes nothing about it.
    EXPECT_EQ(region.FailureOf(Find(alice)), "InvalidOperationException: FindGame already in progress");
    // Alone, they search on and on.
    region.Run(50000);
    EXPECT_FALSE(search.IsCompleted());
    EXPECT_GT(reports, 20);
    cancellation.Cancel();
    EXPECT_TRUE(region.FailureOf(search).starts_with("CanceledException"));
    EXPECT_EQ(alice.Do([](RoomClient& client) { return client.PeerState(); }), RoomPeerState::Disconnected);
    EXPECT_FALSE(alice.Do([](RoomClient&) { return PhotonMatchmaker::IsSearching(); }));
}

// A room without any property is no match room.
TEST(PhotonMatchmaker, HidesARoomThatTellsNothing) {
    TestRegion region;
    Guest& host = region.AddConnected("host");
    const RoomLobby lobby{"Testing", RoomLobby::Kind::Sql};
    // Listed as a match; then its description is gone.
    host.Do([&](RoomClient& client) {
        client.CreateRoom("Bare",
                          {.maxPlayers = 4,
                           .properties = {{"C0", "Defuse"}, {"C2", uint8_t(0)}},
                           .listedProperties = {"C0", "C2"}},
                          lobby);
    });
    ASSERT_TRUE(region.Until([&] { return host.Has("JoinedRoom"); }));

    Guest& alice = region.AddPlayer("alice");
    alice.Do([](RoomClient& client) {
        client.Callbacks.Add([&client](RoomCallback callback, const RoomArguments&) {
            const std::shared_ptr<Room> room = client.CurrentRoom();
            if (callback == RoomCallback::JoinedRoom && room->Name() == "Bare")
                room->LocalProperties().Clear();
        });
    });
    const auto search = alice.Do([](RoomClient&) {
        FindGameFilter filter(MakeTestMode());
        filter.LobbyName = "Testing";
        filter.SkipWaitForPlayers = true;
        return PhotonMatchmaker::Find("test", filter);
    });
    ASSERT_TRUE(region.Succeeds(search));
    EXPECT_NE(search.Result().RoomName, "Bare");
}

TEST(PhotonMatchmaker, TriesAFullServerAgain) {
    TestRegion region;
    RoomHub small({.userLimit = 1});
    region.network.Open("small", small);
    Guest& first = region.AddPlayer("first", "local:small");
    ASSERT_TRUE(region.Succeeds(Find(first, true)));
    Guest& second = region.AddPlayer("second", "local:small");
    const auto search = Find(second, true);
    region.Run(15000);
    EXPECT_FALSE(search.IsCompleted());
    first.Do([](RoomClient&) { return PhotonAsync::Disconnect(); });
    EXPECT_TRUE(region.Succeeds(search));
}

TEST(PhotonMatchmaker, TriesTheNumberWhenTheNameLeadsNowhere) {
    TestRegion region;
    Guest& alice = region.AddPlayer("alice");
    alice.Do([](RoomClient&) {
        ServerRegistry::SetServers({std::make_shared<PhotonServer>("test", "T", "local:none", "local:hub")});
    });
    EXPECT_TRUE(region.Succeeds(Find(alice, true)));
}

// Joins that may work a moment later are tried three times; then there is a room of their own. The service has time
// after each refusal.
TEST(PhotonMatchmaker, GivesUpWhereItIsRefused) {
    for (const auto& [code, tries] :
         {std::pair(RoomCode::RoomFull, 3), std::pair(RoomCode::InvalidRequest, 1)}) {
        SCOPED_TRACE(int(code));
        TestRegion region;
        Guest& alice = region.AddPlayer("alice");
        Client::Scope scope(alice.client);
        CapturedLog log;
        const auto search = Find(alice, true);
        // The service says so itself only when the last place goes while it looks.
        bool isRaising = false;
        RoomClient::Current().Callbacks.Add([&, code = code](RoomCallback callback, const RoomArguments&) {
            if (callback != RoomCallback::RandomJoinFailed || std::exchange(isRaising, true)) return;
            RoomClient::Current().RaiseCallback(callback, {int16_t(code), std::string("Refused")});
            isRaising = false;
        });
        region.Run(2 * tries * 2000);
        EXPECT_FALSE(search.IsCompleted());
        EXPECT_TRUE(region.Succeeds(search));
        EXPECT_EQ(log.Count("AND C2<=19)"), tries);
        EXPECT_EQ(log.Count("AND C2<=199)"), tries);
    }
}

TEST(PhotonMatchmaker, NamesWhatIsMissing) {
    TestRegion region;
    Guest& alice = region.AddPlayer("alice");
    Client::Scope scope(alice.client);
    const FindGameFilter filter(MakeTestMode());
    EXPECT_EQ(region.FailureOf(PhotonMatchmaker::Find(std::nullopt, filter)),
              "ArgumentNullException: region");
    EXPECT_EQ(region.FailureOf(PhotonMatchmaker::Find("xyz", filter)),
              "Exception: Server with location xyz not found, available (test)");
    EXPECT_FALSE(PhotonMatchmaker::IsSearching());
    EXPECT_THROW(FindGameFilter(nullptr), ArgumentNullException);
    EXPECT_EQ(PhotonMatchmaker::GetSandboxFilter(7199.9f), SandboxFilter::True);
    EXPECT_EQ(PhotonMatchmaker::GetSandboxFilter(7200), SandboxFilter::False);

    // A search may outlast the game.
    PhotonMatchmaker::Find("test", filter);
    region.Run(1000);
    EXPECT_TRUE(PhotonMatchmaker::IsSearching());
}

}  // namespace
}  // namespace game
