/*
 * Measures the time and the allocations of a whole loop step in a scene with occludees and
 * occluders. The scene is built, judged and stepped once before counting begins, so that the work
 * of the first frame stays out of the figures.
 */
#include <benchmark/benchmark.h>

#include "engine/base/allocations_bench.h"
#include "engine/base/client.h"
#include "engine/objects/loop.h"
#include "engine/physics/box_collider.h"
#include "player/occlusion/object_occlusion_controller.h"
#include "player/occlusion/occluder.h"
#include "player/occlusion/occlusion_camera.h"
#include "player/occlusion/occlusion_control.h"

namespace game {
namespace {

// A frame in which ten objects are judged, of which half are hidden, behind 150 occluders.
void TenOccludees(benchmark::State& state) {
    Client client;
    const Client::Scope scope(client);
    Object::MakeWith<Camera>("Camera")->GetObject().Add<OcclusionCamera>();
    for (int i = 0; i < 150; ++i) {
        const Ref<Occluder> box = Object::MakeWith<Occluder>("Occluder");
        // Ten rows of fifteen, 4 apart: x runs from -45 to 11 and z from 20 to 56.
        box->GetObject().SetPosition({float(i % 15) * 4 - 45, 0, 20 + float(i / 15) * 4});
    }
    for (int i = 0; i < 10; ++i) {
        const Ref<BoxCollider> body = Object::MakeWith<BoxCollider>("Body");
        // The first five stand at z 10, before the nearest row of occluders; the others stand at
        // 40, with several rows ahead of them.
        body->GetObject().SetPosition({float(i % 5), 0, i < 5 ? 10.0f : 40.0f});
        const Ref<ObjectOcclusionController> occludee = body->GetObject().Add<ObjectOcclusionController>();
        occludee->PreInitialize();
        OcclusionControl::Instance()->Register(occludee);
        occludee->Initialize(true);
    }
    Loop::Step(0);
    const uint64_t before = AllocationCount();
    for (auto _ : state) Loop::Step(1.0f / 60);
    // The flag divides the total by the number of iterations, which gives allocations per step.
    state.counters["allocations"] =
        benchmark::Counter(double(AllocationCount() - before), benchmark::Counter::kAvgIterations);
}
BENCHMARK(TenOccludees);

}  // namespace
}  // namespace game
