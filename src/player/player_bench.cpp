#include <benchmark/benchmark.h>

#include "player/replication/player_snapshot.h"
#include "player/test_players.h"

namespace game {
namespace {

// What the owner does 15 times a second, and what each other client does with it.
void SendAndReceiveOnePlayer(benchmark::State& state) {
    TestPlayers players;
    players.Add("ann", Team::Ct, {});
    players.As("ann", [&] {
        const Ref<PlayerController> player = players.Find("ann");
        PlayerSnapshot received;
        size_t size = 0;
        for (auto _ : state) {
            const std::vector<uint8_t> bytes = WriteRecord(player->GetSnapshot());
            RecordStream stream(bytes);
            stream(received);
            size = bytes.size();
        }
        state.counters["bytes"] = double(size);
    });
}
BENCHMARK(SendAndReceiveOnePlayer)->Unit(benchmark::kMicrosecond);

}  // namespace
}  // namespace game
