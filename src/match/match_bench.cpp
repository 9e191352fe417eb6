#include <benchmark/benchmark.h>

#include "core/rooms/photon_network_extension.h"
#include "engine/base/allocations_bench.h"
#include "match/match_sample.h"
#include "matchdata/game_state_id.h"
#include "matchdata/player_properties_extensions.h"
#include "matchdata/room_properties_extensions.h"
#include "room/test_room.h"

namespace game {
namespace {

// One player alone in the middle of a match, with all the properties that a player has.
class MatchBench {
public:
    MatchBench() {
        Guest& guest = room.AddConnected("ann");
        scope.emplace(guest.client);
        Log::SetEnabled(false);
        // What the test's guest writes down takes longer than the change itself.
        RoomClient::Current().Callbacks.Clear();
        RoomClient::Current().Callbacks.Add(&PhotonNetworkExtension::Deliver);
        mode = SampleMatch::Begin();
        RoomClient::Current().JoinOrCreateRoom("A", {});
        room.Until(
            [&] { return mode->GetCurrentState() && mode->GetCurrentStateId() == GameStateId::Playing; });
        player = RoomClient::Current().LocalPlayer();
        player.SetProperties({{"uid", "4e12"},
                              {"badgeId", 7},
                              {"bot", false},
                              {"from_lobby", true},
                              {"team", uint8_t(1)},
                              {"ping", 40},
                              {"money", 800},
                              {"assists", 1},
                              {"death", 2},
                              {"score", 12},
                              {"kills", 3}});
        current = RoomClient::Current().CurrentRoom();
    }

    TestRoom room;
    std::optional<Client::Scope> scope;
    Ref<SampleMatch> mode;
    RoomPlayer player;
    std::shared_ptr<Room> current;
};

void ReadMatchProperty(benchmark::State& state) {
    MatchBench match;
    for (auto _ : state) benchmark::DoNotOptimize(PlayerPropertiesExtensions::GetKills(match.player));
}
BENCHMARK(ReadMatchProperty);

// Into the table that a state publishes.
void WriteMatchProperty(benchmark::State& state) {
    MatchBench match;
    RoomTable batch;
    double time = 0;
    for (auto _ : state) RoomPropertiesExtensions::SetTime(batch, ++time);
}
BENCHMARK(WriteMatchProperty);

// Own changes are told here and sent to the room: the server answers all thousand of them at once.
void PublishMatchProperty(benchmark::State& state) {
    MatchBench match;
    int count = 0;
    for (auto _ : state) {
        PlayerPropertiesExtensions::AddScore(match.player, 1);
        if (++count % 1000 != 0) continue;
        state.PauseTiming();
        match.room.Run(200);
        state.ResumeTiming();
    }
}
BENCHMARK(PublishMatchProperty);

// One step of a timed state that goes on.
void StepStateMachine(benchmark::State& state) {
    MatchBench match;
    GameStateMachine machine(GameStateRouter::Create(1, [] { return uint8_t(1); }), match.mode);
    std::string story;
    machine.AddState(std::make_shared<SamplePhase>(1, 1000000, story));
    machine.GoTo(1);
    machine.Update();
    const uint64_t before = AllocationCount();
    for (auto _ : state) machine.Update();
    state.counters["allocations"] =
        benchmark::Counter(double(AllocationCount() - before), benchmark::Counter::kAvgIterations);
}
BENCHMARK(StepStateMachine);

}  // namespace
}  // namespace game
