#include <benchmark/benchmark.h>

#include "engine/base/allocations_bench.h"
#include "player/occlusion/player_occlusion_controller.h"
#include "player/player_snapshot.h"
#include "player/test_players.h"
#include "player/weapons/weaponry_controller.h"

namespace game {
namespace {

PlayerInputs InputsAt(int frame, int player, bool shoots) {
    PlayerInputs inputs;
    const int phase = frame + player * 37;
    inputs.Vertical = phase / 100 % 2 ? 1.0f : -1.0f;
    inputs.Horizontal = phase / 150 % 3 - 1.0f;
    inputs.Jump = phase % 120 == 0;
    inputs.Crouch = phase % 400 > 350;
    inputs.AimDelta = {phase % 40 < 20 ? 0.3f : -0.3f, 1.5f};
    inputs.Fire = shoots && phase % 90 < 45;
    return inputs;
}

// A frame of one client in a match of ten who run and, if asked, shoot: their own player and nine others.
void FrameOfTen(benchmark::State& state) {
    constexpr int count = 10;
    TestPlayers players;
    std::vector<std::string> names;
    for (int i = 0; i < count; ++i) {
        names.push_back("p" + std::to_string(i));
        // On one side, so that all live to the end.
        players.Add(names[i], Team::Ct, {float(i % 5) * 3 - 6, 0, float(i / 5) * 6 + 3});
        players.As(names[i], [&] {
            players.Find(names[i])->WeaponryController()->SetWeapon(WeaponId::AKR, WeaponSetMode::SetAndTake);
        });
    }
    const bool shoots = state.range(0) != 0;
    int frame = 0;
    uint64_t allocations = 0;
    for (auto _ : state) {
        ++frame;
        for (int i = 0; i < count; ++i) players.inputs[names[i]] = InputsAt(frame, i, shoots);
        players.room.network.Advance(16);
        for (int i = 1; i < count; ++i) players.As(names[i], [] { Loop::Step(0.016f); });
        players.As(names[0], [&] {
            const uint64_t before = AllocationCount();
            const auto start = std::chrono::steady_clock::now();
            Loop::Step(0.016f);
            state.SetIterationTime(
                std::chrono::duration<double>(std::chrono::steady_clock::now() - start).count());
            allocations += AllocationCount() - before;
        });
    }
    state.counters["allocations"] = double(allocations) / double(state.iterations());
    players.As(names[0], [&] {
        int visible = 0;
        for (const auto& [number, player] : PlayerManager::Instance()->RemotePlayers())
            visible += player->PlayerOcclusionController()->IsVisible();
        state.counters["visible"] = visible;
    });
}
BENCHMARK(FrameOfTen)
    ->ArgName("shooting")
    ->Arg(0)
    ->Arg(1)
    ->Iterations(600)
    ->UseManualTime()
    ->Unit(benchmark::kMillisecond);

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
