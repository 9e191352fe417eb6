#include <AL/alc.h>
#include <GLES3/gl3.h>
#include <benchmark/benchmark.h>
#include <dlfcn.h>

#include <algorithm>
#include <list>

#include "bots/brain.h"
#include "engine/base/allocations_bench.h"
#include "engine/base/log.h"
#include "engine/base/options.h"
#include "engine/base/worked_time.h"
#include "engine/maths/random.h"
#include "engine/objects/loop.h"
#include "engine/platform/test_window.h"
#include "engine/render/draw_count.h"
#include "engine/sound/sound.h"
#include "engine/sound/sound_engine.h"
#include "hud/random_inputs_simulator.h"
#include "match/game_controller.h"
#include "match/game_manager.h"
#include "match/mode_settings.h"
#include "matchdata/game_state_id.h"
#include "matchdata/player_properties_extensions.h"
#include "modes/level_definitions.h"
#include "net/photon_matchmaker.h"
#include "player/player_inputs.h"
#include "room/local_network.h"
#include "room/room_hub.h"

namespace game {
namespace {

constexpr int playerCount = 10;
constexpr uint32_t frameMilliseconds = 16;

// What the drivers have done on this thread in place of their own.
double driverMilliseconds = 0;

// For how long this thread has worked for the client.
double ClientSeconds() {
    return (WorkedMilliseconds() - driverMilliseconds) / 1000;
}

// Ten who play by themselves, in one process. The first is a player's own client, whose frames are measured
// without what thinks for them.
class Fight {
public:
    explicit Fight(std::string level, bool isDrawn) : level(std::move(level)) {
        network.Open("hub", hub);
        for (int i = 0; i < playerCount; ++i) {
            Client::Scope scope(clients.emplace_back());
            if (i == 0 && isDrawn) window.emplace(640, 288);
            Enter(i);
            while (!GameController::Instance() || !GameController::Instance()->GetCurrentState()) Step();
        }
        // Until all are in the fight, and most of what it needs has been used once.
        while (State() != GameStateId::Playing) Step();
        {
            // Players who have speakers wait for no sound in a match: all are worked out in the menu.
            const Client::Scope scope(clients.front());
            SoundEngine& engine = SoundEngine::Get();
            engine.Device();
            engine.speakers = true;
            Sound::WaitForBanks();
            engine.speakers = false;
        }
        for (int i = 0; i < 600; ++i) Step();
    }
    ~Fight() {
        const Client::Scope scope(clients.front());
        window.reset();
    }

    // Of the first; the others have half as many frames.
    void Step() {
        network.Advance(frameMilliseconds);
        ++frame;
        int number = 0;
        for (Client& client : clients) {
            const Client::Scope scope(client);
            if (number == 0) {
                const uint64_t allocationsBefore = AllocationCount();
                const double begin = ClientSeconds();
                Loop::Step(float(frameMilliseconds) / 1000);
                worked += ClientSeconds() - begin;
                allocations += AllocationCount() - allocationsBefore;
            } else if ((frame + number) % 2 == 0) {
                Loop::Step(float(frameMilliseconds) / 500);
            }
            ++number;
        }
    }
    uint8_t State() {
        const Client::Scope scope(clients.front());
        return GameController::Instance()->GetCurrentStateId();
    }
    // In the last frame of the first.
    DrawCount Drawn() {
        const Client::Scope scope(clients.front());
        return DrawCount::LastFrame();
    }
    int CountDeaths() {
        const Client::Scope scope(clients.front());
        int deaths = 0;
        for (const RoomPlayer& player : RoomClient::Current().Players())
            deaths += PlayerPropertiesExtensions::GetDeaths(player);
        return deaths;
    }

    // By the first, since somebody set it to 0.
    double worked = 0;
    uint64_t allocations = 0;

private:
    void Enter(int number) {
        Log::SetLevel(LogLevel::Error);
        Random::Seed(unsigned(number) + 1);
        Options::Set("room-server", "local:hub");
        const std::string name = "p" + std::to_string(number);
        RoomClient& client = RoomClient::Current();
        client.SetLocalNetwork(&network, name);
        client.SetUserId(name);
        client.RunInLoop();
        Object::MakeWith<Brain>("Brain")->GetObject().SurviveSceneLoads();
        if (number == 0) {
            *RandomInputsSimulator::Mind = [this, think = *RandomInputsSimulator::Mind] {
                const uint64_t allocationsBefore = AllocationCount();
                const double begin = ClientSeconds();
                const PlayerInputs inputs = think();
                worked -= ClientSeconds() - begin;
                allocations -= AllocationCount() - allocationsBefore;
                return inputs;
            };
        }
        entering.push_back(EnterMatch(name));
    }
    Task<> EnterMatch(std::string name) {
        const Ref<GameMode> mode = modes.emplace_back(GameModeUtils::Load(GameModeNames::DeathMatch));
        ModeSettings::Change(*mode, {{"_warmupDuration", 1}, {"_deathMatchDuration", 3600}});
        if (room.empty()) {
            CreateGameOptions options(mode);
            options.NickName = name;
            options.Levels = {LevelDefinitions::GetLevel(level)};
            room = (co_await PhotonMatchmaker::Create("test", options)).RoomName;
        } else {
            JoinGameOptions options(room);
            options.NickName = name;
            co_await PhotonMatchmaker::Join("test", options);
        }
        GameManager::InitGame({.Nickname = name, .IsBot = true}, [](bool, const std::string&) {});
    }

    const std::string level;
    std::string room;
    LocalNetwork network;
    RoomHub hub;
    std::list<Client> clients;
    std::optional<TestWindow> window;
    std::vector<Ref<GameMode>> modes;
    std::vector<Task<>> entering;
    int frame = 0;
};

void FrameOfTen(benchmark::State& state, const char* level) {
    Fight fight(level, state.range(0) != 0);
    fight.allocations = 0;
    DrawCount most;
    for (auto _ : state) {
        fight.worked = 0;
        fight.Step();
        state.SetIterationTime(fight.worked);
        const DrawCount drawn = fight.Drawn();
        most = {std::max(most.calls, drawn.calls), std::max(most.triangles, drawn.triangles)};
    }
    state.counters["allocations"] = double(fight.allocations) / double(state.iterations());
    state.counters["deaths"] = fight.CountDeaths();
    state.counters["most_calls"] = most.calls;
    state.counters["most_triangles"] = most.triangles;
}

// 48 seconds of a match.
void Measure(benchmark::internal::Benchmark* frames) {
    frames->ArgName("drawn")->Arg(0)->Arg(1)->Iterations(3000)->UseManualTime()->Unit(
        benchmark::kMillisecond);
}
BENCHMARK_CAPTURE(FrameOfTen, Sandstone, "Sandstone")->Apply(&Measure);
BENCHMARK_CAPTURE(FrameOfTen, Harbour, "Harbour")->Apply(&Measure);
BENCHMARK_CAPTURE(FrameOfTen, Glacier, "Glacier")->Apply(&Measure);

}  // namespace
}  // namespace game

// These stand before the libraries' own. The graphics driver has a thread of its own, but when it gets much
// data at once, it first does here what is left to do.
extern "C" void glBufferData(GLenum target, GLsizeiptr size, const void* data, GLenum usage) {
    static const auto send = reinterpret_cast<decltype(&glBufferData)>(dlsym(RTLD_NEXT, "glBufferData"));
    const double begin = game::WorkedMilliseconds();
    send(target, size, data, usage);
    game::driverMilliseconds += game::WorkedMilliseconds() - begin;
}
// Speakers, too, are served by another thread; without any, it is done here.
extern "C" void alcRenderSamplesSOFT(ALCdevice* device, ALCvoid* samples, ALCsizei count) {
    static const auto render =
        reinterpret_cast<decltype(&alcRenderSamplesSOFT)>(dlsym(RTLD_NEXT, "alcRenderSamplesSOFT"));
    const double begin = game::WorkedMilliseconds();
    render(device, samples, count);
    game::driverMilliseconds += game::WorkedMilliseconds() - begin;
}
