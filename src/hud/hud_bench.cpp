#include <benchmark/benchmark.h>

#include "core/rooms/photon_network_extension.h"
#include "core/routine_await_bridge.h"
#include "engine/base/task.h"
#include "engine/render/camera.h"
#include "engine/widgets/canvas.h"
#include "engine/widgets/input.h"
#include "hud/boards/team_game_stats_view.h"
#include "hud/game_buttons.h"
#include "hud/game_hud.h"
#include "hud/game_logs_view.h"
#include "hud/hud_view.h"
#include "hud/player_controls.h"
#include "hud/player_marker_presenter.h"
#include "hud/radar/radar_view.h"
#include "matchdata/avatar_support.h"
#include "modes/level_definition.h"
#include "modes/level_definitions.h"
#include "player/drops/weapon_marker_presenter.h"
#include "player/markers/marker_controls.h"
#include "player/test_players.h"
#include "player/weaponry_controller.h"

namespace game {
namespace {

// One client of a match of ten, with all that is shown while they play.
class Match {
public:
    Match() {
        for (int i = 0; i < 10; ++i)
            players.Add("player" + std::to_string(i), i % 2 ? Team::Tr : Team::Ct, {float(i) - 5, 0, 4});
        const Task<> made = players.As(name, [&] {
            Log::SetEnabled(false);
            AvatarSupport::Instance()->Init(10);
            PlayerManager::Instance()->StartRoutine(RadarManager::Instantiate());
            return Make(Ref<Object>(&Object::MakeWith<Canvas>("Canvas")->GetObject()));
        });
        players.room.Until([&] { return made.IsCompleted(); });
        made.Wait();
        players.As(name, [&] {
            const Ref<GameHud>& hud = GameHud::Instance();
            const Ref<RadarView> radar = hud->GetView<RadarView>();
            radar->Init(LevelDefinitions::GetLevel("Sandstone")->Schema(), 10);
            hud->GetView<TeamGameStatsView>()->Show();
            hud->GetView<GameLogsView>()->Show();
            for (int i = 0; i < 3; ++i)
                hud->GetView<GameLogsView>()->Log("somebody has joined the terrorists");
            PlayerControls::Instance()->HudView()->RegisterHud(radar);
            const Ref<PlayerController> self = players.Find(name);
            self->WeaponryController()->SetWeapon(WeaponId::AKR, WeaponSetMode::SetAndTake);
            self->SetMainCamera(Camera::Main());
            PlayerControls::Instance()->SetPlayerController(self);
        });
        players.inputs.erase(name);
        players.Run(0.5f);
    }
    static Task<> Make(Ref<Object> canvas) {
        co_await GameHud::CreateInstance(canvas, "GameHud");
        co_await GameButtons::CreateInstance(canvas);
        co_await PlayerControls::CreateInstance(canvas);
        co_await GameHud::Instance()->Init();
        co_await GameButtons::Instance()->Init();
        co_await MarkerControls::CreateInstance(canvas);
        MarkerControls::Instance()->Initialize(
            {std::make_shared<PlayerMarkerPresenter>(), std::make_shared<WeaponMarkerPresenter>()},
            Camera::Main());
    }

    const std::string name = "player0";
    TestPlayers players;
};

// A frame of that client, while everybody runs in circles. What the second run takes less is the price of the
// HUD.
void HudOfAMatch(benchmark::State& state) {
    Match match;
    TestPlayers& players = match.players;
    players.As(match.name, [&] {
        Input::FeedKey(Key::W, true);
        if (state.range(0)) return;
        for (const Ref<Component>& part : std::initializer_list<Ref<Component>>{
                 GameHud::Instance(), GameButtons::Instance(), MarkerControls::Instance(),
                 PlayerControls::Instance()->HudView()})
            part->GetObject().SetActive(false);
    });
    for (auto& [name, inputs] : players.inputs) inputs.Vertical = 1;
    for (auto _ : state) {
        for (auto& [name, inputs] : players.inputs) inputs.AimDelta.y = 2;
        players.room.network.Advance(16);
        for (const auto& guest : players.room.guests) {
            guest->Do([&](RoomClient&) {
                if (guest->name == match.name) Input::FeedMouseMovement({8, 0});
                const auto start = std::chrono::steady_clock::now();
                Loop::Step(0.016f);
                const std::chrono::duration<double> time = std::chrono::steady_clock::now() - start;
                if (guest->name == match.name) state.SetIterationTime(time.count());
            });
        }
    }
    players.As(match.name, [&] {
        state.counters["players"] = double(PlayerManager::Instance()->RemotePlayers().size());
    });
}
BENCHMARK(HudOfAMatch)
    ->ArgName("shown")
    ->Arg(1)
    ->Arg(0)
    ->Iterations(600)
    ->UseManualTime()
    ->Unit(benchmark::kMicrosecond);

}  // namespace
}  // namespace game
