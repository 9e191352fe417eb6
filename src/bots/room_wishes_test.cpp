#include "bots/room_wishes.h"

#include "core/world/team.h"
#include "matchdata/game_state_id.h"
#include "net/game_search.h"
#include "net/room_property_keys.h"
#include "room/test_room.h"

namespace game {

// How wishes read here: "8+" for eight, of whom more may come; "8" when no more may.
static std::string Describe(const std::vector<RoomWish>& wishes) {
    std::string text;
    for (const RoomWish& wish : wishes)
        text += (text.empty() ? "" : " ") + std::to_string(wish.most) + (wish.isOpen ? "+" : "");
    return text;
}

// A hub with matches.
struct Matches : TestRoom {
    Matches() {
        options.maxPlayers = 10;
        options.playerTimeToLive = 25000;
        options.properties = {{RoomPropertyKeys::GameMode, "Defuse"},
                              {RoomPropertyKeys::GameState, uint8_t(GameStateId::Warmup)},
                              {RoomPropertyKeys::GameType, int32_t(GameType::Public)}};
    }
    // In the room of that name, which the first one makes.
    Guest& Enter(const std::string& name, const std::string& room, Team team = Team::None) {
        Guest& guest = AddConnected(name);
        guest.Do([&](RoomClient& client) { client.JoinOrCreateRoom(room, options); });
        Until([&] { return guest.Has("JoinedRoom"); });
        if (team != Team::None) Choose(guest, team);
        return guest;
    }
    void Choose(Guest& guest, Team team) {
        guest.Do([&](RoomClient& client) { client.LocalPlayer().SetProperties({{"team", team}}); });
        Run(100);
    }
    std::string Wishes(int limit = 8) { return Describe(GetRoomWishes(hub, limit)); }
};

TEST(RoomWishes, OthersComeOnceATeamIsChosenAndMakeWay) {
    Matches matches;
    Guest& ann = matches.Enter("ann", "Defuse_1");
    EXPECT_EQ(matches.Wishes(), "7");
    matches.Choose(ann, Team::Ct);
    EXPECT_EQ(matches.Wishes(), "7+");
    Guest& bot = matches.Enter("bot-1", "Defuse_1", Team::Tr);
    EXPECT_EQ(matches.Wishes(), "7+");
    Guest& bob = matches.Enter("bob", "Defuse_1");
    EXPECT_EQ(matches.Wishes(), "6+");
    EXPECT_EQ(CountPeople(matches.hub), 2);
    // Their places are kept for a while.
    matches.network.Cut("ann");
    bob.Do([](RoomClient& client) { client.LeaveRoom(false); });
    matches.Run(20000);
    EXPECT_EQ(matches.Wishes(), "7");
    EXPECT_EQ(CountPeople(matches.hub), 0);
    matches.Run(25000);
    EXPECT_EQ(matches.Wishes(), "0");
    EXPECT_TRUE(bot.Do([](RoomClient& client) { return client.IsInRoom(); }));
}

TEST(RoomWishes, RoomsShareThem) {
    Matches matches;
    matches.Enter("ann", "Defuse_1", Team::Ct);
    matches.Enter("bob", "Defuse_2", Team::Ct);
    EXPECT_EQ(matches.Wishes(), "4+ 4+");
    EXPECT_EQ(matches.Wishes(5), "3+ 2+");
    EXPECT_EQ(matches.Wishes(1), "1+ 0+");
}

// Nobody comes to private rooms, to those whose match is over, or because of what makes no sense.
TEST(RoomWishes, MostRoomsAreLeftAlone) {
    Matches matches;
    const RoomOptions usual = matches.options;
    const auto enter = [&](const std::string& name, const std::string& room, const char* key,
                           RoomValue value) {
        matches.options = usual;
        matches.options.properties.Set(std::string(key), std::move(value));
        return &matches.Enter(name, room, Team::Ct);
    };
    enter("ann", "Defuse_1", RoomPropertyKeys::GameType, int32_t(GameType::FriendsOnly));
    enter("cid", "Defuse_2", RoomPropertyKeys::GameType, "Public");
    enter("dan", "Defuse 3", RoomPropertyKeys::GameState, uint8_t(GameStateId::Warmup));
    enter("bob", "Defuse_4", RoomPropertyKeys::GameState, uint8_t(GameStateId::Winners));
    Guest* eve = enter("eve", "Defuse_5", RoomPropertyKeys::GameState, uint8_t(GameStateId::Warmup));
    eve->Do([](RoomClient& client) { client.LocalPlayer().SetProperties({{"team", "Ct"}}); });
    matches.Run(100);
    EXPECT_EQ(matches.Wishes(), "7");
}

// The first to reach the next match keeps places for all others.
TEST(RoomWishes, ExpectedPeopleCountOthersDont) {
    Matches matches;
    Guest& bot = matches.AddConnected("bot-1");
    bot.Do([&](RoomClient& client) {
        client.CreateRoom("Defuse_1", matches.options, {}, {"ann-id", "bot-2", "bot-3"});
    });
    matches.Until([&] { return bot.Has("JoinedRoom"); });
    EXPECT_EQ(matches.Wishes(), "7");
    bot.Do([](RoomClient& client) { client.CurrentRoom()->ClearExpectedUsers(); });
    matches.Run(100);
    EXPECT_EQ(matches.Wishes(), "0");
}

}  // namespace game
