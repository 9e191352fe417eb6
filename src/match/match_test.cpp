#include <gtest/gtest.h>

#include "match/room_properties_extensions.h"
#include "match/test_mode.h"

namespace game {
namespace {

// Four players in one room, each with his own match.
class Match : public TestRoom {
public:
    explicit Match(uint32_t seed) : TestRoom(seed, {.latency = 60, .jitter = 50, .loss = 0.05f}) {
        options.playerTimeToLive = 25000;
        for (const char* name : {"ann", "bob", "cat", "dan"}) AddPlayer(name);
    }
    void AddPlayer(const std::string& name) {
        Guest& guest = AddConnected(name);
        guest.Do([this](RoomClient& client) {
            modes.push_back(TestMode::Begin());
            client.JoinOrCreateRoom("Defuse_1", options);
        });
        Until([&] { return guest.Has("JoinedRoom"); });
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
    bool IsMaster(int player) {
        return guests[player]->Do([](RoomClient& client) { return client.IsMaster(); });
    }
    bool IsFollower(int player) {
        return guests[player]->Do([](RoomClient& client) { return client.IsInRoom() && !client.IsMaster(); });
    }
    // Since the room's state began.
    double TimePassed(int player) {
        return guests[player]->Do([](RoomClient&) { return GameRpcHelper::GetTimePassed(); });
    }

    std::vector<Ref<TestMode>> modes;
};

TEST(MatchTest, GoesOnWhenItsMasterIsCutOffAndTakesHimBack) {
    for (uint32_t seed = 1; seed <= 4; ++seed) {
        SCOPED_TRACE(seed);
        Match match(seed);
        ASSERT_TRUE(match.Until([&] { return match.AllIn(GameStateId::Warmup); }));
        ASSERT_TRUE(match.Until([&] { return match.AllIn(GameStateId::Playing); }));
        EXPECT_TRUE(match.IsMaster(0));
        const double began = match.guests[1]->Do([](RoomClient& client) {
            return RoomPropertiesExtensions::GetTime(*client.CurrentRoom());
        });

        match.Run(seed * 1000);
        match.network.Cut("ann");
        ASSERT_TRUE(match.Until([&] { return match.IsMaster(1); }));
        EXPECT_EQ(match.StateOf(1), GameStateId::Playing);
        EXPECT_EQ(match.StateOf(3), GameStateId::Playing);
        match.network.Restore("ann");
        ASSERT_TRUE(match.Until([&] { return match.IsFollower(0); }));

        // The play ends when it would have ended, and everybody hears of it.
        ASSERT_TRUE(match.Until([&] { return match.StateOf(1) == GameStateId::Winners; }));
        match.guests[1]->Do([&](RoomClient& client) {
            EXPECT_NEAR(RoomPropertiesExtensions::GetTime(*client.CurrentRoom()) - began, TestMode::playSeconds + 0.4, 0.6);
            EXPECT_EQ(client.LocalPlayer().Number(), 2);
        });
        ASSERT_TRUE(match.Until([&] { return match.AllIn(GameStateId::Winners); }));
        match.guests[0]->Do([](RoomClient& client) {
            EXPECT_EQ(client.LocalPlayer().Number(), 1);
            EXPECT_EQ(client.Players().size(), 4u);
        });
        ASSERT_TRUE(match.Until([&] { return match.AllIn(GameStateId::End); }));
        match.Run(2000);
        for (const Ref<TestMode>& mode : match.modes)
            EXPECT_EQ(mode->story, "+11 init 5s 10s -11 +30 10s 5s -30 +200 10s 5s -200 end ");
    }
}

// Until he notices that he is alone, he thinks that the others follow him.
TEST(MatchTest, AMasterWhoWentOnAloneTakesTheRoomsTimeInstead) {
    Match match(5);
    ASSERT_TRUE(match.Until([&] { return match.AllIn(GameStateId::Warmup); }));
    match.network.Cut("ann");
    ASSERT_TRUE(match.Until([&] { return match.StateOf(0) == GameStateId::Playing; }));
    EXPECT_EQ(match.StateOf(1), GameStateId::Warmup);
    ASSERT_TRUE(match.Until([&] { return match.IsMaster(1); }));
    match.network.Restore("ann");
    ASSERT_TRUE(match.Until([&] { return match.IsFollower(0); }));
    ASSERT_TRUE(match.Until([&] { return match.AllIn(GameStateId::Playing); }));
    EXPECT_NEAR(match.TimePassed(0), match.TimePassed(1), 0.1);
}

TEST(MatchTest, WhoComesLateEntersTheStateOfTheRoom) {
    Match match(6);
    ASSERT_TRUE(match.Until([&] { return match.AllIn(GameStateId::Playing); }));
    match.Run(uint32_t(TestMode::playSeconds * 1000) - 4000);
    match.AddPlayer("eve");
    ASSERT_TRUE(match.Until([&] { return match.AllIn(GameStateId::Playing); }));
    match.Run(500);
    EXPECT_EQ(match.modes.back()->story, "+30 init 5s 10s ");
}

TEST(MatchTest, TheRoundTripIsAskedForAgainWhenItWasLostWithTheRoom) {
    Match match(7);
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
