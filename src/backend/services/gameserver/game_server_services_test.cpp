/*
 * Runs the stats and player services of the game server against a FakeBackEnd whose answers are
 * lambdas in each test. The fixture registers both services through OrvexGameServerApi::Init, and
 * the tests wait for each task with Result(). One test makes the connection fail a chosen number
 * of times to see the tries, the timeouts and the calls without any time. The other follows a room
 * with its properties to the back end, and then its removal.
 */
#include "backend/rpc/connection_error.h"
#include "backend/rpc/orvex_game_server_api.h"
#include "backend/rpc/remote/game_server_player_remote_service.h"
#include "backend/rpc/remote/game_server_stats_remote_service.h"
#include "backend/services/fake_back_end.h"
#include "backend/services/gameserver/orvex_game_server_player_service.h"
#include "backend/services/gameserver/orvex_game_server_stats_service.h"

namespace game {
namespace {

using schema::player_stats::PlayerStats;
using testing::ElementsAre;
using testing::IsEmpty;

class GameServerServicesTest : public testing::Test {
protected:
    GameServerServicesTest() {
        OrvexGameServerApi::Init("game", "key", "1.0", [this](OrvexGameServerApi& api) {
            stats = api.AddService<OrvexGameServerStatsService>(backEnd);
            players = api.AddService<OrvexGameServerPlayerService>(backEnd);
        });
    }

    // The members are built in this order before the constructor's body runs, so the services can
    // be given backEnd there. They are destroyed in reverse, services first, so backEnd outlives
    // both.
    FakeBackEnd backEnd;
    Client client;
    Client::Scope scope{client};
    Ref<OrvexGameServerStatsService> stats;
    Ref<OrvexGameServerPlayerService> players;
};

TEST_F(GameServerServicesTest, StatisticsAreTriedAgainWhileTheBackEndIsAway) {
    // Both answers count this down. With 2, the first two tries of the store throw and the third
    // one stores; from then on the count is below 1 and calls get through.
    int failures = 2;
    std::vector<PlayerStats> stored;
    backEnd.Answer(&GameServerStatsRemoteService::StoreStats, [&](const std::vector<PlayerStats>& all) {
        if (failures-- > 0) throw ConnectionFailedException();
        stored = all;
    });
    backEnd.Answer(&GameServerStatsRemoteService::GetPlayersStats,
                   [&](const std::vector<std::string>& ids, const auto&) {
                       if (failures-- > 0) throw ConnectionFailedException();
                       return ids[0] == "nobody" ? std::vector<PlayerStats>() : stored;
                   });
    stats->StorePlayerStats({"7", {{"kills", 3, 0}}}, 10000).Result();
    ASSERT_EQ(stored.size(), 1u);
    EXPECT_EQ(stored[0].playerid(), "7");
    // One more failure, for the next read only: its first try throws, its second finds the 3 kills
    // stored above.
    failures = 1;
    EXPECT_EQ(stats->GetPlayerStats("7", 10000, {"kills"}).Result().at(0).IntValue, 3);
    EXPECT_EQ(stats->GetPlayersStats({"7"}, 10000, {"kills"}).Result().at(0).PlayerId, "7");
    // An unknown player is an answer and no failure of the connection, so the exception comes out
    // without another try.
    EXPECT_THROW(stats->GetPlayerStats("nobody", 10000, {}).Result(), ArgumentOutOfRangeException);

    // Time is up.
    failures = 1 << 30;
    // The count is far more than the tries that fit into 30 ms. Storing passes the failure on,
    // while reading gives an empty list.
    EXPECT_THROW(stats->StorePlayerStats({"7", {}}, 30).Result(), ConnectionFailedException);
    EXPECT_THAT(stats->GetPlayerStats("7", 30, {}).Result(), IsEmpty());
    // Drops the calls recorded so far, so that the last check sees only those made with a timeout
    // of 0.
    backEnd.TakeCalls();
    stats->StorePlayerStats({"7", {}}, 0).Result();
    EXPECT_THAT(stats->GetPlayersStats({"7"}, 0, {}).Result(), IsEmpty());
    EXPECT_THAT(backEnd.TakeCalls(), IsEmpty());
}

TEST_F(GameServerServicesTest, TheRoomOfAPlayerKeepsItsProperties) {
    std::optional<schema::common::PhotonGame> room;
    backEnd.Answer(&GameServerPlayerRemoteService::SetPhotonGame,
                   [&](const std::string& id, const auto& game) {
                       EXPECT_EQ(id, "7");
                       room = game;
                   });
    players
        ->SetPhotonGameAsync(
            "7", std::make_shared<OrvexPhotonGame>(OrvexPhotonGame{"eu", "r", "1", {{"a", "1"}, {"b", "2"}}}))
        .Result();
    ASSERT_EQ(room->customproperties_size(), 2);
    EXPECT_EQ(room->customproperties(1).value(), "2");
    EXPECT_EQ(room->roomid(), "r");
    players->SetPhotonGame("7", nullptr);
    EXPECT_FALSE(room);
}

}  // namespace
}  // namespace game
