#include "match/test_match.h"

namespace game {

// The end of a death and the beginning of a round may both bring somebody back before the first one is there.
TEST(Spawns, WhoIsSpawnedTwiceAtOnceIsKnownToOthers) {
    TestMatch match(GameModeNames::DeathMatch, {{"_warmupDuration", 60}},
                    {.latency = 60, .jitter = 50, .loss = 0.25f});
    for (const char* name : {"ann", "bob"}) match.Enter(name);
    match.ChangeTeam("ann", Team::Ct);
    match.ChangeTeam("bob", Team::Tr);
    ASSERT_TRUE(match.Until([&] { return match.IsAlive("ann") && match.IsAlive("bob"); }));
    match.Run(1000);
    int unknown = 0;
    for (int life = 0; life < 20; ++life) {
        match.As("ann", [] { GameController::Instance()->KillPlayer(); });
        ASSERT_TRUE(match.Until([&] { return !match.IsAlive("ann"); }));
        match.As("ann", [] { GameController::Instance()->SpawnPlayer(); });
        match.Run(60);
        match.As("ann", [] { GameController::Instance()->SpawnPlayer(); });
        match.Run(4000);
        if (match.IsAlive("ann"))
            unknown += match.As(
                "bob", [&] { return !PlayerManager::Instance()->GetController(match.Find("ann").Number()); });
    }
    EXPECT_EQ(unknown, 0);
}

}  // namespace game
