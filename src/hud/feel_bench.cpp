// How the game feels in the hands, in figures, on a virtual clock:
//     ./bench --benchmark_filter=Feel
// Each table can be had by itself, such as --benchmark_filter=FeelRates. This file has what players do by
// themselves; feel_input_bench.cpp, feel_others_bench.cpp and feel_guns_bench.cpp have the rest.
#include <benchmark/benchmark.h>

#include <algorithm>
#include <cmath>
#include <cstdio>
#include <string_view>
#include <vector>

#include "engine/maths/maths.h"
#include "engine/physics/rigid_body.h"
#include "hud/feel_lab.h"
#include "player/aim/aim_controller.h"
#include "player/movement/movement_controller.h"

namespace game {
namespace {

struct Jump {
    float height = 0;
    double seconds = 0;
    float length = 0;
};

Jump JumpOnce(FeelLab& lab) {
    const Vector3 from = lab.Place("ann", "ann");
    const double begin = lab.time;
    Jump jump;
    lab.Inputs("ann").Jump = true;
    lab.Frame();
    lab.Inputs("ann").Jump = false;
    for (int i = 0; i < int(1.2 * lab.hz); ++i) {
        lab.Frame();
        const Vector3 way = lab.Place("ann", "ann") - from;
        jump.height = std::max(jump.height, way.y);
        if (jump.seconds == 0 && lab.time - begin > 0.3 && way.y < 0.01f)
            jump.seconds = lab.time - begin, jump.length = way.z;
    }
    return jump;
}

// Seconds until the eyes are down to within 2 cm of where they end.
double Crouch(FeelLab& lab) {
    std::vector<float> heights;
    lab.Inputs("ann").Crouch = true;
    for (int i = 0; i < int(lab.hz); ++i) {
        lab.Frame();
        heights.push_back(
            lab.players.As("ann", [&] { return lab.players.Find("ann")->MainCameraHolder()->Position().y; }));
    }
    lab.Inputs("ann").Crouch = false;
    lab.Run(1);
    const auto isDown = [&](float height) { return height - heights.back() <= 0.02f; };
    return double(std::ranges::find_if(heights, isDown) - heights.begin() + 1) / lab.hz;
}

struct Burst {
    int shots = 0;
    float kick = 0;
};

Burst FireForTwoSeconds(FeelLab& lab, WeaponId gun) {
    lab.Take("ann", gun);
    lab.Run(3);
    const int before = lab.Shots("ann");
    lab.Inputs("ann").Fire = true;
    lab.Run(2);
    const Burst burst{lab.Shots("ann") - before, lab.WithGun("ann", [](const GunController& gun) {
                          return gun.GetAccuracyData().RecoilAngle;
                      })};
    lab.Inputs("ann").Fire = false;
    lab.Run(1);
    return burst;
}

void FeelRates(benchmark::State& state) {
    for (auto _ : state) {
        std::printf("\n## The same at every frame rate?\n");
        std::printf("%5s %9s %9s %9s %9s %9s %9s %9s %9s %9s\n", "hz", "walk2s_m", "stop_m", "jump_m",
                    "air_s", "leap_m", "crouch_s", "AKR_2s", "P90_2s", "kick_deg");
        for (const double hz : {20., 25., 30., 60., 90., 120., 144., 165.}) {
            FeelLab lab(hz);
            lab.Add("ann", Team::Ct, {0, 0, -60});
            auto way = [&, from = lab.Place("ann", "ann").z]() mutable {
                const float before = std::exchange(from, lab.Place("ann", "ann").z);
                return from - before;
            };
            lab.Inputs("ann").Vertical = 1;
            lab.Run(2);
            const float walked = way();
            lab.Inputs("ann").Vertical = 0;
            lab.Run(1);
            const float stopped = way();
            const Jump jump = JumpOnce(lab);
            lab.Inputs("ann").Vertical = 1;
            lab.Run(1);
            const Jump leap = JumpOnce(lab);
            lab.Inputs("ann").Vertical = 0;
            lab.Run(1);
            const double crouch = Crouch(lab);
            const Burst slow = FireForTwoSeconds(lab, WeaponId::AKR);
            const Burst fast = FireForTwoSeconds(lab, WeaponId::P90);
            std::printf("%5.0f %9.3f %9.3f %9.3f %9.3f %9.3f %9.3f %9d %9d %9.2f\n", hz, walked, stopped,
                        jump.height, jump.seconds, leap.length, crouch, slow.shots, fast.shots, slow.kick);
        }
    }
}
BENCHMARK(FeelRates)->Iterations(1);

void FeelHops(benchmark::State& state) {
    for (auto _ : state) {
        std::printf("\n## Metres in 10 s: running, and jumping all the way\n%5s %8s %8s\n", "hz", "run",
                    "hop");
        for (const double hz : {30., 60., 144.}) {
            float ways[2];
            for (const bool hops : {false, true}) {
                FeelLab lab(hz);
                lab.Add("ann", Team::Ct, {0, 0, -60});
                lab.Inputs("ann").Vertical = 1;
                lab.Run(1);
                const float from = lab.Place("ann", "ann").z;
                lab.Inputs("ann").Jump = hops;
                lab.Run(10);
                ways[hops] = lab.Place("ann", "ann").z - from;
            }
            std::printf("%5.0f %8.1f %8.1f\n", hz, ways[0], ways[1]);
        }
    }
}
BENCHMARK(FeelHops)->Iterations(1);

void FeelCrates(benchmark::State& state) {
    for (auto _ : state) {
        std::printf(
            "\n## Running onto a crate with a jump: what is left of the speed after landing, and how long "
            "until it is back\n");
        std::printf("%9s %9s %9s %9s\n", "crate_m", "top_m", "left_%", "back_s");
        for (const float height : {0.f, 0.5f, 0.8f, 1.f, 1.1f, 1.2f, 1.3f, 1.4f, 1.5f}) {
            for (const float distance : {5.2f, 5.8f}) {
                FeelLab lab;
                lab.players.prepareWorld = [&] {
                    if (height > 0) FeelLab::Box({0, height / 2, distance + 5}, {6, height, 10});
                };
                lab.Add("ann", Team::Ct, {0, 0, 0});
                lab.Inputs("ann").Vertical = 1;
                lab.Run(0.8);
                lab.Inputs("ann").Jump = true;
                lab.Frame();
                lab.Inputs("ann").Jump = false;
                float left = 1, top = 0;
                double slow = 0;
                for (int i = 0; i < 120; ++i) {
                    lab.Frame();
                    lab.players.As("ann", [&] {
                        const MovementController& movement = *lab.players.Find("ann")->MovementController();
                        const float factor = movement.translationData.GetDelayFactor(movement.LocalTime());
                        left = std::min(left, factor);
                        if (factor < 0.95f) slow += 1 / lab.hz;
                    });
                    top = std::max(top, lab.Place("ann", "ann").y);
                }
                std::printf("%9.1f %9.2f %9.0f %9.2f\n", height, top, 100 * left, slow);
            }
        }
    }
}
BENCHMARK(FeelCrates)->Iterations(1);

struct Eye {
    Vector3 place;
    Vector3 forward;
};

// What somebody's eyes go through in three seconds of that.
std::vector<Eye> LookThrough(FeelLab& lab, const std::function<void(PlayerInputs&, double)>& play) {
    std::vector<Eye> eyes;
    const double begin = lab.time;
    while (lab.time - begin < 3) {
        lab.Inputs("ann") = {};
        play(lab.Inputs("ann"), lab.time - begin);
        lab.Frame();
        lab.players.As("ann", [&] {
            const Object& eye = Camera::Main()->GetObject();
            eyes.push_back({eye.Position(), eye.Forward()});
        });
    }
    return eyes;
}

void PrintView(const char* what, const std::vector<Eye>& eyes) {
    double up = 0, change = 0, side = 0, turn = 0, turnChange = 0, low = 0, high = 0;
    const auto angle = [&](size_t n) {
        const float along = Vector3::Dot(eyes[n].forward, eyes[n - 1].forward);
        return std::acos(std::clamp(double(along), -1.0, 1.0)) * RadiansToDegrees;
    };
    for (size_t i = 1; i < eyes.size(); ++i) {
        const Vector3 step = eyes[i].place - eyes[i - 1].place;
        const double height = eyes[i].place.y - eyes[0].place.y;
        up = std::max(up, double(std::abs(step.y)));
        low = std::min(low, height);
        high = std::max(high, height);
        turn = std::max(turn, angle(i));
        if (i < 2) continue;
        const Vector3 before = eyes[i - 1].place - eyes[i - 2].place;
        change = std::max(change, double(std::abs(step.y - before.y)));
        side = std::max(side, std::hypot(double(step.x - before.x), double(step.z - before.z)));
        turnChange = std::max(turnChange, std::abs(angle(i) - angle(i - 1)));
    }
    std::printf("%-16s %9.1f %9.1f %9.1f %9.1f %9.1f %9.2f %9.2f\n", what, 100 * up, 100 * change, 100 * low,
                100 * high, 100 * side, turn, turnChange);
}

void FeelCamera(benchmark::State& state) {
    using Inputs = PlayerInputs;
    const struct {
        const char* name;
        std::function<void(Inputs&, double)> play;
        // The top of a box that begins or ends at the player.
        float ahead = 0;
        float below = 0;
    } acts[] = {
        {"stand", [](Inputs&, double) {}},
        {"walk", [](Inputs& in, double t) { in.Vertical = t < 2 ? 1.f : 0.f; }},
        {"kerb 0.3 m", [](Inputs& in, double) { in.Vertical = 1; }, 0.3f},
        {"kerb down", [](Inputs& in, double) { in.Vertical = 1; }, 0, 0.3f},
        {"crouch, stand", [](Inputs& in, double t) { in.Crouch = t > 0.5 && t < 1.5; }},
        {"jump, land", [](Inputs& in, double t) { in.Jump = t < 0.017; }},
        {"run, jump, land", [](Inputs& in, double t) { in.Vertical = 1, in.Jump = t > 1 && t < 1.017; }},
        {"onto crate 1.3 m",
         [](Inputs& in, double t) { in.Vertical = t < 1.4 ? 1.f : 0.f, in.Jump = t > 0.5 && t < 0.517; },
         1.3f},
        {"crouch in air", [](Inputs& in, double t) { in.Jump = t < 0.017, in.Crouch = t > 0.2; }},
        {"fall of 3 m", [](Inputs& in, double) { in.Vertical = 1; }, 0, 3},
        {"burst AKR", [](Inputs& in, double t) { in.Fire = t < 2; }},
        {"change weapon", [](Inputs& in, double t) { in.Slot = t < 0.017 ? 2 : -1; }},
    };
    for (auto _ : state) {
        std::printf(
            "\n## The view, at 60 frames a second: the largest step between two frames, and the largest "
            "change of it\n");
        std::printf("%-16s %9s %9s %9s %9s %9s %9s %9s\n", "what", "up_cm", "up_chg", "low_cm", "high_cm",
                    "side_chg", "turn_deg", "turn_chg");
        for (const auto& act : acts) {
            FeelLab lab;
            lab.players.prepareWorld = [&] {
                if (act.ahead > 0) FeelLab::Box({0, act.ahead / 2, 8.5f}, {4, act.ahead, 8});
                if (act.below > 0) FeelLab::Box({0, act.below / 2, -2}, {4, act.below, 8});
            };
            lab.Add("ann", Team::Ct, {0, act.below > 0 ? act.below + 0.01f : 0, 0});
            PrintView(act.name, LookThrough(lab, act.play));
        }
    }
}
BENCHMARK(FeelCamera)->Iterations(1);

// Puts ann elsewhere, and lets her rest.
void Put(FeelLab& lab, Vector3 place) {
    lab.Inputs("ann") = {};
    lab.players.As("ann", [&] { lab.players.Find("ann")->Transform().SetPosition(place); });
    lab.Run(1);
}

// Long frames at several moments on the way into a thin wall: how far does she get?
float RunIntoWall(FeelLab& lab, double hitch) {
    float farthest = 0;
    for (int i = 0; i < 6; ++i) {
        Put(lab, {20, 0, 1});
        lab.Inputs("ann").Vertical = 1;
        lab.Run(0.5 + 0.05 * i);
        lab.Frame(hitch);
        lab.Frame(hitch);
        farthest = std::max(farthest, lab.Place("ann", "ann").z);
    }
    return farthest;
}

// Jumps on a thin floor, whose top is at 5.05 m: how high, and where does she land?
std::pair<float, float> JumpOnFloor(FeelLab& lab, double hitch) {
    float top = 0, floor = 99;
    for (int i = 0; i < 6; ++i) {
        Put(lab, {40, 5.1f, 0});
        lab.Inputs("ann").Jump = true;
        lab.Frame();
        lab.Inputs("ann").Jump = false;
        lab.Run(0.1 * i);
        lab.Frame(hitch);
        top = std::max(top, lab.Place("ann", "ann").y - 5.05f);
        lab.Frame(hitch);
        lab.Run(1);
        floor = std::min(floor, lab.Place("ann", "ann").y);
    }
    return {top, floor};
}

void FeelHitch(benchmark::State& state) {
    for (auto _ : state) {
        std::printf("\n## One long frame among those of 16 ms\n");
        std::printf("%9s %10s %10s %10s %10s %10s %10s %10s\n", "frame_s", "ran_m/s", "wall_z", "floor_y",
                    "jump_m", "shots_2s", "others_m", "mouse_deg");
        for (const double hitch : {0.0167, 0.05, 0.1, 0.25, 0.5, 1.0}) {
            FeelLab lab;
            lab.players.prepareWorld = [] {
                FeelLab::Box({20, 1.5f, 5}, {6, 3, 0.1f});
                FeelLab::Box({40, 5, 0}, {20, 0.1f, 20});
            };
            lab.Add("ann", Team::Ct, {0, 0, 0});
            lab.Add("bob", Team::Tr, {-5, 0, 0});
            PlayerInputs& inputs = lab.Inputs("ann");
            inputs.Vertical = 1;
            lab.Run(1);
            const float before = lab.Place("ann", "ann").z;
            lab.Frame(hitch);
            const float speed = (lab.Place("ann", "ann").z - before) / float(hitch);
            Vector3 last = lab.Place("bob", "ann");
            float leap = 0;
            for (int i = 0; i < 60; ++i) {
                lab.Frame();
                leap = std::max(leap, (lab.Place("bob", "ann") - last).Length());
                last = lab.Place("bob", "ann");
            }
            const float wall = RunIntoWall(lab, hitch);
            const auto [top, floor] = JumpOnFloor(lab, hitch);

            Put(lab, {0, 0, 0});
            const int shots = lab.Shots("ann");
            inputs.Fire = true;
            const double begin = lab.time;
            lab.Run(0.5);
            lab.Frame(hitch);
            while (lab.time - begin < 2) lab.Frame();
            const int fired = lab.Shots("ann") - shots;
            inputs.Fire = false;
            lab.Run(0.5);

            const auto yaw = [&] {
                return lab.players.As(
                    "ann", [&] { return lab.players.Find("ann")->AimController()->GetRotation().y; });
            };
            const float looked = yaw();
            inputs.AimDelta.y = 30;
            lab.Frame(hitch);
            inputs.AimDelta.y = 0;
            lab.Run(0.2);
            std::printf("%9.3f %10.2f %10.2f %10.2f %10.2f %10d %10.2f %10.1f\n", hitch, speed, wall, floor,
                        top, fired, leap, yaw() - looked);
        }
    }
}
BENCHMARK(FeelHitch)->Iterations(1);

// What physics moves: grenades, fallen weapons, bodies.
void FeelThrown(benchmark::State& state) {
    for (auto _ : state) {
        std::printf(
            "\n## Something thrown at 10 m/s: pictures in which it stands still, and its longest step over "
            "the mean one\n");
        for (const double hz : {30., 60., 90., 120., 144.}) {
            Client client;
            Client::Scope scope(client);
            const Ref<BoxCollider> box = Object::MakeWith<BoxCollider>("grenade");
            box->SetSize({0.1f, 0.1f, 0.1f});
            const Ref<RigidBody> body = box->GetObject().Add<RigidBody>();
            body->SetGravity(false);
            Loop::Step(0.02f);
            body->SetVelocity({0, 0, 10});
            Loop::Step(0.02f);
            int still = 0;
            float longest = 0, last = box->GetObject().Position().z;
            const float from = last;
            for (int i = 0; i < int(hz); ++i) {
                Loop::Step(float(1 / hz));
                const float now = box->GetObject().Position().z;
                still += now - last < 0.001f;
                longest = std::max(longest, now - last);
                last = now;
            }
            std::printf("%5.0f hz: %3.0f %% still, longest %.2f\n", hz, 100 * still / hz,
                        longest / ((last - from) / float(hz)));
        }
    }
}
BENCHMARK(FeelThrown)->Iterations(1);

}  // namespace
}  // namespace game
