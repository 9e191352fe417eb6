#include "player/player_manager.h"

#include <gtest/gtest.h>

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

}  // namespace
}  // namespace game
