/*
 * Measures the cost of carried weapons: switching them on the player's own client, playing their
 * snapshots back, and preparing all of them for a match. The first two share a player set up once
 * outside the timing, and also report allocations per step. The third builds everything anew in
 * each iteration.
 */
#include <benchmark/benchmark.h>

#include "core/assets/resource_paths.h"
#include "engine/base/allocations_bench.h"
#include "player/drops/weapon_drop_parameters.h"
#include "player/drops/weapon_drop_pool.h"
#include "player/test_players.h"
#include "player/weaponry_controller.h"
#include "player/weapons/weapon_asset_names.h"
#include "player/weapons/weaponry_interpolator.h"

namespace game {
namespace {

// A player with two weapons given on top of what they spawn with. The two seconds of frames at the
// end keep the start of the life and the giving out of the measurement.
struct ArmedPlayer {
    ArmedPlayer() {
        players.Add("ann", Team::Ct, {0, 0, 0});
        players.As("ann", [&] {
            weapons = players.Find("ann")->WeaponryController();
            weapons->SetWeapon(WeaponId::AKR, WeaponSetMode::SetAndTake);
            weapons->SetWeapon(WeaponId::G22, WeaponSetMode::SetAndTake);
        });
        players.Run(2);
    }
    TestPlayers players;
    Ref<WeaponryController> weapons;
};

template <class F>
void Measure(benchmark::State& state, F&& step) {
    // These untimed steps come before the first count, so memory that is allocated once and then
    // reused doesn't show up in the average.
    for (int i = 0; i < 300; ++i) step();
    const uint64_t before = AllocationCount();
    for (auto _ : state) step();
    state.counters["allocations"] = double(AllocationCount() - before) / double(state.iterations());
}

// Carrying three weapons, and taking another one in hand twice a second; every second they are hidden and
// shown.
void SwitchWeapons(benchmark::State& state) {
    ArmedPlayer ann;
    ann.players.As("ann", [&] {
        int frame = 0;
        Measure(state, [&] {
            ++frame;
            WeaponryInputs inputs;
            // Frame 30 asks for slot 2, frame 60 for slot 3, frame 90 for slot 1; in the frames
            // between, Slot keeps its default. With 16 ms a frame, that is a request every 0.48 s.
            if (frame % 30 == 0) inputs.Slot = frame / 30 % 3 + 1;
            // Shown at frame 15, hidden at 75, shown again at 135: halfway between two requests
            // for a slot, so the two never fall into one frame.
            if (frame % 60 == 15) ann.weapons->SetWeaponsVisible(frame % 120 < 60);
            ann.weapons->ExecuteCommands(inputs, 0.016f, 10 + float(frame) * 0.016f);
            ann.weapons->OnAnimatorStateSet();
        });
    });
}
BENCHMARK(SwitchWeapons)->Unit(benchmark::kMicrosecond);

// What every other client does for them in each frame.
void PlayBackWeapons(benchmark::State& state) {
    ArmedPlayer ann;
    ann.players.As("ann", [&] {
        // A copy, because GetSnapshot returns a reference to a member that its next call
        // overwrites.
        const WeaponrySnapshot from = ann.weapons->GetSnapshot();
        WeaponrySnapshot to = from;
        to.time += 0.066f;
        WeaponryInterpolator between;
        float t = 0;
        Measure(state, [&] {
            // Runs through 0.25, 0.5, 0.75, 1, 1.25 and 0, so one step in six lies beyond the
            // later snapshot.
            t = t > 1 ? 0 : t + 0.25f;
            ann.weapons->SetSnapshot(between.Interpolate(from, to, t));
        });
    });
}
BENCHMARK(PlayBackWeapons)->Unit(benchmark::kMicrosecond);

// The start of a match of five against five: everything that can be held, and can lie about.
void PrepareWeapons(benchmark::State& state) {
    for (auto _ : state) {
        // The timer isn't paused, so making this client and tearing everything down at the end of
        // the iteration count too.
        Client client;
        const Client::Scope scope(client);
        Sound::LoadBank("Weapons");
        InventoryManager::Init();
        const std::vector<Ref<WeaponParameters>> weapons = WeaponAssetNames::GetBaseWeaponParameters();
        WeaponManager::Instance()->Init(weapons, 5);
        const auto parameters = Assets::Load<WeaponDropParameters>(ResourcePaths::WeaponDropParametersPath);
        const WeaponDropPool pool(weapons, 5, parameters, Object::Make("drops"));
    }
}
BENCHMARK(PrepareWeapons)->Unit(benchmark::kMillisecond);

}  // namespace
}  // namespace game
