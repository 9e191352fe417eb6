#include <gtest/gtest.h>

#include "match/match_sample.h"
#include "matchdata/game_rpc_helper.h"
#include "matchdata/game_state_id.h"
#include "matchdata/room_properties_extensions.h"
#include "net/photon_matchmaker.h"
#include "net/test_search.h"

namespace game {
namespace {

// Players who search for a match at the same time, on connections as bad as phones have them, and play it.
class Match : public TestRegion {
public:
    Match(uint32_t seed, std::initializer_list<const char*> names)
        : TestRegion(seed, {.latency = 60, .jitter = 50, .loss = 0.05f}) {
        std::vector<Task<GameSearchResult>> searches;
        for (const char* name : names) searches.push_back(Search(name));
        for (const auto& search : searches) EXPECT_TRUE(Succeeds(search));
        for (const auto& guest : guests) Begin(*guest);
    }
    Task<GameSearchResult> Search(const std::string& name) {
        return AddPlayer(name).Do(
            [](RoomClient&) { return PhotonMatchmaker::Find("test", FindGameFilter(MakeTestMode())); });
    }
    void Begin(Guest& guest) {
        guest.Do([this](RoomClient& client) {
            modes.push_back(SampleMatch::Begin());
            client.SetQueueRunning(true);
        });
    }

    uint8_t StateOf(int player) const {
        const IGameState* state = modes[player]->GetCurrentState();
        return state ? state->GetId() : GameStateId::None;
    }
    bool AllIn(uint8_t state) const {
        for (int player = 0; player < int(modes.size()); ++player) {
            if (StateOf(player) != state) return false;
        }
        return true;
    }
    // Who takes themselves for the master, one player aside; -1 for nobody.
    int Master(int except = -1) {
        for (int player = 0; player < int(guests.size()); ++player) {
            if (player != except && guests[player]->Do([](RoomClient& client) { return client.IsMaster(); }))
                return player;
        }
        return -1;
    }
    bool IsFollower(int player) {
        return guests[player]->Do([](RoomClient& client) { return client.IsInRoom() && !client.IsMaster(); });
    }
    int NumberOf(int player) {
        return guests[player]->Do([](RoomClient& client) { return client.LocalPlayer().Number(); });
    }
    // When the room's state began, as this player has it.
    double Began(int player) {
        return guests[player]->Do(
            [](RoomClient& client) { return RoomPropertiesExtensions::GetTime(*client.CurrentRoom()); });
    }

    std::vector<Ref<SampleMatch>> modes;
};

TEST(MatchTest, GoesOnWhenItsMasterIsCutOffAndTakesHimBack) {
    for (uint32_t seed = 1; seed <= 4; ++seed) {
        SCOPED_TRACE(seed);
        Match match(seed, {"ann", "bob", "cat", "dan"});
        ASSERT_TRUE(match.Until([&] { return match.AllIn(GameStateId::Playing); }));
        const int first = match.Master();
        const int number = match.NumberOf(first);
        const double began = match.Began(first);

        match.Run(seed * 1000);
        match.network.Cut(match.guests[first]->name);
        ASSERT_TRUE(match.Until([&] { return match.Master(first) >= 0; }));
        const int second = match.Master(first);
        EXPECT_TRUE(match.AllIn(GameStateId::Playing));
        match.network.Restore(match.guests[first]->name);
        ASSERT_TRUE(match.Until([&] { return match.IsFollower(first); }));
        EXPECT_EQ(match.NumberOf(first), number);

        // The play ends when it would have ended, and everybody hears of it.
        ASSERT_TRUE(match.Until([&] { return match.AllIn(GameStateId::Winners); }));
        EXPECT_EQ(match.Master(), second);
        // A lost message is sent again after 0.2 s, and it may take a few of them.
        EXPECT_NEAR(match.Began(second) - began, SampleMatch::playSeconds + 0.5, 0.7);
        ASSERT_TRUE(match.Until([&] { return match.AllIn(GameStateId::End); }));
        match.Run(2000);
        for (const Ref<SampleMatch>& mode : match.modes)
            EXPECT_EQ(mode->story, "+11 init 5s 10s -11 +30 10s 5s -30 +200 10s 5s -200 end ");
    }
}

// Until they notice that they are alone, they think that the others follow them.
TEST(MatchTest, AMasterWhoWentOnAloneTakesTheRoomsTimeInstead) {
    Match match(5, {"ann", "bob", "cat"});
    ASSERT_TRUE(match.Until([&] { return match.AllIn(GameStateId::Warmup); }));
    const int first = match.Master();
    match.network.Cut(match.guests[first]->name);
    ASSERT_TRUE(match.Until([&] { return match.StateOf(first) == GameStateId::Playing; }));
    EXPECT_FALSE(match.AllIn(GameStateId::Playing));
    ASSERT_TRUE(match.Until([&] { return match.Master(first) >= 0; }));
    match.network.Restore(match.guests[first]->name);
    ASSERT_TRUE(match.Until([&] { return match.IsFollower(first) && match.AllIn(GameStateId::Playing); }));
    EXPECT_EQ(match.Began(first), match.Began(match.Master()));
}

TEST(MatchTest, WhoComesLateEntersTheStateOfTheRoom) {
    Match match(6, {"ann", "bob"});
    ASSERT_TRUE(match.Until([&] { return match.AllIn(GameStateId::Playing); }));
    match.Run(uint32_t(SampleMatch::playSeconds * 1000) - 4000);
    ASSERT_TRUE(match.Succeeds(match.Search("eve")));
    match.Begin(*match.guests.back());
    ASSERT_TRUE(match.Until([&] { return match.StateOf(2) == GameStateId::Playing; }));
    match.Run(500);
    EXPECT_EQ(match.modes.back()->story, "+30 init 5s 10s ");
}

TEST(MatchTest, TheRoundTripIsAskedForAgainWhenItWasLostWithTheRoom) {
    Match match(7, {"ann", "bob"});
    ASSERT_TRUE(match.Until([&] { return match.AllIn(GameStateId::Playing); }));
    Guest& bob = *match.guests[1];
    const auto ask = [&] {
        return bob.Do([](RoomClient&) { return GameRpcHelper::Instance()->ServerCallback(); });
    };
    EXPECT_FALSE(ask());
    ASSERT_TRUE(match.Until(ask));
    bob.Do([](RoomClient& client) {
        client.Disconnect();
        GameRpcHelper::Instance()->ClearRpc();
    });
    ASSERT_TRUE(match.Until([&] { return !bob.Do([](RoomClient& client) { return client.IsInRoom(); }); }));
    EXPECT_FALSE(ask());
    ASSERT_TRUE(match.Until(ask));
}

}  // namespace
}  // namespace game
