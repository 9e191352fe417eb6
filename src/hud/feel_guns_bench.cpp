// Where shots go: see feel_bench.cpp.
#include <benchmark/benchmark.h>

#include <algorithm>
#include <cmath>
#include <cstdio>
#include <vector>

#include "engine/maths/maths.h"
#include "engine/maths/random.h"
#include "hud/feel_lab.h"
#include "player/aim/aim_controller.h"
#include "weapons/weapon_parameters.h"

namespace game {
namespace {

// Ann alone with a gun that never runs empty.
class Range {
public:
    explicit Range(WeaponId gun) {
        lab.Add("ann", Team::Ct, start, 0, gun);
        lab.players.As("ann", [] { Random::Seed(5); });
    }
    PlayerInputs& Inputs() { return lab.Inputs("ann"); }
    // Where the shots of the last frame went, beside the aim: x up, y right, in degrees.
    void TakeShots(std::vector<Vector2>& ways) {
        lab.players.As("ann", [&] {
            const Ref<PlayerController> ann = lab.players.Find("ann");
            const Vector3 aim = ann->AimController()->GetRotation();
            const auto snapshot = std::dynamic_pointer_cast<GunSnapshot>(FeelLab::GunOf(*ann).GetSnapshot());
            for (const auto& event : snapshot->shotsEvents) {
                const Vector3 way = (event->shots[0].end - event->shots[0].start).Normalized();
                const float yaw = std::atan2(way.x, way.z) * RadiansToDegrees;
                ways.push_back(
                    {std::asin(way.y) * RadiansToDegrees + aim.x, std::remainder(yaw - aim.y, 360.0f)});
            }
        });
    }
    void Fill() {
        lab.WithGun("ann", [](GunController& gun) { gun.SetMagazineCapacity(30); });
    }
    // Within how many degrees of the aim half of the first shots go, each after that.
    double Spread(const std::function<void()>& prepare) {
        std::vector<double> off;
        for (int i = 0; i < 60; ++i) {
            Fill();
            prepare();
            std::vector<Vector2> ways;
            for (const bool fires : {true, false}) {
                Inputs().Fire = fires;
                lab.Frame();
                TakeShots(ways);
            }
            if (!ways.empty()) off.push_back(ways[0].Length());
            // Back before the floor ends.
            if (lab.Place("ann", "ann").z > 80)
                lab.players.As("ann", [&] { lab.players.Find("ann")->Transform().SetPosition(start); });
        }
        if (off.empty()) return -1;
        std::ranges::sort(off);
        return off[off.size() / 2];
    }
    // Shots until there are ten of them, and the seconds until the gun is back at the aim.
    std::vector<Vector2> Burst(double& back) {
        lab.Run(3);
        Fill();
        std::vector<Vector2> ways;
        Inputs().Fire = true;
        for (const double begin = lab.time; ways.size() < 10 && lab.time - begin < 12;) {
            lab.Frame();
            TakeShots(ways);
        }
        Inputs().Fire = false;
        const double end = lab.time;
        const auto isOff = [](const GunController& gun) {
            return std::abs(gun.GetAccuracyData().RecoilAngle) > 0.1f;
        };
        while (lab.time - end < 3 && lab.WithGun("ann", isOff)) lab.Frame();
        back = lab.time - end;
        return ways;
    }

    FeelLab lab;

private:
    static constexpr Vector3 start{0, 0, -80};
};

double SpreadThroughSight(Range& range) {
    if (range.lab.WithGun("ann", [](const GunController& gun) {
            return gun.GunParameters()->SightType() == SightType::Default;
        }))
        return -1;
    const auto toggle = [&] {
        range.Inputs().Aim = true;
        range.lab.Frame();
        range.Inputs().Aim = false;
    };
    const double spread = range.Spread([&] {
        range.lab.Run(1.6);
        // Some guns leave the sight after each shot.
        if (range.lab.WithGun("ann", [](const GunController& gun) {
                return gun.CurrentAimingMode() == AimingState::NotAiming;
            })) {
            toggle();
            range.lab.Run(1);
        }
    });
    toggle();
    return spread;
}

void PrintGun(WeaponId id) {
    Range range(id);
    PlayerInputs& inputs = range.Inputs();
    const auto rest = [&] { range.lab.Run(1.6); };
    range.lab.Run(2);
    const double stand = range.Spread(rest);
    inputs.Vertical = 1;
    const double walk = range.Spread(rest);
    inputs.Vertical = 0;
    inputs.Crouch = true;
    const double crouch = range.Spread(rest);
    inputs.Crouch = false;
    const double jump = range.Spread([&] {
        rest();
        inputs.Jump = true;
        range.lab.Frame();
        inputs.Jump = false;
        range.lab.Run(0.2);
    });
    range.lab.Run(2);
    const double sight = SpreadThroughSight(range);

    // Is it the same way each time?
    std::vector<std::vector<Vector2>> bursts;
    double back = 0;
    for (int i = 0; i < 12; ++i) {
        if (std::vector<Vector2> ways = range.Burst(back); ways.size() >= 10)
            bursts.push_back(std::move(ways));
    }
    const auto count = float(bursts.size());
    Vector2 fifth, tenth;
    for (const auto& burst : bursts) fifth += burst[4] / count, tenth += burst[9] / count;
    double scatter = 0;
    for (const auto& burst : bursts) scatter += (burst[9] - tenth).LengthSquared() / count;
    const auto rate = int(
        range.lab.WithGun("ann", [](const GunController& gun) { return gun.GunParameters()->FireRate(); }));
    std::printf("%-10s %6d %7.2f %7.2f %7.2f %7.2f %7.2f | %8.2f %8.2f %8.2f %9.2f %9.2f\n",
                ToText(id).c_str(), rate, stand, walk, crouch, jump, sight, fifth.x, tenth.x, tenth.y,
                std::sqrt(scatter), back);
    std::fflush(stdout);
}

void FeelGuns(benchmark::State& state) {
    for (auto _ : state) {
        std::printf(
            "\n## Guns: half of the first shots within so many degrees of the aim (median of 60, alone), and "
            "where a burst goes\n");
        std::printf("%-10s %6s %7s %7s %7s %7s %7s | %8s %8s %8s %9s %9s\n", "gun", "rpm", "stand", "walk",
                    "crouch", "jump", "sight", "5th_up", "10th_up", "10th_side", "same_deg", "back_s");
        using enum WeaponId;
        for (const WeaponId id : {G22, USP, P350, Deagle, Tec9, FiveSeven, UMP45, MP7, P90, MP5, AKR, AKR12,
                                  M4, M16, FAMAS, FnFal, AWM, M40, M110})
            PrintGun(id);
    }
}
BENCHMARK(FeelGuns)->Iterations(1);

}  // namespace
}  // namespace game
