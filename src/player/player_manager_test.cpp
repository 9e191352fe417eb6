#include "player/player_manager.h"

#include <gtest/gtest.h>

#include <algorithm>

#include "engine/objects/scene.h"
#include "player/player_resources.h"
#include "player/test_players.h"

namespace game {
namespace {

TEST(PlayerManager, GivesEachPlayerAnObjectOfTheirSkin) {
    TestPlayers players;
    players.Add("ann", Team::Ct, {});
    players.As("ann", [&] {
        PlayerManager& manager = *PlayerManager::Instance();
        EXPECT_EQ(manager.GetIds(), (std::vector<std::string>{"Tr_Sand", "Tr_Olive", "Ct_Blue", "Ct_Grey"}));
        for (const char* id : {"", "Tr", "Tr_Sand_2", "Cat_Sand"}) {
            EXPECT_THROW(PlayerResources::ParseId(id), InvalidOperationException) << id;
        }
        EXPECT_THROW(manager.GetFromPool("None_Sand", {}, {}), InvalidOperationException);
        EXPECT_THROW(manager.GetFromPool("Tr_Blue", {}, {}), KeyNotFoundException);

        // Skins with an object to spare come first; then there is a new one.
        const std::string ann = players.Find("ann")->GetObject().Name();
        const std::string other = manager.GetFreeId(Team::Ct);
        EXPECT_NE(other, ann);
        const Ref<Object> taken = manager.GetFromPool(other, {}, {});
        EXPECT_TRUE(manager.GetFromPool(manager.GetFreeId(Team::Ct), {}, {}));
        manager.ReturnToPool(taken);
        EXPECT_FALSE(taken->IsActive());
        EXPECT_EQ(manager.GetFreeId(Team::Ct), other);

        EXPECT_THROW(manager.Instantiate(Team::Ct, {}, {}, 100, 0, false, false, 0), Exception);
        EXPECT_FALSE(manager.GetController(players.Find("ann")->PlayerId()));
    });
}

// The end of a death and the beginning of a round may both bring somebody back before the first life is
// there.
TEST(PlayerManager, SomebodyWhoSpawnsTwiceAtOnceLivesOnce) {
    TestPlayers players({.latency = 60});
    players.Add("ann", Team::Ct, {});
    players.Add("bob", Team::Tr, {5, 0, 0});
    int objects = 1;
    players.As("ann", [&] {
        PlayerManager::Instance()->PlayerInstantiatedEvent.Add([&](const auto&) { ++objects; });
        PlayerManager::Instance()->PlayerDestroyedEvent.Add([&](const auto&) { --objects; });
        players.Find("ann")->DestroyPlayer();
    });
    players.Spawn("ann", Team::Ct, {0, 0, 10});
    players.Run(0.05f);
    players.Spawn("ann", Team::Ct, {0, 0, 20});
    players.Run(0.5f);
    EXPECT_EQ(objects, 1) << "whoever heard of an object hears of its end";
    for (const char* observer : {"ann", "bob"}) {
        players.As(observer, [&] {
            ASSERT_TRUE(players.Find("ann")) << observer;
            EXPECT_NEAR(players.Find("ann")->Transform().Position().z, 20, 0.1f) << observer;
            EXPECT_EQ(players.Find("ann")->GetHealth(), 100) << observer;
            EXPECT_EQ(std::ranges::count_if(Scenes::FindComponents<PlayerController>(),
                                            [](const auto& player) { return player->PlayerId() > 0; }),
                      2)
                << observer;
        });
    }
}

}  // namespace
}  // namespace game
