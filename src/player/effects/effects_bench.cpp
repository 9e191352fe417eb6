#include <benchmark/benchmark.h>

#include "core/world/main_camera.h"
#include "engine/base/allocations_bench.h"
#include "engine/base/client.h"
#include "engine/base/log.h"
#include "engine/objects/loop.h"
#include "engine/platform/window.h"
#include "engine/render/camera.h"
#include "engine/render/draw_count.h"
#include "engine/sound/sound.h"
#include "player/effects/bullet_trace_emitter.h"
#include "player/effects/effects_emitters.h"
#include "player/effects/muzzle_flash_emitter.h"
#include "player/effects/surface_impacts_emitter.h"
#include "player/occlusion/occlusion_camera.h"
#include "player/view_mode.h"

namespace game {
namespace {

// Ten rifles in sight that fire ten times a second each, or not at all. Tells what their effects add to a
// frame: time of the main thread, calls to the device, memory taken. Drawing is included, by a device in
// software.
void TenRifles(benchmark::State& state) {
    const bool fire = state.range(0) == 1;
    Client client;
    const Client::Scope scope(client);
    Log::SetEnabled(false);
    std::unique_ptr<Window> window;
    if (state.range(1) == 1)
        window = std::make_unique<Window>(
            Window::Settings{.title = "", .width = 320, .height = 180, .offscreen = true});
    const Ref<Camera> camera = Object::MakeWith<Camera>("Camera");
    camera->GetObject().Add<MainCamera>();
    camera->GetObject().Add<OcclusionCamera>();
    for (const char* bank : {"Game", "Weapons"}) Sound::LoadBank(bank);
    Sound::WaitForBanks();
    EffectsEmitters::Init(camera);
    std::vector<Ref<Object>> muzzles;
    for (int i = 0; i < 10; ++i) {
        muzzles.push_back(Object::Make("Muzzle"));
        muzzles.back()->SetPosition({float(i) - 5, -1, 12});
    }
    const SurfaceType surfaces[] = {SurfaceType::Plaster, SurfaceType::Wood, SurfaceType::Metal,
                                    SurfaceType::Ground};
    int frame = 0;
    const auto step = [&] {
        for (int i = 0; fire && i < 10; ++i) {
            if ((frame + i) % 6 != 0) continue;
            const Vector3 end{float(i) - 5, 1, 30};
            MuzzleFlashEmitter::Instance()->Emit(MuzzleFlashType::PistolType1, *muzzles[i], false);
            SurfaceImpactsEmitter::Instance()->Emit(WeaponId::AKR, {{end, {0, 0, -1}, surfaces[i % 4]}},
                                                    ViewMode::TPS, 1);
            BulletTraceEmitter::Instance()->Emit(muzzles[i]->Position(), end, BulletTraceType::Rifle, true,
                                                 false, 1);
        }
        ++frame;
        Loop::Step(1.0f / 60);
    };
    for (int i = 0; i < 60; ++i) step();
    const uint64_t before = AllocationCount();
    for (auto _ : state) step();
    state.counters["allocations"] =
        benchmark::Counter(double(AllocationCount() - before), benchmark::Counter::kAvgIterations);
    state.counters["calls"] = DrawCount::LastFrame().calls;
}
BENCHMARK(TenRifles)->ArgNames({"fire", "drawn"})->Args({0, 0})->Args({1, 0})->Args({0, 1})->Args({1, 1});

}  // namespace
}  // namespace game
