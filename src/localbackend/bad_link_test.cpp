#include <random>

#include "backend/services/friends/orvex_friends_service.h"
#include "backend/services/inventory/orvex_inventory_service.h"
#include "backend/services/marketplace/orvex_marketplace_service.h"
#include "backend/services/matchmaking/orvex_matchmaking_service.h"
#include "backend/services/messages/orvex_messages_service.h"
#include "backend/services/player/orvex_player_service.h"
#include "backend/services/stats/orvex_player_stats_service.h"
#include "backend/services/storage/orvex_storage_service.h"
#include "localbackend/bad_link.h"
#include "localbackend/test_players.h"

namespace game {
namespace {

using std::chrono::milliseconds;
using std::chrono::steady_clock;

TEST(BadLinkTest, APlayerWhoseLinkBreaksAgainAndAgainGoesOn) {
    const BackgroundBackEnd backEnd{TestBackEnd()};
    TestPlayer bob(backEnd.Port(), "bob");
    const std::string bobId = bob.Ask([] { return OrvexPlayerService::Instance()->Player.Get()->Id; });
    BadLink link(backEnd.Port());
    TestPlayer alice(link.Port(), "alice");

    std::mt19937 random(7);
    const std::function<Task<>()> things[] = {
        [&] { return OrvexPlayerService::Instance()->SetName("alice" + std::to_string(random() % 9)); },
        [] { return OrvexStorageService::Instance()->WriteFile("file", {1, 2}); },
        [] { return OrvexMatchmakingService::Instance()->LeaveLobby(); },
        [] { return OrvexMatchmakingService::Instance()->SetLobbyName("party"); },
        [] { return OrvexMatchmakingService::Instance()->SendLobbyChatMsg("hello"); },
        [&] { return OrvexMatchmakingService::Instance()->InviteMemberToLobby(bobId); },
        [&] { return OrvexFriendsService::Instance()->SendFriendRequest(bobId); },
        [] { return OrvexInventoryService::Instance()->UpdateChangedProperties(); },
        [] { return OrvexPlayerStatsService::Instance()->StoreStats(); },
        [] { return OrvexMarketplaceService::Instance()->SubscribeToTrades(); },
        [] {
            return OrvexPlayerApi::Instance().Async([] {
                const auto lobby =
                    OrvexMatchmakingService::Instance()->CreateLobby("party", OrvexLobbyType::Public, 5, 2);
                lobby.Wait();
                lobby.Failure();
            });
        },
    };
    std::vector<Task<>> running;
    Task<> reconnecting;
    int reconnected = 0;
    // One frame of the game.
    const auto step = [&](bool begin) {
        if (reconnecting.IsCompleted()) {
            reconnected += !reconnecting.IsFaulted();
            reconnecting = {};
        }
        OrvexPlayerApi& api = OrvexPlayerApi::Instance();
        if (!reconnecting && !api.IsConnectedAndReady()) reconnecting = api.ReconnectAsync();
        std::erase_if(running, [](const Task<>& task) { return task.IsFaulted() || task.IsCompleted(); });
        if (begin && running.size() < 20) running.push_back(things[random() % std::size(things)]());
        OrvexMatchmakingService::Instance()->IsLobbyOwner();
        OrvexMarketplaceService::Instance()->GetOpenRequests();
        OrvexInventoryService::Instance()->GetInventoryItems();
        OrvexMessagesService::Instance()->GetChats();
        return api.IsConnectedAndReady() && !reconnecting && running.empty();
    };
    const auto end = steady_clock::now() + std::chrono::seconds(3);
    auto nextCut = steady_clock::now();
    alice.WaitUntil([&] {
        if (steady_clock::now() > nextCut) {
            link.Cut();
            nextCut = steady_clock::now() + milliseconds(random() % 200);
        }
        step(true);
        return steady_clock::now() > end;
    });
    EXPECT_TRUE(alice.WaitUntil([&] { return step(false); }));
    EXPECT_GT(reconnected, 0);
    EXPECT_EQ(alice.Do([] { return OrvexStorageService::Instance()->ReadFileFromServer("file"); })->size(),
              2u);
}

}  // namespace
}  // namespace game
