#include <benchmark/benchmark.h>

#include "engine/base/allocations_bench.h"
#include "player/aim/aim_controller.h"
#include "player/camera/arms_animation_controller.h"
#include "player/camera/player_fps_camera.h"
#include "player/test_players.h"
#include "player/weaponry_controller.h"

namespace game {
namespace {

// One frame of a player who looks about with a rifle: aim, the bent body, and in first person the cameras.
void LookAbout(benchmark::State& state, bool throughTheirEyes) {
    TestPlayers players;
    players.Add("ann", Team::Ct, {});
    players.As("ann", [&] {
        const Ref<PlayerController> ann = players.Find("ann");
        ann->WeaponryController()->SetWeapon(WeaponId::AKR12, WeaponSetMode::SetAndTake);
        if (throughTheirEyes) {
            ann->SetMainCamera(Camera::Main());
            ann->SetFpsCamera(Assets::Load<Object>("Camera/FpsCamera")->Clone()->Find<Camera>());
            ann->SetFPSView();
        }
    });
    players.Run(1);
    players.As("ann", [&] {
        const Ref<PlayerController> ann = players.Find("ann");
        const PlayerInputMessage turn{AimInputMode::DeltaAngle, {}, {0.1f, 1}};
        float time = ann->LocalTime();
        const auto step = [&] {
            time += 0.016f;
            ann->AimController()->ExecuteCommands(turn, 0.016f, time);
            ann->AimController()->OnAnimatorUpdated();
            ann->ArmsAnimController()->OnLateUpdate();
            if (throughTheirEyes) PlayerFPSCamera::Instance()->OnFrame();
        };
        for (int i = 0; i < 300; ++i) step();
        const uint64_t before = AllocationCount();
        for (auto _ : state) step();
        state.counters["allocations"] = double(AllocationCount() - before) / double(state.iterations());
    });
}
void LookAboutFirstPerson(benchmark::State& state) {
    LookAbout(state, true);
}
void LookAboutThirdPerson(benchmark::State& state) {
    LookAbout(state, false);
}
BENCHMARK(LookAboutFirstPerson)->Unit(benchmark::kMicrosecond);
BENCHMARK(LookAboutThirdPerson)->Unit(benchmark::kMicrosecond);

}  // namespace
}  // namespace game
