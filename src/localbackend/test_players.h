#pragma once

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <chrono>
#include <memory>
#include <string>
#include <thread>

#include "backend/rpc/client_service.h"
#include "backend/rpc/orvex_player_api.h"
#include "backend/services/clans/orvex_clan_service.h"
#include "backend/services/fake_back_end.h"
#include "backend/services/player_services.h"
#include "engine/base/main_queue.h"
#include "localbackend/local_back_end.h"

namespace game {

inline BackEndSettings TestBackEnd() {
    BackEndSettings settings;
    settings.port = 0;
    settings.testToken = "secret";
    settings.gameServerKey = "server key";
    return settings;
}

// One whole client with all services, signed in to a back end. Several live beside each other:
//
//     TestPlayer alice(backEnd.Port(), "alice"), bob(backEnd.Port(), "bob");
//     alice.Do([&] { return OrvexFriendsService::Instance()->SendFriendRequest(bob.Id()); });
//     bob.WaitUntil([&] { return heard > 0; });
class TestPlayer {
public:
    TestPlayer(int port, const std::string& name)
        : TestPlayer(port, std::make_shared<TokenCredential>("secret." + name)) {}
    TestPlayer(int port, std::shared_ptr<ICredential> credential) {
        Client::Scope scope(client);
        Logger::SetStream(log);
        OrvexPlayerApi::SetTempPath(testing::TempDir());
        // The game itself has no screen for clans yet, and so no service.
        OrvexPlayerApi::Init("shooter", "1.0", Platform::Android, [](OrvexPlayerApi& api) {
            AddPlayerServices(api);
            api.AddService<OrvexClanService>(api.ClientService());
        });
        OrvexPlayerApi& api = OrvexPlayerApi::Instance();
        api.Dns = api.Ip = "127.0.0.1";
        api.Port = port;
        api.SignInAsync(std::move(credential)).Result();
    }

    // Ends the connection: nothing arrives from then on.
    void Disconnect() {
        Client::Scope scope(client);
        OrvexPlayerApi::Instance().Disconnect();
    }

    // The connection, for remote services without a client of their own.
    RpcClient& Connection() {
        Client::Scope scope(client);
        return OrvexPlayerApi::Instance().ClientService();
    }

    // Runs an operation that gives a task as this player, and gives its result.
    template <class F>
    auto Do(F operation) {
        Client::Scope scope(client);
        return operation().Result();
    }
    // Runs an operation that answers at once as this player, and gives its result.
    template <class F>
    auto Ask(F question) {
        Client::Scope scope(client);
        return question();
    }
    // Runs the player's main thread until the condition holds; false after 10 s.
    template <class F>
    bool WaitUntil(F holds) {
        Client::Scope scope(client);
        const auto deadline = std::chrono::steady_clock::now() + std::chrono::seconds(10);
        for (;;) {
            client.Queue().Run();
            if (holds()) return true;
            if (std::chrono::steady_clock::now() > deadline) return false;
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        }
    }

    // What went wrong in the client since the last time: events that it couldn't handle, mostly.
    std::vector<std::string> Errors() { return log->Take(); }

private:
    const std::shared_ptr<LogLines> log = std::make_shared<LogLines>();
    Client client;
};

}  // namespace game
