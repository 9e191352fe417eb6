#include <benchmark/benchmark.h>

#include "engine/base/allocations_bench.h"
#include "player/movement/test_walker.h"

namespace game {
namespace {

// One player who runs, jumps and crouches among boxes: movement, and what the animator is told of it.
void MoveOnePlayer(benchmark::State& state) {
    Client client;
    const Client::Scope scope(client);
    Loop::Step(TestWalker::frame);
    TestWalker::Box({-100, -1, -100}, {100, 0, 100});
    for (int i = 0; i < 100; ++i) {
        const Vector3 low{float(i % 10 - 5) * 4, 0, float(i / 10 - 5) * 4};
        TestWalker::Box(low, low + Vector3(1, 0.2f, 1));
    }
    TestWalker walker;
    int frame = 0;
    const auto step = [&] {
        ++frame;
        const MovementInputs inputs{frame / 100 % 2 ? 1.0f : -1.0f, frame / 200 % 2 ? 1.0f : -1.0f,
                                    frame % 300 > 250, frame % 120 == 0};
        walker.time += TestWalker::frame;
        walker.movement->ExecuteCommands(inputs, TestWalker::frame, walker.time);
    };
    for (int i = 0; i < 1000; ++i) step();
    const uint64_t before = AllocationCount();
    for (auto _ : state) step();
    state.counters["allocations"] = double(AllocationCount() - before) / double(state.iterations());
}
BENCHMARK(MoveOnePlayer)->Unit(benchmark::kMicrosecond);

// What every other client does for them in each frame.
void PlayBackOnePlayer(benchmark::State& state) {
    Client client;
    const Client::Scope scope(client);
    Loop::Step(TestWalker::frame);
    TestWalker own;
    TestWalker shown({50, 0, 0});
    MovementSnapshot legs[2]{own.movement->GetSnapshot()};
    MecanimSnapshot body[2]{own.mecanim->GetSnapshot()};
    own.Walk({0, 1}, 0.1f);
    legs[1] = own.movement->GetSnapshot();
    body[1] = own.mecanim->GetSnapshot();
    legs[1].time = body[1].time = 0.1f;
    MovementInterpolator legsBetween;
    MecanimInterpolator bodyBetween;
    float t = 0;
    const auto step = [&] {
        t = t > 1 ? 0 : t + 0.15f;
        shown.mecanim->SetSnapshot(bodyBetween.Interpolate(body[0], body[1], t));
        shown.movement->SetSnapshot(legsBetween.Interpolate(legs[0], legs[1], t));
    };
    for (int i = 0; i < 100; ++i) step();
    const uint64_t before = AllocationCount();
    for (auto _ : state) step();
    state.counters["allocations"] = double(AllocationCount() - before) / double(state.iterations());
}
BENCHMARK(PlayBackOnePlayer)->Unit(benchmark::kMicrosecond);

}  // namespace
}  // namespace game
