#include <benchmark/benchmark.h>

#include <algorithm>

#include "engine/base/worked_time.h"
#include "engine/objects/loop.h"
#include "engine/platform/test_window.h"
#include "engine/sound/sound.h"
#include "hud/boards/statistics_view.h"
#include "hud/chat/game_chat_hud.h"
#include "hud/game_hud.h"
#include "hud/pause/pause_hud.h"
#include "hud/player_controls.h"
#include "match/game_controller.h"
#include "match/game_manager.h"
#include "match/mode_settings.h"
#include "modes/level_definitions.h"
#include "net/photon_matchmaker.h"
#include "net/test_search.h"
#include "player/grenades/grenade_manager.h"
#include "player/hits/hits_message.h"
#include "player/hits/player_hit_controller.h"
#include "player/player_controller.h"
#include "player/player_inputs.h"
#include "player/player_manager.h"

namespace game {
namespace {

// Ends when the current client may choose a team. Each call of `frame` is one for everybody.
void GoToTheChoice(const Ref<GameMode>& mode, const std::string& name, const std::function<void()>& frame) {
    FindGameFilter filter(mode);
    filter.NickName = name;
    filter.SkipWaitForPlayers = true;
    filter.Levels = {LevelDefinitions::GetLevel("Sandstone")};
    const Task<GameSearchResult> search = PhotonMatchmaker::Find("test", filter);
    while (!search.IsCompleted()) frame();
    search.Wait();
    PlayerAttributes player;
    player.Nickname = name;
    GameManager::InitGame(player, [](bool, const std::string&) {});
    while (!GameController::Instance() || !GameController::Instance()->GetCurrentState()) frame();
}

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
        GoToTheChoice(GameModeUtils::Load(GameModeNames::DeathMatch), "ann", [&] {
            const auto now = steady_clock::now();
            region.frameMilliseconds = uint32_t((now - last) / std::chrono::milliseconds(1));
            last += std::chrono::milliseconds(region.frameMilliseconds);
            region.Frame();
        });
        state.SetIterationTime(std::chrono::duration<double>(steady_clock::now() - begin).count());
    }
}
BENCHMARK(PlayToTheChoiceOfATeam)->UseManualTime()->Unit(benchmark::kMillisecond)->Iterations(3);

// --- what is there for the first time ---

// Ann, who sees the match, and bob, who is there for her.
class FirstTimes {
public:
    FirstTimes() : ann(region.AddPlayer("ann")), bob(region.AddPlayer("bob")) {
        for (Guest* guest : {&ann, &bob}) {
            const Client::Scope scope(guest->client);
            Log::SetEnabled(false);
            if (guest == &ann) {
                window.emplace(640, 288);
                // Heard by nobody, but worked out beforehand as for players.
                Sound::UseSpeakers();
            }
            modes.push_back(GameModeUtils::Load(GameModeNames::Defuse));
            // Whoever dies in it comes back.
            ModeSettings::Change(*modes.back(), {{"_warmupTime", 1000}});
            GoToTheChoice(modes.back(), guest->name, [this] { Frame(); });
        }
    }
    ~FirstTimes() {
        const Client::Scope scope(ann.client);
        window.reset();
    }

    // The longest frame of ann's within so many seconds.
    double Watch(float seconds) {
        longest = 0;
        for (float passed = 0; passed < seconds; passed += 0.016f) Frame();
        return longest;
    }
    template <class F>
    void As(Guest& guest, F&& work) {
        const Client::Scope scope(guest.client);
        work(*GameController::Instance());
    }
    void Hit(Guest& shooter, Guest& victim, int damage) {
        As(shooter, [&](GameController&) {
            for (const RoomPlayer& player : RoomClient::Current().Players()) {
                const Ref<PlayerController> target =
                    PlayerManager::Instance()->GetController(player.Number());
                if (player.Nickname() != victim.name || !target) continue;
                HitsMessage message;
                message.direction = {0, 0, 1};
                message.weaponId = WeaponId::AKR;
                message.hits.resize(1);
                message.hits[0].Damage = damage;
                message.hits[0].Bone = BoneId::Spine2;
                message.hits[0].Point = target->Transform().Position() + Vector3::Up;
                target->HitController()->StrictHit(message,
                                                   PlayerManager::Instance()->Controller()->HitController());
            }
        });
    }
    void Throw(WeaponId grenade) {
        As(ann, [&](GameController& match) {
            const Object& body = match.PlayerController()->Transform();
            GrenadeManager::Instance()->ThrowGrenade(
                grenade, body.Position() + body.Forward() * 3 + Vector3::Up * 0.3f, {}, 0, ThrowType::Near,
                InventoryItemId::None);
        });
    }
    template <class Screen>
    void Open() {
        As(ann, [](GameController& match) {
            match.CloseScreens();
            Screen::Instance()->Open();
        });
    }

    TestRegion region;
    Guest& ann;
    Guest& bob;

private:
    void Frame() {
        region.network.Advance(16);
        for (Guest* guest : {&ann, &bob}) {
            const Client::Scope scope(guest->client);
            const double begin = WorkedMilliseconds();
            Loop::Step(0.016f);
            if (guest == &ann) longest = std::max(longest, WorkedMilliseconds() - begin);
        }
    }

    std::vector<Ref<GameMode>> modes;
    std::optional<TestWindow> window;
    double longest = 0;
};

// The longest frame after each thing that happens in a match for the first time since the start, in
// milliseconds of the main thread: above 16, a player sees a jerk. With GALLIUM_NOOP=false the work of the
// device's driver is in them, too.
void LongestFrameOfFirst(benchmark::State& state) {
    struct Event {
        const char* name;
        std::function<void(FirstTimes&)> begin;
        float seconds;
    };
    const Event events[] = {
        {"spawn",
         [](FirstTimes& all) {
             all.As(all.ann, [](GameController& match) { match.ChangeTeamTo(Team::Ct); });
             all.As(all.bob, [](GameController& match) { match.ChangeTeamTo(Team::Tr); });
         },
         5},
        {"shot",
         [](FirstTimes& all) {
             all.As(all.ann, [](GameController& match) {
                 match.SetPlayerWeapon(WeaponId::AKR);
                 match.PlayerControls()->InputFilter = [](PlayerInputs& inputs) { inputs.Fire = true; };
             });
         },
         3},
        {"drop",
         [](FirstTimes& all) {
             all.As(all.ann, [](GameController& match) {
                 match.PlayerControls()->InputFilter = [](PlayerInputs& inputs) { inputs.Drop = true; };
             });
         },
         1},
        {"hit",
         [](FirstTimes& all) {
             all.As(all.ann, [](GameController& match) { match.PlayerControls()->InputFilter = nullptr; });
             all.Hit(all.bob, all.ann, 10);
         },
         1},
        {"kill", [](FirstTimes& all) { all.Hit(all.ann, all.bob, 1000); }, 8},
        {"smoke", [](FirstTimes& all) { all.Throw(WeaponId::GrenadeSmoke); }, 4},
        {"flash", [](FirstTimes& all) { all.Throw(WeaponId::GrenadeFlash); }, 4},
        {"blast", [](FirstTimes& all) { all.Throw(WeaponId::GrenadeHE); }, 8},
        {"buying",
         [](FirstTimes& all) { all.As(all.ann, [](GameController& match) { match.ShowWeaponBuyHud(); }); },
         1},
        {"chat", [](FirstTimes& all) { all.Open<GameChatHud>(); }, 1},
        {"scores",
         [](FirstTimes& all) {
             all.As(all.ann, [](GameController& match) {
                 match.CloseScreens();
                 match.GameHud()->GetView<StatisticsView>()->Show();
             });
         },
         1},
        {"pause", [](FirstTimes& all) { all.Open<PauseHud>(); }, 1},
        {"death", [](FirstTimes& all) { all.Hit(all.bob, all.ann, 1000); }, 8},
    };
    for (auto _ : state) {
        FirstTimes all;
        all.Watch(1);
        for (const Event& event : events) {
            event.begin(all);
            state.counters[event.name] = all.Watch(event.seconds);
        }
    }
}
BENCHMARK(LongestFrameOfFirst)->Unit(benchmark::kMillisecond)->Iterations(1);

}  // namespace
}  // namespace game
