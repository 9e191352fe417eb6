#include <benchmark/benchmark.h>

#include "engine/platform/test_window.h"
#include "match/game_controller.h"
#include "match/game_manager.h"
#include "modes/level_definitions.h"
#include "net/photon_matchmaker.h"
#include "net/test_search.h"

namespace game {
namespace {

// From the search to the choice of a team, the first time after a start. Waiting counts as well.
void PlayToTheChoiceOfATeam(benchmark::State& state) {
    using std::chrono::steady_clock;
    for (auto _ : state) {
        TestRegion region;
        Guest& guest = region.AddPlayer("ann");
        const Client::Scope scope(guest.client);
        Log::SetEnabled(false);
        const TestWindow window(640, 288);
        const auto begin = steady_clock::now();
        auto last = begin;
        const auto frame = [&] {
            const auto now = steady_clock::now();
            region.frameMilliseconds = uint32_t((now - last) / std::chrono::milliseconds(1));
            last += std::chrono::milliseconds(region.frameMilliseconds);
            region.Frame();
        };

        FindGameFilter filter(GameModeUtils::Load(GameModeNames::DeathMatch));
        filter.NickName = "ann";
        filter.SkipWaitForPlayers = true;
        filter.Levels = {LevelDefinitions::GetLevel("Sandstone")};
        const Task<GameSearchResult> search = PhotonMatchmaker::Find("test", filter);
        while (!search.IsCompleted()) frame();
        search.Wait();
        PlayerAttributes player;
        player.Nickname = "ann";
        GameManager::InitGame(player, [](bool, const std::string&) {});
        while (!GameController::Instance() || !GameController::Instance()->GetCurrentState()) frame();
        state.SetIterationTime(std::chrono::duration<double>(steady_clock::now() - begin).count());
    }
}
BENCHMARK(PlayToTheChoiceOfATeam)->UseManualTime()->Unit(benchmark::kMillisecond)->Iterations(3);

}  // namespace
}  // namespace game
