#include "localbackend/population.h"

#include "backend/rpc/remote/chat_remote_service.h"
#include "backend/rpc/remote/friends_remote_service.h"
#include "backend/rpc/remote/inventory_remote_service.h"
#include "backend/rpc/remote/marketplace_remote_service.h"
#include "localbackend/test_players.h"

namespace game {
namespace {

TEST(LocalPopulation, ANewcomerIsNotAlone) {
    Client client;
    Client::Scope scope(client);
    BackEndSettings settings = TestBackEnd();
    settings.isPopulated = true;
    settings.file = testing::TempDir() + "/populated.db";
    std::remove(settings.file.c_str());
    for (const char* name : {"ann", "bob"}) {
        // The second time everybody is there already.
        const BackgroundBackEnd backEnd(settings);
        TestPlayer newcomer(backEnd.Port(), name);
        RpcClient* const link = &newcomer.Connection();
        FriendsRemoteService friends(link);
        EXPECT_EQ(friends.GetPlayerFriendsCount({schema::friends::Friend}), 1);
        EXPECT_EQ(friends.GetPlayerFriendsCount({schema::friends::RequestInitiator}), 1);
        EXPECT_EQ(friends.SearchPlayers("sandfox", 0, 10).size(), 1u);
        EXPECT_EQ(ChatRemoteService(link).GetUnreadChatUsersCount(), 1);

        const schema::inventory::PlayerInventory all = InventoryRemoteService(link).GetPlayerInventory();
        std::map<int32_t, int> toCraft;
        for (const auto& item : all.inventoryitems()) {
            EXPECT_EQ(item.flags(), 2) << "only the gift is new";
            for (const int32_t skin : {11001, 12001, 34001, 48003}) {
                if (item.itemdefinitionid() == skin) ++toCraft[skin];
            }
        }
        EXPECT_EQ(toCraft.size(), 4u);
        EXPECT_GE(toCraft[11001] + toCraft[12001] + toCraft[34001] + toCraft[48003], 10);
        schema::marketplace::GetTradesArgs wanted;
        for (const auto& definition : InventoryRemoteService(link).GetInventoryItemDefinitions())
            wanted.add_itemdefinitionids(definition.id());
        const auto trades = MarketplaceRemoteService(link).GetTrades(wanted);
        EXPECT_GE(trades.size(), 45u);
    }
    std::remove(settings.file.c_str());
}

}  // namespace
}  // namespace game
