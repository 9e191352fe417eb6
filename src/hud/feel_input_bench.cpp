// From thumbs, keys and mouse to the picture: see feel_bench.cpp.
#include <SDL2/SDL.h>
#include <benchmark/benchmark.h>

#include <algorithm>
#include <atomic>
#include <chrono>
#include <cmath>
#include <cstdio>
#include <deque>
#include <random>
#include <thread>
#include <vector>

#include "core/routine_await_bridge.h"
#include "engine/assets/device_info.h"
#include "engine/base/mutex.h"
#include "engine/base/task.h"
#include "engine/graphics/screen.h"
#include "engine/platform/frame_pace.h"
#include "engine/platform/window.h"
#include "engine/widgets/canvas.h"
#include "engine/widgets/input.h"
#include "hud/feel_lab.h"
#include "hud/player_controls.h"
#include "player/movement/movement_controller.h"

namespace game {
namespace {

// --- in real time ---

double Now() {
    return std::chrono::duration<double>(std::chrono::steady_clock::now().time_since_epoch()).count();
}

// Presses keys at any moment, on a thread of its own, and remembers when.
class Finger {
public:
    Finger() {
        thread = std::thread([this] {
            std::mt19937 random(1);
            while (!isEnding) {
                std::this_thread::sleep_for(std::chrono::microseconds(25000 + random() % 20000));
                SDL_Event event{};
                event.type = SDL_KEYDOWN;
                event.key.keysym.scancode = SDL_SCANCODE_W;
                const Lock guard(mutex);
                pressed.push_back(Now());
                SDL_PushEvent(&event);
            }
        });
    }
    ~Finger() {
        isEnding = true;
        thread.join();
    }
    // What is pressed meanwhile counts for the next frame, as it does for the window.
    void Poll(Window& window) {
        const Lock guard(mutex);
        polled = pressed.size();
        window.Poll();
    }
    // Adds the ages of the presses that the last poll has found.
    void AddAges(std::vector<double>& ages) {
        const Lock guard(mutex);
        for (; taken < polled; ++taken) ages.push_back(Now() - pressed[taken]);
    }

private:
    std::thread thread;
    std::atomic<bool> isEnding{false};
    Mutex mutex;
    std::deque<double> pressed GUARDED_BY(mutex);
    size_t polled GUARDED_BY(mutex) = 0;
    size_t taken GUARDED_BY(mutex) = 0;
};

// A frame of so much work, and keys pressed at any moment: how old is the press when the picture that shows
// it is handed over?
void FeelInput(benchmark::State& state) {
    constexpr double work = 0.004;
    for (auto _ : state) {
        std::printf(
            "\n## From a press to the end of the frame that shows it, real time, 4 ms of work in a frame\n");
        std::printf("%5s %8s %8s %8s %8s\n", "hz", "mean_ms", "p95_ms", "frame", "late_%");
        for (const int hz : {30, 60, 90, 120, 144}) {
            Client client;
            Client::Scope scope(client);
            Window window({.width = 64, .height = 64, .offscreen = true});
            FramePace::SetTargetRate(hz);
            Finger finger;
            FramePace pace;
            std::vector<double> ages;
            double time = 0;
            int frames = 0, late = 0;
            while (ages.size() < 150) {
                const float seconds = pace.Next();
                finger.Poll(window);
                time += seconds;
                ++frames;
                late += seconds > 1.25 / hz;
                Loop::Step(seconds);
                const double until = Now() + work;
                std::this_thread::sleep_for(std::chrono::duration<double>(work - 0.0005));
                while (Now() < until) {
                }
                window.Present();
                finger.AddAges(ages);
            }
            std::ranges::sort(ages);
            double sum = 0;
            for (const double age : ages) sum += age;
            std::printf("%5d %8.1f %8.1f %8.2f %8.1f\n", hz, 1000 * sum / double(ages.size()),
                        1000 * ages[ages.size() * 95 / 100], 1000 * time / frames, 100. * late / frames);
            std::fflush(stdout);
        }
    }
}
BENCHMARK(FeelInput)->Iterations(1);

// --- on a virtual clock ---

Task<> MakeControls(Ref<Object> canvas) {
    co_await PlayerControls::CreateInstance(canvas);
}

// Ann with her controls, by thumbs or by keys.
struct Controlled {
    template <class F>
    auto AsAnn(F&& work) {
        return lab.players.As("ann", work);
    }
    Controlled(double hz, bool touch) : lab(hz) {
        lab.Add("ann", Team::Ct, {0, 0, 0});
        lab.players.inputs.erase("ann");
        const Task<> made = AsAnn([&] {
            DeviceInfo::Current().platform = touch ? Platform::Android : Platform::Unknown;
            DeviceInfo::Current().isMobile = touch;
            Screen::SetSize(1920, 1080);
            return MakeControls(Ref<Object>(&Object::MakeWith<Canvas>("Canvas")->GetObject()));
        });
        for (int i = 0; i < 600 && !made.IsCompleted(); ++i) lab.Frame();
        made.Wait();
        AsAnn([&] {
            PlayerControls::Instance()->SetPlayerController(lab.players.Find("ann"));
            PlayerControls::Instance()->InputFilter = [this](PlayerInputs& inputs) {
                turned += inputs.AimDelta.y, raised += inputs.AimDelta.x;
            };
        });
        lab.Run(1);
    }
    void Press(Key key, bool isDown) {
        AsAnn([&] { Input::FeedKey(key, isDown); });
    }

    FeelLab lab;
    // Degrees since somebody set them to 0.
    double turned = 0;
    double raised = 0;
};

struct Swipe {
    double turned = 0;
    double raised = 0;
    // Seconds by which half of the turn is behind half of the finger's way.
    double delay = 0;
};

// By 300 pixels to the right and 100 up.
Swipe SwipeFor(Controlled& ann, double duration, double reports) {
    ann.turned = ann.raised = 0;
    const auto feed = [&](TouchPhase phase, double part) {
        ann.AsAnn([&] { Input::FeedTouch(0, phase, Vector2{1150, 500} + Vector2{300, 100} * float(part)); });
    };
    feed(TouchPhase::Began, 0);
    ann.lab.Run(0.1);
    const double begin = ann.lab.time;
    double told = 0;
    std::vector<std::pair<double, double>> way;
    while (ann.lab.time - begin < duration + 0.3) {
        const double now = ann.lab.time - begin + 1 / ann.lab.hz;
        for (; told + 1 / reports <= std::min(now, duration) + 1e-9; told += 1 / reports)
            feed(TouchPhase::Moved, (told + 1 / reports) / duration);
        ann.lab.Frame();
        way.emplace_back(ann.lab.time - begin, ann.turned);
    }
    feed(TouchPhase::Ended, 1);
    ann.lab.Run(0.4);
    const auto half = std::ranges::find_if(way, [&](const auto& at) { return at.second >= ann.turned / 2; });
    return {ann.turned, ann.raised, half->first - duration / 2};
}

void FeelTouch(benchmark::State& state) {
    for (auto _ : state) {
        std::printf(
            "\n## A thumb moves 300 of 1080 pixels to the right and 100 up: degrees, by frames and by "
            "reports of the screen a second\n");
        std::printf("%5s %7s %9s %9s %9s %9s %9s\n", "hz", "reports", "0.1s", "0.2s", "0.4s", "up_0.2s",
                    "half_ms");
        for (const double hz : {30., 60., 90., 120., 144.}) {
            for (const double reports : {60., 120., 240.}) {
                Controlled ann(hz, true);
                const Swipe quick = SwipeFor(ann, 0.1, reports);
                const Swipe usual = SwipeFor(ann, 0.2, reports);
                const Swipe slow = SwipeFor(ann, 0.4, reports);
                std::printf("%5.0f %7.0f %9.1f %9.1f %9.1f %9.1f %9.0f\n", hz, reports, quick.turned,
                            usual.turned, slow.turned, usual.raised, 1000 * usual.delay);
            }
            std::fflush(stdout);
        }
    }
}
BENCHMARK(FeelTouch)->Iterations(1);

// Presses the left button for so long, at any moment within a frame.
void Click(Controlled& ann, double length, double moment) {
    const double down = ann.lab.time + moment / ann.lab.hz + 1e-4, up = down + length;
    bool isDown = false, isUp = false;
    while (!isUp) {
        // All that has happened by the end of the wait for the next frame.
        const double now = ann.lab.time + 1 / ann.lab.hz;
        if (!isDown && down < now) ann.Press(Key::MouseLeft, isDown = true);
        if (up < now) ann.Press(Key::MouseLeft, false), isUp = true;
        ann.lab.Frame();
    }
}

void FeelClicks(benchmark::State& state) {
    for (auto _ : state) {
        std::printf(
            "\n## 40 clicks of a pistol, each so many milliseconds long: shots\n%5s %6s %6s %6s %6s | %s\n",
            "hz", "8", "16", "30", "60", "turn by 1000 counts in steps of 1, 7, 100");
        for (const double hz : {20., 30., 60., 144.}) {
            std::printf("%5.0f", hz);
            Controlled ann(hz, false);
            ann.lab.Take("ann", WeaponId::G22);
            ann.lab.Run(2);
            std::mt19937 random(1);
            for (const double length : {0.008, 0.016, 0.03, 0.06}) {
                const int before = ann.lab.Shots("ann");
                for (int i = 0; i < 40; ++i) {
                    ann.lab.WithGun("ann", [](GunController& gun) { gun.SetMagazineCapacity(10); });
                    Click(ann, length, double(random() % 1000) / 1000);
                    ann.lab.Run(0.5);
                }
                std::printf(" %6d", ann.lab.Shots("ann") - before);
            }
            std::printf(" |");
            for (const int step : {1, 7, 100}) {
                ann.turned = 0;
                for (int moved = 0; moved < 1000; moved += step) {
                    ann.AsAnn([&] { Input::FeedMouseMovement({float(std::min(step, 1000 - moved)), 0}); });
                    if (moved % 5 == 0) ann.lab.Frame();
                }
                ann.lab.Frame();
                std::printf(" %8.3f", ann.turned);
            }
            std::printf("\n");
            std::fflush(stdout);
        }
    }
}
BENCHMARK(FeelClicks)->Iterations(1);

float Yaw() {
    const Vector3 forward = Camera::Main()->GetObject().Forward();
    return std::atan2(forward.x, forward.z);
}
float EyeHeight() {
    return Camera::Main()->GetObject().Position().y;
}

// How many frames until the picture shows it?
void FeelFrames(benchmark::State& state) {
    const struct {
        const char* name;
        std::function<void()> begin;
        // What is looked at, on ann's client.
        std::function<float(const PlayerController&)> seen;
        bool touch = false;
        WeaponId gun = WeaponId::AKR;
    } inputs[] = {
        {"mouse: look", [] { Input::FeedMouseMovement({100, 0}); },
         [](const PlayerController&) { return Yaw(); }},
        {"thumb: look", [] { Input::FeedTouch(0, TouchPhase::Moved, {1250, 500}); },
         [](const PlayerController&) { return Yaw(); }, true},
        {"W: speed", [] { Input::FeedKey(Key::W, true); },
         [](const PlayerController& ann) { return ann.MovementController()->Velocity().Length(); }},
        {"click: shot", [] { Input::FeedKey(Key::MouseLeft, true); },
         [](const PlayerController& ann) { return float(FeelLab::GunOf(ann).ShotId()); }},
        {"Space: height", [] { Input::FeedKey(Key::Space, true); },
         [](const PlayerController&) { return EyeHeight(); }},
        {"Ctrl: height", [] { Input::FeedKey(Key::LeftControl, true); },
         [](const PlayerController&) { return EyeHeight(); }},
        {"right button: sight", [] { Input::FeedKey(Key::MouseRight, true); },
         [](const PlayerController&) { return Camera::Main()->FieldOfView(); }, false, WeaponId::AWM},
    };
    for (auto _ : state) {
        std::printf(
            "\n## Frames from an input to the first picture that shows it, and to 90 %% of what it does (60 "
            "a second)\n");
        for (const auto& input : inputs) {
            Controlled ann(60, input.touch);
            ann.lab.Take("ann", input.gun);
            ann.lab.Run(3);
            if (input.touch) ann.AsAnn([] { Input::FeedTouch(0, TouchPhase::Began, {1150, 500}); });
            ann.lab.Run(0.2);
            const auto look = [&] {
                return ann.AsAnn([&] { return input.seen(*ann.lab.players.Find("ann")); });
            };
            const float before = look();
            std::vector<float> changes;
            ann.AsAnn(input.begin);
            for (int i = 0; i < 30; ++i) {
                ann.lab.Frame();
                changes.push_back(std::abs(look() - before));
            }
            const float most = std::ranges::max(changes);
            const auto framesTo = [&](float change) {
                return int(std::ranges::find_if(changes, [&](float each) { return each >= change; }) -
                           changes.begin()) +
                       1;
            };
            std::printf("%-20s %3d %3d\n", input.name, framesTo(1e-4f + most * 0.001f),
                        framesTo(most * 0.9f));
        }
    }
}
BENCHMARK(FeelFrames)->Iterations(1);

}  // namespace
}  // namespace game
