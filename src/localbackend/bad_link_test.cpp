#include <netinet/in.h>
#include <sys/socket.h>
#include <unistd.h>

#include <random>

#include "backend/services/friends/orvex_friends_service.h"
#include "backend/services/inventory/orvex_inventory_service.h"
#include "backend/services/marketplace/orvex_marketplace_service.h"
#include "backend/services/matchmaking/orvex_matchmaking_service.h"
#include "backend/services/messages/orvex_messages_service.h"
#include "backend/services/player/orvex_player_service.h"
#include "backend/services/stats/orvex_player_stats_service.h"
#include "backend/services/storage/orvex_storage_service.h"
#include "localbackend/test_players.h"

namespace game {
namespace {

using std::chrono::milliseconds;
using std::chrono::steady_clock;

// A way to the back end that can be cut.
class BadLink {
public:
    explicit BadLink(int target) : target(target) {
        sockaddr_in address = Loopback(0);
        socklen_t size = sizeof(address);
        bind(listener, reinterpret_cast<sockaddr*>(&address), size);
        listen(listener, 8);
        getsockname(listener, reinterpret_cast<sockaddr*>(&address), &size);
        port = ntohs(address.sin_port);
        accepting = std::thread([this] { Accept(); });
    }
    ~BadLink() {
        shutdown(listener, SHUT_RDWR);
        accepting.join();
        Cut();
        for (std::thread& thread : threads) thread.join();
        for (const int end : ends) close(end);
        close(listener);
    }
    int Port() const { return port; }
    void Cut() {
        const std::lock_guard lock(mutex);
        for (const int end : ends) shutdown(end, SHUT_RDWR);
    }

private:
    static sockaddr_in Loopback(int port) {
        sockaddr_in address{};
        address.sin_family = AF_INET;
        address.sin_port = htons(uint16_t(port));
        address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
        return address;
    }
    void Accept() {
        for (;;) {
            const int client = accept(listener, nullptr, nullptr);
            if (client < 0) return;
            const int server = socket(AF_INET, SOCK_STREAM, 0);
            const sockaddr_in address = Loopback(target);
            connect(server, reinterpret_cast<const sockaddr*>(&address), sizeof(address));
            const std::lock_guard lock(mutex);
            ends.insert(ends.end(), {client, server});
            threads.emplace_back([=] { Pass(client, server); });
            threads.emplace_back([=] { Pass(server, client); });
        }
    }
    static void Pass(int from, int to) {
        char bytes[4096];
        ssize_t size = 0;
        while ((size = recv(from, bytes, sizeof(bytes), 0)) > 0) {
            // The socket waits until it has taken all.
            if (send(to, bytes, size_t(size), MSG_NOSIGNAL) != size) break;
        }
        shutdown(from, SHUT_RDWR);
        shutdown(to, SHUT_RDWR);
    }

    const int target;
    const int listener = socket(AF_INET, SOCK_STREAM, 0);
    int port = 0;
    std::thread accepting;
    std::mutex mutex;
    std::vector<int> ends;
    std::vector<std::thread> threads;
};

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
