// How others are seen and hit over lines of all kinds: see feel_bench.cpp.
#include <benchmark/benchmark.h>

#include <algorithm>
#include <cmath>
#include <cstdio>
#include <map>
#include <string_view>
#include <vector>

#include "engine/maths/random.h"
#include "hud/feel_lab.h"
#include "player/aim/aim_controller.h"
#include "player/hits/player_hit_controller.h"

namespace game {
namespace {

// Named after the delay from one client to the other.
struct Line {
    const char* name;
    // The delay in a name is twice the latency plus the jitter: 2 * 30 = 60 ms on an even line, 2
    // * 20 + 20 = 60 and 2 * 30 + 60 = 120 on uneven ones.
    LinkWeather weather;
};
constexpr Line lines[] = {{"20 ms", {.latency = 10}},
                          {"60 ms", {.latency = 30}},
                          {"120 ms", {.latency = 60}},
                          {"200 ms", {.latency = 100}},
                          {"60 ms +-20, 2 %", {.latency = 20, .jitter = 20, .loss = 0.02f}},
                          {"60 ms +-20, 5 %", {.latency = 20, .jitter = 20, .loss = 0.05f}},
                          {"120 ms +-60, 5 %", {.latency = 30, .jitter = 60, .loss = 0.05f}},
                          {"120 ms +-60, 10 %", {.latency = 30, .jitter = 60, .loss = 0.1f}}};
// Until the line is known.
constexpr double warmUp = 20;

// --- movement ---

struct Sample {
    double time;
    Vector3 place;
    float yaw;
};

// Where somebody was on that way.
Sample At(const std::vector<Sample>& way, double time) {
    // The search leaves out the first and the last sample, so next[-1] and *next both exist for
    // any time, provided the way has at least two samples.
    const auto next = std::ranges::lower_bound(way.begin() + 1, way.end() - 1, time, {}, &Sample::time);
    const Sample& from = next[-1];
    // A time before the first sample gives the first place and one after the last gives the last;
    // between samples at 1.0 and 1.1, a time of 1.025 gives a part of 0.25.
    const auto part = float(std::clamp((time - from.time) / (next->time - from.time), 0.0, 1.0));
    return {time, Vector3::Lerp(from.place, next->place, part), from.yaw + (next->yaw - from.yaw) * part};
}

struct Act {
    const char* name;
    // Gets inputs that were just cleared, and the seconds since the act began.
    std::function<void(PlayerInputs&, double)> play;
};
const Act acts[] = {
    {"run", [](PlayerInputs& in, double t) { in.Vertical = std::fmod(t, 4) < 2 ? 1.f : -1.f; }},
    {"strafe", [](PlayerInputs& in, double t) { in.Horizontal = std::fmod(t, 0.7) < 0.35 ? 1.f : -1.f; }},
    {"turn", [](PlayerInputs& in, double t) { in.AimDelta.y = std::fmod(t, 1) < 0.25 ? 12.f : 0.f; }},
    {"jump",
     [](PlayerInputs& in, double t) {
         in.Vertical = std::fmod(t, 4) < 2 ? 1.f : -1.f;
         // Slightly longer than a frame of 1/60 s, so that a press isn't missed between two
         // frames; at the start, t = 0 and t = 0.0167 both press.
         in.Jump = std::fmod(t, 1) < 0.017;
     }},
    {"stairs", [](PlayerInputs& in, double t) { in.Vertical = std::fmod(t, 6) < 3 ? 1.f : -1.f; }},
};

// What ann did, and what bob saw of it.
struct Watched {
    std::vector<Sample> truth;
    std::vector<Sample> seen;
    double begin = 0;
};

// Plays one act for half a minute and samples ann after each frame on both clients. Samples with
// the same index have the same time in both ways, which Measure relies on.
Watched Watch(const LinkWeather& weather, const Act& act, uint32_t seed) {
    FeelLab lab(60, weather, seed);
    lab.players.prepareWorld = [] {
        // Ten boxes that all stand on the ground: the centre of each is at half its height, so
        // their tops rise by 0.2 from 0.2 to 2, one every 0.4 along z.
        for (int i = 0; i < 10; ++i)
            FeelLab::Box({40, 0.1f * float(i + 1), 3 + 0.4f * float(i)}, {4, 0.2f * float(i + 1), 0.4f});
    };
    // Only the act "stairs" starts in front of the boxes at x = 40; the others have level ground
    // at x = 0.
    lab.Add("ann", Team::Ct, {std::string_view(act.name) == "stairs" ? 40.f : 0.f, 0, -4});
    lab.Add("bob", Team::Tr, {-6, 0, 0}, 90);
    lab.Run(warmUp);
    const auto look = [&](const char* client, std::vector<Sample>& to) {
        lab.players.As(client, [&] {
            const Ref<PlayerController> ann = lab.players.Find("ann");
            float yaw = ann->AimController()->GetRotation().y;
            // Keeps the yaw continuous over full turns: after 350, a reading of 10 is stored as
            // 370. Otherwise At would blend backwards through the whole circle, and differences of
            // yaw would jump by 360.
            if (!to.empty()) yaw = to.back().yaw + std::remainder(yaw - to.back().yaw, 360.0f);
            to.push_back({lab.time, ann->Transform().Position(), yaw});
        });
    };
    // The first second is recorded but not judged, so that the truth reaches back far enough for
    // the oldest age tried: 0.7 s, and 0.12 s plus a frame more in Measure.
    Watched watched{.begin = lab.time + 1};
    for (const double begin = lab.time; lab.time - begin < 30;) {
        lab.Inputs("ann") = {};
        act.play(lab.Inputs("ann"), lab.time - begin);
        lab.Frame();
        look("ann", watched.truth);
        look("bob", watched.seen);
    }
    return watched;
}

// How old is what bob sees, in seconds: the age that explains it best.
double AgeOf(const Watched& watched) {
    // Tries each age from 0 in steps of 2 ms and keeps the one with the least sum of squared
    // errors. On a tie the smaller age stays.
    double best = 1e9, age = 0;
    // Strafing repeats every 0.7 s, so an age longer by that much would fit about as well; the
    // bound keeps the search within one cycle.
    for (double each = 0; each < 0.7; each += 0.002) {
        double sum = 0;
        for (const Sample& sample : watched.seen) {
            if (sample.time < watched.begin) continue;
            const Sample true_ = At(watched.truth, sample.time - each);
            // The weight makes one degree count as much as one centimetre, since 0.01 squared is
            // 1e-4. Yaw is what gives an age to "turn", in which the place hardly tells anything.
            sum += (sample.place - true_.place).LengthSquared() + 1e-4 * std::pow(sample.yaw - true_.yaw, 2);
        }
        if (sum < best) best = sum, age = each;
    }
    return age;
}

struct Figures {
    // In seconds; Print turns it into milliseconds.
    double age = 0;
    // Metres from where they are, and from where they were at that age: root mean square, and worst.
    double behind = 0;
    // Holds the sum of squares while Measure runs, and the root of their mean afterwards.
    double off = 0;
    double worst = 0;
    // The largest error of yaw at that age, in degrees.
    double turn = 0;
    // The longest way between two successive pictures, in metres.
    double step = 0;
    // How much rougher than the true way.
    double jerk = 0;
    // Pictures in which they stand or leap while they truly move evenly, and the longest stand.
    double frozen = 0;
    double longest = 0;
    double leaps = 0;

    void Print(const char* line, const char* act) const {
        std::printf("%-18s %-8s %7.0f %8.2f %8.1f %8.1f %8.1f %8.1f %8.2f %7.1f %7.0f %7.1f\n", line, act,
                    1000 * age, behind, 100 * off, 100 * worst, turn, 100 * step, jerk, frozen, longest,
                    leaps);
    }
    // Into a mean of so many; of the worst values, the worst.
    void Add(const Figures& one, double count) {
        // Each call adds its share, so count must be the number of calls that go into the mean: 40
        // and 60 frozen pictures with a count of 2 give 20 + 30 = 50.
        age += one.age / count;
        behind += one.behind / count;
        off += one.off / count;
        jerk += one.jerk / count;
        frozen += one.frozen / count;
        leaps += one.leaps / count;
        // Worst values pass through both levels of means unchanged, so the row "all" shows the
        // worst of all acts and seeds.
        for (double Figures::* const most :
             {&Figures::worst, &Figures::turn, &Figures::step, &Figures::longest})
            this->*most = std::max(this->*most, one.*most);
    }
};

Figures Measure(const Watched& watched) {
    const auto& [truth, seen, begin] = watched;
    Figures figures{.age = AgeOf(watched)};
    double roughness = 0, trueRoughness = 0;
    int count = 0, still = 0;
    // Roughness needs the two samples before this one.
    for (size_t i = 2; i < seen.size(); ++i) {
        if (seen[i].time < begin) continue;
        ++count;
        // Compares with the truth of the same moment, so the delay of the line counts here, unlike
        // in the figures that follow.
        figures.behind += Vector3::Distance(seen[i].place, truth[i].place);
        const Sample then = At(truth, seen[i].time - figures.age);
        const double away = Vector3::Distance(seen[i].place, then.place);
        figures.off += away * away;
        figures.worst = std::max(figures.worst, away);
        figures.turn = std::max(figures.turn, double(std::abs(then.yaw - seen[i].yaw)));
        const auto roughnessAt = [i](const std::vector<Sample>& way) {
            // The change of step between frames, which is zero for even movement: places 0, 1, 2
            // give 0, while 0, 1, 1 give 1 when squared.
            return (way[i].place - way[i - 1].place * 2 + way[i - 2].place).LengthSquared();
        };
        roughness += roughnessAt(seen);
        // Taken at the same index rather than at the age; only the sums over the whole run are
        // compared.
        trueRoughness += roughnessAt(truth);
        const double step = Vector3::Distance(seen[i].place, seen[i - 1].place);
        figures.step = std::max(figures.step, step);
        // The shortest true step per frame at five moments within 0.12 s of the one that bob sees.
        // Near a turn or a stop it is small, so a pause that ann really made isn't held against
        // the picture.
        double slowest = 99;
        for (const double beside : {-0.12, -0.06, 0.0, 0.06, 0.12}) {
            const double time = seen[i].time - figures.age + beside;
            slowest = std::min(
                slowest, double(Vector3::Distance(At(truth, time).place, At(truth, time - 1.0 / 60).place)));
        }
        // More than 0.06 m a frame is 3.6 m/s at 60 frames a second. The 1.0 / 60 above has to
        // match the rate of the lab in Watch.
        const bool moves = slowest > 0.06;
        // With a slowest true step of 0.08, a seen step under 0.016 is a stand and one over 0.128
        // a leap. A picture that is neither moving truly nor standing ends the run of stands.
        still = moves && step < 0.2 * slowest ? still + 1 : 0;
        figures.frozen += still > 0;
        figures.longest = std::max(figures.longest, double(still));
        figures.leaps += moves && step > 1.6 * slowest;
    }
    figures.behind /= count;
    figures.off = std::sqrt(figures.off / count);
    // Both sums cover the same pictures, so their number cancels out. The lower bound avoids a
    // division by zero when ann doesn't leave her place.
    figures.jerk = std::sqrt(roughness / std::max(trueRoughness, 1e-12));
    return figures;
}

void FeelOthers(benchmark::State& state) {
    constexpr uint32_t seeds = 2;
    for (auto _ : state) {
        std::printf(
            "\n## Somebody else, as seen at 60 frames a second for half a minute (delay: from one client to "
            "the other)\n");
        std::printf("%-18s %-8s %7s %8s %8s %8s %8s %8s %8s %7s %7s %7s\n", "line", "moves", "age_ms",
                    "behind_m", "rms_cm", "worst_cm", "turn_deg", "step_cm", "jerk_x", "frozen", "longest",
                    "leaps");
        for (const Line& line : lines) {
            Figures all;
            for (const Act& act : acts) {
                Figures both;
                for (uint32_t seed = 1; seed <= seeds; ++seed)
                    both.Add(Measure(Watch(line.weather, act, seed)), seeds);
                // Means are taken over the seeds first and then over the acts, so each act weighs
                // the same in "all".
                both.Print(line.name, act.name);
                all.Add(both, double(std::size(acts)));
            }
            all.Print(line.name, "all");
            // Shows each line as soon as it is done, even when the output goes to a file.
            std::fflush(stdout);
        }
    }
}
// The printed table is the result, not the time measured; more iterations would print it again.
BENCHMARK(FeelOthers)->Iterations(1);

// --- hits ---

// Seconds after the frame of a shot, or of a death.
struct Delays {
    // Sums over the runs until FeelShots divides them.
    double marker = 0;
    double shooterSeesHurt = 0;
    double victimIsHurt = 0;
    double victimSeesShot = 0;
    double victimDies = 0;
    // From bob's crossing on his own screen until he is dead there.
    double tooLate = 0;
};

// Ann hits bob, who stands.
void Hit(FeelLab& lab, Delays& delays) {
    const auto health = [&](const char* client) {
        return lab.players.As(client, [&] {
            const Ref<PlayerController> bob = lab.players.Find("bob");
            // A bob who is gone counts as hurt, since 0 is below 100.
            return bob ? bob->GetHealth() : 0;
        });
    };
    const auto shotsSeen = [&] {
        return lab.players.As("bob", [&] { return FeelLab::GunOf(*lab.players.Find("ann")).ShotId(); });
    };
    // What doesn't happen within the wait stays NAN and turns its sum into NAN, so the table can't
    // show a plausible mean with a gap in it.
    double hit = NAN, shooterSees = NAN, isHurt = NAN, victimSees = NAN;
    lab.players.As("ann", [&] {
        lab.players.Find("ann")->HitController()->OnHitCharacter.Add(
            [&](const Ref<PlayerController>&) { hit = lab.time; });
    });
    // Read before the trigger is pulled, as later shots are told from earlier ones by this number.
    const int before = shotsSeen();
    lab.Inputs("ann").Fire = true;
    lab.Frame();
    lab.Inputs("ann").Fire = false;
    // Frame moves the clock before it steps the clients, so a marker that appears in the very
    // frame of the shot gives 0.
    const double shot = lab.time;
    // Waits 120 frames, two seconds. Looking before each frame also catches what the frame of the
    // shot itself brought; the figures are as fine as a frame, about 17 ms.
    for (int i = 0; i < 120; ++i) {
        if (std::isnan(shooterSees) && health("ann") < 100) shooterSees = lab.time;
        if (std::isnan(isHurt) && health("bob") < 100) isHurt = lab.time;
        if (std::isnan(victimSees) && shotsSeen() > before) victimSees = lab.time;
        lab.Frame();
    }
    delays.marker += hit - shot;
    delays.shooterSeesHurt += shooterSees - shot;
    delays.victimIsHurt += isHurt - shot;
    delays.victimSeesShot += victimSees - shot;
}

// Bob runs, and ann kills him in the frame in which she sees him cross a line. How long ago was that for him?
void KillAtLine(FeelLab& lab, Delays& delays) {
    constexpr float line = 3;
    // The distance from x = 0 to either side, so it doesn't matter which way bob's strafe takes
    // him.
    const auto isBehind = [&](const char* client) { return std::abs(lab.Place(client, "bob").x) > line; };
    lab.Inputs("bob").Horizontal = 1;
    // Zero means not yet, which works because the clock is past the warm-up by now.
    double crossed = 0, killed = 0, died = 0;
    for (int i = 0; i < 240 && died == 0; ++i) {
        lab.Frame();
        if (crossed == 0 && isBehind("bob")) crossed = lab.time;
        if (killed == 0 && isBehind("ann")) {
            lab.players.Kill("ann", "bob");
            killed = lab.time;
        }
        // Bob's own client decides. If he crosses at 25.00, ann kills him at 25.15 and he is gone
        // at 25.21, victimDies gets 0.06 and tooLate 0.21.
        if (killed > 0 && lab.players.As("bob", [&] { return !lab.players.Find("bob"); })) died = lab.time;
    }
    delays.victimDies += died - killed;
    delays.tooLate += died - crossed;
}

void FeelShots(benchmark::State& state) {
    constexpr int runs = 8;
    for (auto _ : state) {
        std::printf(
            "\n## Shots: milliseconds after the shooter's frame, 60 frames a second, mean of %d (delay: from "
            "one client to the other)\n",
            runs);
        std::printf("%-20s %10s %10s %10s %10s %10s %10s\n", "line", "marker", "ann:hurt", "bob:hurt",
                    "bob:shot", "bob:dies", "too_late");
        for (const Line& line : lines) {
            Delays sum;
            for (int run = 0; run < runs; ++run) {
                FeelLab lab(60, line.weather, uint32_t(run + 1));
                lab.Add("ann", Team::Ct, {0, 0, 0});
                lab.Add("bob", Team::Tr, {0, 0, 8}, 180);
                // Run takes whole frames, so the extra 0 to 0.091 s moves the shot by 0 to 6
                // frames and the runs don't all fire at the same point of the traffic.
                lab.Run(warmUp + run * 0.013);
                const auto look = [&](Vector3 angles) {
                    lab.players.As("ann",
                                   [&] { lab.players.Find("ann")->AimController()->SetRotation(angles); });
                };
                look({3, 0, 0});
                lab.Run(0.3);
                // Has to come before KillAtLine: it needs a bob with full health, and the other
                // leaves him dead.
                Hit(lab, sum);
                // Turns ann a quarter round; KillAtLine kills without her gun and needs no aim.
                look({0, 90, 0});
                KillAtLine(lab, sum);
            }
            const auto ms = [](double seconds) { return 1000 * seconds / runs; };
            std::printf("%-20s %10.0f %10.0f %10.0f %10.0f %10.0f %10.0f\n", line.name, ms(sum.marker),
                        ms(sum.shooterSeesHurt), ms(sum.victimIsHurt), ms(sum.victimSeesShot),
                        ms(sum.victimDies), ms(sum.tooLate));
            std::fflush(stdout);
        }
    }
}
BENCHMARK(FeelShots)->Iterations(1);

struct Duel {
    std::string loser;
    // Hits by shooter, as the shooter's own client showed them.
    std::map<std::string, int> seen;
    // Hits by shooter, as the client of the one who was hit heard of them.
    std::map<std::string, int> counted;
};

// Both fire at each other until one lies; bob begins a little later.
Duel Fight(const LinkWeather& weather, int run) {
    // Declared before the lab and so destroyed after it, because the handlers below refer to it.
    Duel duel;
    FeelLab lab(60, weather, uint32_t(run + 1));
    lab.Add("ann", Team::Ct, {0, 0, 0});
    lab.Add("bob", Team::Tr, {0, 0, 12}, 180);
    lab.Run(1);
    const auto other = [](const std::string& who) { return std::string(who == "ann" ? "bob" : "ann"); };
    for (const std::string who : {"ann", "bob"}) {
        lab.players.As(who, [&] {
            // Gives each a different but repeatable seed: in run 2, ann has 14 + 97 = 111 and bob
            // 112.
            Random::Seed(uint32_t(run * 7 + who[0]));
            PlayerHitController& hits = *lab.players.Find(who)->HitController();
            hits.OnHitCharacter.Add([&duel, who](const Ref<PlayerController>&) { ++duel.seen[who]; });
            // This event comes to the one who is hit, so the hit is credited to the other.
            hits.OnHit.Add([&duel, shooter = other(who)](const HitsMessage&) { ++duel.counted[shooter]; });
        });
    }
    lab.Inputs("ann").Fire = true;
    // Ann's lead grows from nothing in run 0 to 0.18 s in run 15, which is 11 frames.
    lab.Run(0.012 * run);
    lab.Inputs("bob").Fire = true;
    // Goes on for all four seconds even when somebody has died, so that messages still on their
    // way are counted too.
    for (int i = 0; i < 240; ++i) {
        for (const std::string who : {"ann", "bob"}) {
            lab.players.As(who, [&] {
                const Ref<PlayerController> self = lab.players.Find(who);
                // The first death found stays; a later one, when both kill each other, doesn't
                // replace it.
                if (!self && duel.loser.empty()) duel.loser = who;
                // Each goes by their own client, so the winner fires on until the other's death is
                // seen there.
                if (!self || !lab.players.Find(other(who))) {
                    lab.Inputs(who).Fire = false;
                    return;
                }
                // Holds against the recoil, as somebody does who knows it.
                const float recoil = FeelLab::GunOf(*self).GetAccuracyData().RecoilAngle;
                self->AimController()->SetRotation({1.5f + recoil, who == "ann" ? 0.f : 180.f, 0});
            });
        }
        lab.Frame();
    }
    return duel;
}

// Hits that a shooter saw while neither of them had died by the order of the room must all count; those that
// the loser saw on the way to hearing of their death don't.
void FeelDuels(benchmark::State& state) {
    for (auto _ : state) {
        std::printf("\n## 16 duels with rifles at 12 m, both aim well: hits that shooters saw\n");
        std::printf("%-20s %9s %9s %9s %9s %9s %9s\n", "line", "win:seen", "win:count", "overkill",
                    "lose:seen", "lose:cnt", "lose:lost");
        for (const Line& line : lines) {
            int winSeen = 0, winCount = 0, loseSeen = 0, loseCount = 0;
            for (int run = 0; run < 16; ++run) {
                // Not const, because operator[] adds a zero for a shooter without hits.
                Duel duel = Fight(line.weather, run);
                // A duel without a death in time has no winner and is left out of all columns.
                if (duel.loser.empty()) continue;
                const std::string winner = duel.loser == "ann" ? "bob" : "ann";
                winSeen += duel.seen[winner];
                winCount += duel.counted[winner];
                loseSeen += duel.seen[duel.loser];
                loseCount += duel.counted[duel.loser];
            }
            std::printf("%-20s %9d %9d %9d %9d %9d %9d\n", line.name, winSeen, winCount, winSeen - winCount,
                        loseSeen, loseCount, loseSeen - loseCount);
            std::fflush(stdout);
        }
    }
}
BENCHMARK(FeelDuels)->Iterations(1);

}  // namespace
}  // namespace game
