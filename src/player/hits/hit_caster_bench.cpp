/*
 * Measures the time and the memory allocations of one penetrating cast in a full level. The town,
 * the board and the people are set up once. Each round then shifts the people and steps the loop
 * with the clock paused, so that the measured time is that of CastHits and of freeing its result.
 */
#include <benchmark/benchmark.h>

#include "engine/assets/assets.h"
#include "engine/base/allocations_bench.h"
#include "engine/base/client.h"
#include "engine/objects/loop.h"
#include "engine/physics/box_collider.h"
#include "player/hits/damage_calculator.h"
#include "player/hits/hit_caster.h"
#include "player/hits/test_target.h"

namespace game {
namespace {

// A bullet down the street of the town, through a board and three of ten people who have just moved. It must
// cost less than 50 microseconds.
void ShotWithPenetration(benchmark::State& state) {
    Client client;
    const Client::Scope scope(client);
    Assets::Load<Object>("Levels/Sandstone/Town")->Clone();
    const Ref<Object> board = Object::Make("Board");
    board->SetTag(SurfaceTypeTags::GetTag(SurfaceType::ThinWood));
    board->SetLayer(Layers::Bullet);
    board->SetPosition({0, 1, -10});
    board->Add<BoxCollider>()->SetSize({2, 2, 0.1f});
    std::vector<Ref<PlayerHitController>> people;
    // Three columns at x = -1.8, 0 and 1.8. The bullet flies along x = 0, where numbers 1, 4 and 7
    // stand at z = -6.3, -1.2 and 3.9.
    for (int i = 0; i < 10; ++i) {
        people.push_back(
            MakeTarget({float(i % 3) * 1.8f - 1.8f, 0, float(i) * 1.7f - 8},
                       Assets::Load<PlayerHitboxConfig>("Player/PlayerHitboxConfig"),
                       Assets::Load<BipedMap>("Characters/Ct/Blue")->GetObject().Clone()->Find<BipedMap>()));
    }
    const DamageCalculator damage(100, 70, 10, DamageValues());
    size_t hits = 0;
    size_t marks = 0;
    uint64_t allocations = 0;
    float step = 0.001f;
    for (auto _ : state) {
        state.PauseTiming();
        // The sign flips each round, so people swing by a millimetre and don't drift out of the
        // line of fire.
        step = -step;
        for (const Ref<PlayerHitController>& person : people)
            person->Transform().SetPosition(person->Transform().Position() + Vector3(step, 0, 0));
        Loop::Step(0.02f);
        // Read while the clock is still paused, so that the counting costs no measured time.
        const uint64_t before = AllocationCount();
        state.ResumeTiming();
        const HitCastResult result =
            HitCaster::CastHits({0, 1.35f, -13}, Vector3::Forward, HitCaster::DefaultRange, damage);
        allocations += AllocationCount() - before;
        hits = result.PlayerHits.size();
        marks = result.SurfaceHits.size();
    }
    // Hits and marks are those of the last round and show whether the bullet still meets what it
    // should; allocations are the average over all rounds.
    state.counters["hits"] = double(hits);
    state.counters["marks"] = double(marks);
    state.counters["allocations"] = double(allocations) / double(state.iterations());
}
BENCHMARK(ShotWithPenetration)->Unit(benchmark::kMicrosecond);

}  // namespace
}  // namespace game
