#include "backend/services/stats/orvex_player_stats_service.h"
#include "inventory/inventory_test.h"
#include "profile/player_statistics.h"
#include "profile/profile_manager.h"

namespace game {
namespace {

std::vector<OrvexPlayerStat> MakeStats(const std::vector<std::string>& names) {
    std::vector<OrvexPlayerStat> stats;
    for (const std::string& name : names) stats.push_back({.Name = name});
    return stats;
}

TEST(PlayerStatisticsTest, CountsByModeAndGunAndSumsUpTwoModes) {
    OrvexPlayerStats stats(
        MakeStats({"deathmatch_kills", "defuse_kills", "armsrace_kills", "deathmatch_deaths", "defuse_deaths",
                   "deathmatch_shots", "defuse_shots", "deathmatch_hits", "defuse_hits",
                   "deathmatch_headshots", "defuse_headshots", "deathmatch_damage",
                   "gun_deathmatch_akr_kills", "gun_defuse_akr_kills", "gun_deathmatch_akr_shots",
                   "gun_defuse_akr_shots", "gun_deathmatch_akr_hits", "gun_defuse_akr_hits"}));
    using S = PlayerStatistics;
    // Nothing is divided by 0.
    EXPECT_EQ(S::GetAccuracy(stats), 0);
    EXPECT_EQ(S::GetHeadshotRate(stats), 0);
    EXPECT_EQ(S::GetGunAccuracy(stats, WeaponId::AKR), 0);

    for (int i = 0; i < 6; ++i) S::IncrementKills(stats, "DeathMatch");
    for (int i = 0; i < 3; ++i) S::IncrementKills(stats, "Defuse");
    S::IncrementKills(stats, "ArmsRace");
    EXPECT_EQ(S::GetKills(stats), 9);
    EXPECT_EQ(S::GetKills(stats, "ArmsRace"), 1);
    EXPECT_EQ(S::GetKillDeathRatio(stats), 9);
    stats.SetIntStat("deathmatch_deaths", 2);
    EXPECT_EQ(S::GetKillDeathRatio(stats), 4.5f);
    stats.SetIntStat("defuse_shots", 20);
    stats.SetIntStat("deathmatch_hits", 5);
    EXPECT_EQ(S::GetAccuracy(stats), 25);
    S::AddDamage(stats, "DeathMatch", 30);
    S::AddDamage(stats, "DeathMatch", 12);
    EXPECT_EQ(stats.GetIntStat("deathmatch_damage"), 42);

    S::IncrementGunKills(stats, "Defuse", WeaponId::AKR);
    EXPECT_EQ(S::GetGunKills(stats, WeaponId::AKR), 1);
    EXPECT_EQ(S::GetGunKills(stats, "DeathMatch", WeaponId::AKR), 0);
    EXPECT_THROW(S::IncrementShots(stats, "Unknown"), OrvexPlayerStatsException);
}

class ProfileManagerTest : public InventoryTest {
protected:
    ProfileManagerTest() {
        stats = Add<OrvexPlayerStatsService>();
        stats->Stats->SetStats(MakeStats({"level_id", "level_xp"}));
        ProfileManager::Init();
    }
    void SetLevel(int id, int xp) {
        stats->SetIntStat("level_id", id);
        stats->SetIntStat("level_xp", xp);
    }
    Ref<OrvexPlayerStatsService> stats;
};

TEST_F(ProfileManagerTest, ExperienceRaisesTheLevel) {
    const Ref<ProfileManager>& profile = ProfileManager::Instance();
    const int last = profile->GetMaxLevelId();
    struct Case {
        int level, xp, earned, newLevel, newXp;
    };
    for (const Case& row : {Case{0, 0, 2999, 0, 2999}, Case{0, 0, 3000, 1, 0}, Case{0, 0, 6200, 2, 100},
                            Case{2, 3000, 500, 3, 300},
                            // The last level is left as if there were another one, and kept all the same.
                            Case{last, 0, 3000 + 100 * last + 7, last, 7}}) {
        SetLevel(row.level, row.xp);
        profile->AddLevelXp(row.earned);
        EXPECT_EQ(profile->GetLevelId(), row.newLevel) << row.earned;
        EXPECT_EQ(profile->GetLevelXp(), row.newXp) << row.earned;
    }
    EXPECT_EQ(&profile->GetLevel(last + 5), &profile->GetLevel(last));
    EXPECT_EQ(ProfileManager::GetLevelIdText(0), "LEVEL 1");
}

TEST_F(ProfileManagerTest, TheLastLevelIsGivenForTheNextMedal) {
    Define(109, {{"collection", "Veteran2019"}});
    Own(7, 109);
    Start();
    const Ref<ProfileManager>& profile = ProfileManager::Instance();
    EXPECT_FALSE(profile->CanGetVeteranLevel());
    EXPECT_TRUE(profile->GetVeteranMedal().IsFaulted());
    SetLevel(profile->GetMaxLevelId(), 5);
    EXPECT_TRUE(profile->CanGetVeteranLevel());
    const Task<> exchange = profile->GetVeteranMedal();
    while (!exchange.IsCompleted()) client.Queue().Run();
    // This back end gives nothing for it.
    EXPECT_TRUE(exchange.IsFaulted());
    EXPECT_THAT(TakeSent(), testing::ElementsAre("RECIPE_MEDAL_VETERAN2019_SILVER 7"));
    EXPECT_EQ(profile->GetLevelId(), 0);
    EXPECT_EQ(profile->GetLevelXp(), 0);
}

TEST_F(ProfileManagerTest, TheFinalMedalIsTheLast) {
    Define(108, {{"collection", "Veteran2019"}});
    Own(7, 108);
    Start();
    SetLevel(ProfileManager::Instance()->GetMaxLevelId(), 0);
    EXPECT_FALSE(ProfileManager::Instance()->CanGetVeteranLevel());
}

}  // namespace
}  // namespace game
