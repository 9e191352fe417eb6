/*
 * Drives the statistics service through loading, setting, storing and pushes against a faked back
 * end with three fixed statistics. The fixture signs in a player and loads once, so each test
 * starts from the same values with nothing pending. The storing tests run code inside the back
 * end's answer or between Load and PostLoad, which fixes an order of events that would otherwise
 * depend on timing.
 */
#include "backend/services/stats/orvex_player_stats_service.h"

#include "backend/rpc/connection_error.h"
#include "backend/rpc/remote/player_stats_remote_event_listener.h"
#include "backend/rpc/remote/player_stats_remote_service.h"
#include "backend/services/fake_back_end.h"
#include "backend/services/player/orvex_player_service.h"

namespace game {
namespace {

using schema::player_stats::PlayerStat;
using schema::player_stats::StorePlayerStat;
using testing::ElementsAre;
using testing::IsEmpty;

// The statistics kills (4), damage (1.5) and a rate (10, over 100 seconds).
class PlayerStatsServiceTest : public ServiceTest {
protected:
    PlayerStatsServiceTest() {
        // PostLoad takes the signed-in player's Id from this service, so it has to exist, with a
        // player, before the first Load.
        const Ref<OrvexPlayerService> players = Add<OrvexPlayerService>();
        players->Player = std::make_shared<OrvexPlayer>("me", "", "", "");
        service = Add<OrvexPlayerStatsService>();
        backEnd.Answer(&PlayerStatsRemoteService::GetStats, [] {
            schema::player_stats::Stats stats;
            *stats.add_stat() = Stat("kills", schema::player_stats::INT, 4, 0);
            *stats.add_stat() = Stat("damage", schema::player_stats::FLOAT, 0, 1.5f);
            *stats.add_stat() = Stat("rate", schema::player_stats::AVGRATE, 0, 10);
            return stats;
        });
        Load();
    }
    // Calls both halves in the order the service needs. Loading again brings the same values once
    // more, as the back end's answer stays the same.
    void Load() {
        service->Load();
        service->PostLoad();
    }
    static PlayerStat Stat(const std::string& name, schema::player_stats::StatDefType type, int number,
                           float real) {
        PlayerStat stat;
        stat.set_name(name);
        stat.set_type(type);
        stat.set_intvalue(number);
        stat.set_floatvalue(real);
        stat.set_window(100);
        return stat;
    }

    Ref<OrvexPlayerStatsService> service;
};

TEST_F(PlayerStatsServiceTest, EachOperationTakesItsTypesOnly) {
    // Gives the exception's text, or an empty one when nothing was thrown, so a missing exception
    // fails the comparison.
    const auto message = [](const std::function<void()>& use) {
        try {
            use();
        } catch (const OrvexPlayerStatsException& error) {
            return error.Message();
        }
        return std::string();
    };
    EXPECT_EQ(message([&] { service->GetIntStat("x"); }), "Stat x not found");
    EXPECT_EQ(message([&] { service->GetIntStat("damage"); }), "Stat damage is not Int");
    EXPECT_EQ(message([&] { service->GetFloatStat("kills"); }), "Stat kills is not Float,Avgrate");
    EXPECT_EQ(message([&] { service->SetFloatStat("rate", 1); }), "Stat rate is not Float");
    EXPECT_EQ(message([&] { service->IncrementStat("damage"); }), "Stat damage is not Int");
    EXPECT_EQ(service->GetFloatStat("rate"), 10);
    // The failed setters above have left nothing pending.
    EXPECT_FALSE(service->HasChanges());
    EXPECT_EQ(service->StatCount(), 3);

    // 25 of the window's 100 seconds weigh a quarter: 4 * 0.25 + 10 * 0.75 = 8.5.
    service->UpdateAvgRateStat("rate", 4, 25);
    EXPECT_EQ(service->GetFloatStat("rate"), 4 * 0.25f + 10 * 0.75f);
}

TEST_F(PlayerStatsServiceTest, ChangesArePendingUntilTheyAreStored) {
    std::vector<std::string> stored;
    // Runs inside the store call, after the values have arrived and before the service marks them
    // as stored.
    std::function<void()> meanwhile = [] {};
    backEnd.Answer(&PlayerStatsRemoteService::StoreStats,
                   [&](const std::vector<StorePlayerStat>& stats, const auto&) {
                       stored.clear();
                       for (const auto& stat : stats) {
                           // A float shows up with a 0, as in damage0, because its change leaves
                           // IntValue at 0.
                           stored.push_back(stat.name() + std::to_string(stat.storeint()));
                       }
                       meanwhile();
                   });
    // The back end is called even when nothing is pending.
    service->StoreStats().Result();
    EXPECT_THAT(stored, IsEmpty());
    EXPECT_THAT(backEnd.TakeCalls(), ElementsAre("getStats", "storeStats"));

    service->IncrementStat("kills");
    service->IncrementStat("kills");
    service->SetFloatStat("damage", 2);
    meanwhile = [] { throw ConnectionFailedException(); };
    EXPECT_THROW(service->StoreStats().Result(), ConnectionFailedException);
    // The link was lost; the next session starts with the values from before.
    Load();
    // The back end still answers 4; the pending 6 is laid over it.
    EXPECT_EQ(service->GetIntStat("kills"), 6);

    // A kill while the values are on their way.
    meanwhile = [&] { service->IncrementStat("kills"); };
    // 6 is sent and kills rises to 7 during the call, so it stays pending, while damage is
    // unchanged and gets dropped.
    service->StoreStats().Result();
    EXPECT_THAT(stored, ElementsAre("damage0", "kills6"));
    meanwhile = [] {};
    service->StoreStats().Result();
    EXPECT_THAT(stored, ElementsAre("kills7"));
    EXPECT_FALSE(service->HasChanges());
}

TEST_F(PlayerStatsServiceTest, WhatIsStoredWhileASessionBeginsStillCounts) {
    service->SetIntStat("kills", 6);
    // Read before the match that ends just now has stored its kills.
    service->Load();
    // Stores 6 while the loaded values still hold 4. Were the change dropped here, PostLoad would
    // bring the 4 back.
    service->StoreStats().Result();
    service->PostLoad();
    EXPECT_EQ(service->GetIntStat("kills"), 6);
}

TEST_F(PlayerStatsServiceTest, AnotherPlayerDoesNotGetWhatIsPending) {
    service->SetIntStat("kills", 1000);
    // The Id differs from the one PostLoad saw last, which drops the pending 1000 before the
    // loaded 4 is set.
    OrvexPlayerService::Instance()->Player = std::make_shared<OrvexPlayer>("somebody else", "", "", "");
    Load();
    EXPECT_EQ(service->GetIntStat("kills"), 4);
    EXPECT_FALSE(service->HasChanges());
}

TEST_F(PlayerStatsServiceTest, PushedValuesReplaceTheKnownOnes) {
    // Notes the value at the moment of the event, which shows that the push is applied before
    // listeners are told.
    service->OnStatsUpdatedEvent.AddListener(
        [this] { heard.push_back(std::to_string(service->GetIntStat("kills"))); });
    const auto push = [&](const std::vector<PlayerStat>& stats) {
        backEnd.Push(&PlayerStatsRemoteEventListener::OnStatsUpdated, stats);
    };
    service->SetIntStat("kills", 5);
    service->BindEvents();
    push({Stat("kills", schema::player_stats::INT, 8, 0), Stat("rate", schema::player_stats::AVGRATE, 0, 3)});
    EXPECT_THAT(Heard(), ElementsAre("8"));
    EXPECT_EQ(service->GetFloatStat("rate"), 3);
    // What the game has set is stored all the same.
    EXPECT_EQ(service->Stats->GetChanges().at("kills").IntValue, 5);
    // The first entry is applied, then the second throws for its unknown type. So kills is 9
    // afterwards, yet no event was raised.
    EXPECT_THROW(push({Stat("kills", schema::player_stats::INT, 9, 0),
                       Stat("kills", schema::player_stats::StatDefType(9), 1, 1)}),
                 ArgumentOutOfRangeException);
    EXPECT_THAT(Heard(), IsEmpty());
    EXPECT_EQ(service->GetIntStat("kills"), 9);
}

}  // namespace
}  // namespace game
