#include <benchmark/benchmark.h>

#include "backend/rpc/client_service.h"
#include "backend/rpc/orvex_player_api.h"
#include "backend/services/player_services.h"
#include "backend/services/storage/orvex_storage_service.h"
#include "localbackend/local_back_end.h"

namespace game {
namespace {

// A client of a back end in memory.
struct Player {
    Player() {
        settings.port = 0;
        settings.testToken = "secret";
        backEnd = std::make_unique<BackgroundBackEnd>(settings);
        OrvexPlayerApi::Init("shooter", "1.0", Platform::Android, AddPlayerServices);
        OrvexPlayerApi::Instance().Dns = "127.0.0.1";
        OrvexPlayerApi::Instance().Port = backEnd->Port();
    }
    void SignIn() {
        OrvexPlayerApi::Instance().SignInAsync(std::make_shared<TokenCredential>("secret")).Result();
    }

    Client client;
    Client::Scope scope{client};
    BackEndSettings settings;
    std::unique_ptr<BackgroundBackEnd> backEnd;
};

// With everything that the services load.
void LocalSignIn(benchmark::State& state) {
    Player player;
    for (auto _ : state) {
        player.SignIn();
        state.PauseTiming();
        OrvexPlayerApi::Instance().Disconnect();
        state.ResumeTiming();
    }
}
BENCHMARK(LocalSignIn)->Unit(benchmark::kMillisecond)->UseRealTime();

// A call that changes something, answered when it is committed.
void LocalWriteFile(benchmark::State& state) {
    Player player;
    player.SignIn();
    for (auto _ : state) OrvexStorageService::Instance()->WriteFile("file", {1, 2, 3}).Result();
}
BENCHMARK(LocalWriteFile)->Unit(benchmark::kMicrosecond)->UseRealTime();

}  // namespace
}  // namespace game
