// Players who play by themselves, in whole matches:
//
//     MODE=Defuse LEVEL=Harbour BOTS=10 SEED=3 LOSS=0.05 SETTINGS="_roundsCount=4"
//     build/release/src/bots_tests
#include <unistd.h>

#include <chrono>
#include <cstdio>
#include <fstream>
#include <list>
#include <random>
#include <sstream>

#include "bots/brain.h"
#include "engine/maths/random.h"
#include "match/flags/flag_manager.h"
#include "match/test_match.h"
#include "matchdata/player_properties.h"
#include "matchdata/player_properties_extensions.h"
#include "matchdata/room_properties_extensions.h"
#include "matchdata/spawn_zone.h"
#include "player/drops/weapon_drop_manager.h"
#include "player/weapons/weaponry_controller.h"

namespace game {
namespace {

using Clock = std::chrono::steady_clock;

std::string Env(const char* name, const char* fallback) {
    const char* value = std::getenv(name);
    return value ? value : fallback;
}

double Megabytes() {
    std::ifstream file("/proc/self/statm");
    long all = 0, resident = 0;
    file >> all >> resident;
    return double(resident) * double(sysconf(_SC_PAGESIZE)) / 1e6;
}

struct Watch {
    std::string name;
    Ref<Brain> brain;
    std::map<std::string, int> lines;
    double stepTime = 0;
    int frames = 0;
    std::string lastState;
    uint32_t stateSince = 0;
    // What another sees of this one that isn't so: since when.
    std::map<std::string, uint32_t> wrong;
    int lives = 0;
    bool wasAlive = false;
    uint32_t aliveSince = 0, deadSince = 0;
};

TEST(Bots, Play) {
    std::setvbuf(stdout, nullptr, _IOLBF, 0);
    const std::string mode = Env("MODE", "DeathMatch"), level = Env("LEVEL", "Sandstone");
    const int count = std::atoi(Env("BOTS", "9").c_str());
    const uint32_t seed = uint32_t(std::atoi(Env("SEED", "1").c_str()));
    const float loss = std::stof(Env("LOSS", "0"));
    const uint32_t frame = uint32_t(std::atoi(Env("FRAME", "33").c_str()));
    const double limit = std::atof(Env("LIMIT", "1500").c_str());
    std::map<std::string, double> settings{{"_warmupDuration", 8}, {"_warmupTime", 8}};
    std::istringstream text(Env("SETTINGS", ""));
    for (std::string pair; std::getline(text >> std::ws, pair, ',');)
        settings[pair.substr(0, pair.find('='))] = std::stod(pair.substr(pair.find('=') + 1));

    TestMatch match(mode, settings,
                    loss > 0 ? LinkWeather{.latency = 60, .jitter = 50, .loss = loss, .reordering = 0.02f}
                             : LinkWeather{},
                    seed);
    match.level = level;
    match.areBots = true;
    std::list<Watch> all;
    const auto begin = Clock::now();
    std::map<std::string, std::string> faults;
    std::map<std::string, int> faultCounts;
    const auto fault = [&](const std::string& kind, const std::string& details) {
        if (faultCounts[kind]++ == 0)
            faults[kind] = details + " at " + std::to_string(match.network.Now() / 1000) + " s";
    };
    const auto enter = [&](int i) {
        Watch& watch = all.emplace_back();
        watch.name = std::string("b") + char('a' + i % 26) + (i < 26 ? "" : std::to_string(i / 26));
        match.prepare[watch.name] = [&watch, seed, i] {
            game::Random::Seed(seed * 100 + unsigned(i));
            Log::SetListener([&watch](LogLevel kind, std::string_view tag, std::string_view line) {
                if (kind >= LogLevel::Warning)
                    ++watch.lines[(kind == LogLevel::Error ? "ERROR [" : "warning [") + std::string(tag) +
                                  "] " + std::string(line)];
            });
            watch.brain = Object::MakeWith<Brain>("Brain");
            watch.brain->GetObject().SurviveSceneLoads();
        };
        match.Enter(watch.name);
    };
    int entered = 0;
    while (entered < count) enter(entered++);
    std::printf("IN %d after %.1f s, %.0f MB\n", count,
                std::chrono::duration<double>(Clock::now() - begin).count(), Megabytes());

    const auto step = [&] {
        match.network.Advance(frame);
        for (Watch& watch : all) {
            const auto start = Clock::now();
            match.names.at(watch.name)->Do([&](RoomClient&) { Loop::Step(float(frame) / 1000); });
            watch.stepTime += std::chrono::duration<double>(Clock::now() - start).count();
            ++watch.frames;
        }
    };
    // What one client knows of the match.
    const auto score = [&](const std::string& name) {
        return match.As(name, [&]() -> std::string {
            const auto room = RoomClient::Current().CurrentRoom();
            if (!room) return "no room";
            std::ostringstream out;
            out << "room " << RoomPropertiesExtensions::GetTeamScore(*room, Team::Ct) << ":"
                << RoomPropertiesExtensions::GetTeamScore(*room, Team::Tr) << " round "
                << RoomPropertiesExtensions::GetRound(*room);
            if (RoomPropertiesExtensions::HasFinalWinTeam(*room)) {
                const RoundOutcome outcome = RoomPropertiesExtensions::GetFinalWinTeam(*room);
                out << " won " << int(outcome.Team) << outcome.IsDraw << outcome.IsGiveUp;
            }
            try {
                for (const RoomPlayer& player : RoomPropertiesExtensions::GetFinalPlayers(*room))
                    out << " " << player.Nickname();
            } catch (const std::exception&) {
            }
            try {
                if (const RoomPlayer mvp = RoomPropertiesExtensions::GetMvpPlayer(*room))
                    out << " mvp " << mvp.Nickname();
            } catch (const std::exception&) {
            }
            using P = PlayerPropertiesExtensions;
            for (const RoomPlayer& player : RoomClient::Current().Players())
                out << " | " << player.Nickname() << " " << int(P::GetTeam(player)) << " s"
                    << P::GetScore(player) << " k" << P::GetKills(player) << " d" << P::GetDeaths(player)
                    << " a" << P::GetAssists(player) << " $" << P::GetMoney(player);
            return out.str();
        });
    };
    const auto compare = [&](const std::string& when) {
        const std::string first = score(all.front().name);
        for (const Watch& watch : all) {
            const std::string other = score(watch.name);
            if (other != first && first != "no room" && other != "no room")
                fault("DISAGREE " + when,
                      watch.name + ": " + other + "\n      " + all.front().name + ": " + first);
        }
        return first;
    };
    std::string cutName, lastCut;
    uint32_t cutEnd = 0, nextCut = 0;
    int spawnPairs = 0;
    std::map<Team, int> flagStates;
    std::map<std::string, int> flagChanges;
    const auto check = [&](uint32_t now) {
        match.As(all.front().name, [&] {
            if (!FlagManager::IsInitialized()) return;
            for (const Team team : {Team::Ct, Team::Tr}) {
                const TeamFlagState& flag = FlagManager::Instance()->GetFlagState(team);
                int& last = flagStates[team];
                if (last != flag.State)
                    ++flagChanges[std::to_string(last) + ">" + std::to_string(flag.State)];
                last = flag.State;
            }
        });
        std::map<std::string, Vector3> places;
        std::map<std::string, int> health, held;
        for (Watch& watch : all) {
            match.As(watch.name, [&] {
                const Ref<GameController>& game = GameController::Instance();
                const bool alive = game && game->IsPlayerAlive();
                if (alive != watch.wasAlive) {
                    watch.wasAlive = alive;
                    (alive ? watch.aliveSince : watch.deadSince) = now;
                    watch.lives += alive;
                }
                if (game && game->GetCurrentState() && watch.deadSince == 0) watch.deadSince = now;
                if (!game || !game->GetCurrentState()) watch.deadSince = 0;
                if (!alive) {
                    const uint8_t state = game ? game->GetCurrentStateId() : 0;
                    if (game && game->GetCurrentState() && watch.deadSince > 0 &&
                        (state == GameStateId::Playing || state == GameStateId::Warmup) &&
                        now - watch.deadSince > 15000)
                        fault("DEAD FOR LONG", watch.name + " in state " + std::to_string(state));
                    return;
                }
                const PlayerController& me = *game->PlayerController();
                const Vector3 place = me.Transform().Position();
                places[watch.name] = place;
                health[watch.name] = PlayerProperties::GetHealth(game->Player());
                const Ref<WeaponController>& weapon = me.WeaponryController()->CurrentWeapon();
                held[watch.name] = weapon ? int(weapon->WeaponId()) : 0;
                if (!weapon && now - watch.aliveSince > 3000) fault("NOTHING IN HAND", watch.name);
                if (place.y < -6 || place.y > 30 || !place.IsFinite())
                    fault("OUT OF THE LEVEL", watch.name + " " + std::to_string(place.x) + "," +
                                                  std::to_string(place.y) + "," + std::to_string(place.z));
                std::vector<Vector3> starts;
                for (const Ref<SpawnZone>& zone : Scenes::FindComponents<SpawnZone>())
                    starts.push_back(zone->GetObject().Position());
                const WalkGrid& grid = WalkGrid::Of(GameController::GetLevelName(), starts);
                if (grid.Nearest(place, 1.5f) >= 0)
                    watch.wrong.erase("grid");
                else if (!watch.wrong.contains("grid"))
                    watch.wrong["grid"] = now;
                else if (now - watch.wrong["grid"] > 2500)
                    fault("OFF THE GRID", watch.name + " " + std::to_string(place.x) + "," +
                                              std::to_string(place.y) + "," + std::to_string(place.z));
                if (WeaponDropManager::IsInitialized() && game->IsWeaponDropSupport()) {
                    for (const auto& [id, drop] : WeaponDropManager::Instance()->GetDroppedWeapons()) {
                        if (drop->IsPickUpLocked()) continue;
                        const Vector3 at = drop->GetObject().Position();
                        const int node = grid.Nearest(at, 1.5f);
                        const std::string key = "drop" + std::to_string(id);
                        if (node >= 0 && Vector3::Distance(grid.Nodes()[node].place, at) < 1) {
                            watch.wrong.erase(key);
                            continue;
                        }
                        if (!watch.wrong.contains(key)) watch.wrong[key] = now;
                        if (now - watch.wrong[key] > 6000 && now - watch.wrong[key] < 7100) {
                            char line[200];
                            std::snprintf(line, sizeof line, "%s sees %s at %.1f,%.1f,%.1f",
                                          watch.name.c_str(), ToText(drop->WeaponId()).c_str(), at.x, at.y,
                                          at.z);
                            fault(drop->WeaponId() == WeaponId::Bomb ? "BOMB OUT OF REACH"
                                                                     : "WEAPON OUT OF REACH",
                                  line);
                        }
                    }
                }
            });
        }
        for (auto a = places.begin(); a != places.end(); ++a) {
            for (auto b = std::next(a); b != places.end(); ++b) {
                const Vector3 between = a->second - b->second;
                const float flat = std::hypot(between.x, between.z);
                const std::string line =
                    a->first + " and " + b->first + " " + std::to_string(flat) + " m, " +
                    std::to_string(between.y) + " up, lives " +
                    std::to_string(now - std::ranges::find(all, a->first, &Watch::name)->aliveSince) +
                    " and " +
                    std::to_string(now - std::ranges::find(all, b->first, &Watch::name)->aliveSince) + " ms";
                const auto age = [&](const std::string& name) {
                    return match.As(
                        name, [] { return Time::Now() - GameController::Instance()->PlayerSpawnedTime(); });
                };
                // Later on they may come so near because each sees the other where they were.
                const bool young = age(a->first) < 1.05f && age(b->first) < 1.05f;
                spawnPairs += young;
                if (young && flat < 0.68f && std::abs(between.y) < 1.2f)
                    fault("SPAWNED INSIDE EACH OTHER", line);
                if (flat < 0.7f && std::abs(between.y) > 1.2f && std::abs(between.y) < 2)
                    fault("ON A HEAD", line);
            }
        }
        // What others see of each.
        for (Watch& watch : all) {
            match.As(watch.name, [&] {
                const Ref<GameController>& game = GameController::Instance();
                if (!game || !game->GetCurrentState()) return;
                for (const Watch& other : all) {
                    if (other.name == watch.name) continue;
                    // They are on their way back.
                    if ((other.name == lastCut || watch.name == lastCut) && now < cutEnd + 12000) continue;
                    const RoomPlayer player = match.Find(other.name);
                    const auto mark = [&](const std::string& what, bool isWrong, const std::string& details) {
                        const std::string key = what + other.name;
                        if (!isWrong) return (void)watch.wrong.erase(key);
                        if (!watch.wrong.contains(key)) watch.wrong[key] = now;
                        if (now - watch.wrong[key] > 4000)
                            fault("OTHERS SEE " + what, watch.name + " of " + other.name + " " + details);
                    };
                    if (!player) {
                        mark("NOBODY IN THE ROOM", true, "");
                        continue;
                    }
                    const Ref<PlayerController> seen =
                        PlayerManager::Instance()->GetController(player.Number());
                    const bool alive = places.contains(other.name);
                    mark("NO BODY OF A LIVING ONE", alive && !seen, "");
                    mark("A BODY OF A DEAD ONE", !alive && seen && !PlayerProperties::IsDead(player), "");
                    if (!alive || !seen) {
                        for (const char* what : {"ANOTHER PLACE", "ANOTHER HEALTH", "ANOTHER WEAPON"})
                            mark(what, false, "");
                        continue;
                    }
                    const float off = Vector3::Distance(seen->Transform().Position(), places[other.name]);
                    mark("ANOTHER PLACE", off > 3.5f, std::to_string(off) + " m off");
                    const int theirs = PlayerProperties::GetHealth(player);
                    mark("ANOTHER HEALTH", theirs != health[other.name],
                         std::to_string(theirs) + " not " + std::to_string(health[other.name]));
                    const Ref<WeaponController>& weapon = seen->WeaponryController()->CurrentWeapon();
                    const int id = weapon ? int(weapon->WeaponId()) : 0;
                    mark("ANOTHER WEAPON", id != held[other.name],
                         std::to_string(id) + " not " + std::to_string(held[other.name]));
                }
            });
        }
    };

    const bool changes = Env("CHANGES", "") != "";
    std::list<Watch> gone;
    std::map<std::string, int> lostLines;
    uint32_t nextChange = 0;
    const bool cuts = Env("CUTS", "") != "";
    std::mt19937 chance(seed);
    int matches = std::atoi(Env("MATCHES", "1").c_str());
    uint8_t state = 255;
    uint32_t changed = 0, playing = 0, played = 0, nextCheck = 0;
    const uint32_t start = match.network.Now();
    bool hasResult = false, compared = false, isOver = false;
    double memory = 0;
    int kills = 0;
    while (match.network.Now() - start < limit * 1000) {
        step();
        const uint32_t now = match.network.Now();
        const uint8_t next = match.StateOf(all.front().name);
        if (next != state) {
            if (Env("VERBOSE", "") != "")
                std::printf("  %u s: state %d %s\n", (now - start) / 1000, int(next),
                            score(all.front().name).c_str());
            if (next == GameStateId::Playing || next == GameStateId::RoundRunning) {
                if (!playing) playing = now, memory = Megabytes();
                for (Watch& watch : all)
                    if (!played) watch.stepTime = 0, watch.frames = 0;
                played = now;
            }
            if (next == GameStateId::GameFinished || next == GameStateId::Winners) {
                if (!isOver) played = now;
                isOver = true;
            }
            state = next, changed = now, compared = false;
            if (isOver && (state == GameStateId::WaitingForPlayers || state == GameStateId::Warmup)) {
                if (--matches <= 0) break;
                isOver = hasResult = false;
                std::printf("NEXT %s, %.0f MB\n",
                            match.As(all.front().name, [] { return GameController::GetLevelName(); }).c_str(),
                            Megabytes());
            }
        }
        if (!compared && now - changed > 3500 && (state == GameStateId::RoundEnding || state >= 200)) {
            compared = true;
            const std::string result = compare("in state " + std::to_string(state));
            if (state >= 200 && !hasResult) {
                hasResult = true;
                std::printf("RESULT %s\n", result.c_str());
                for (const Watch& watch : all)
                    kills += match.As(watch.name, [] {
                        return PlayerPropertiesExtensions::GetKills(RoomClient::Current().LocalPlayer());
                    });
            }
            for (const Watch& watch : all) {
                if (match.StateOf(watch.name) != state && now - changed < 5000)
                    fault("OTHER STATE", watch.name + " is in " + std::to_string(match.StateOf(watch.name)) +
                                             " not " + std::to_string(state));
            }
        }
        // Somebody goes, somebody comes.
        if (changes && state == GameStateId::Playing && now > nextChange) {
            nextChange = now + 20000;
            if (int(all.size()) >= count) {
                const auto leaver = std::next(all.begin(), 1 + long(chance() % (all.size() - 1)));
                match.As(leaver->name, [] { GameManager::Instance()->ExitGame(); });
                if (Env("VERBOSE", "") != "")
                    std::printf("  %u s: %s leaves\n", (now - start) / 1000, leaver->name.c_str());
                for (const auto& [line, times] : leaver->lines) lostLines[line] += times;
                gone.splice(gone.end(), all, leaver);
                nextChange = now + 5000;
            } else {
                enter(entered++);
                if (Env("VERBOSE", "") != "")
                    std::printf("  %u s: %s has come, %s\n", (match.network.Now() - start) / 1000,
                                all.back().name.c_str(), score(all.front().name).c_str());
            }
        }
        // The line of somebody is gone for some seconds.
        if (cuts && state >= 30 && state < 200) {
            if (!cutName.empty() && now > cutEnd) {
                match.network.Restore(cutName);
                cutName.clear();
                nextCut = now + 25000;
            } else if (cutName.empty() && now > nextCut) {
                if (nextCut) {
                    lastCut = cutName = std::next(all.begin(), long(chance() % all.size()))->name;
                    match.network.Cut(cutName);
                    cutEnd = now + 1000 + chance() % 14000;
                    if (Env("VERBOSE", "") != "")
                        std::printf("  %u s: %s without line for %u ms\n", (now - start) / 1000,
                                    cutName.c_str(), cutEnd - now);
                } else {
                    nextCut = now + 10000;
                }
            }
        } else if (!cutName.empty()) {
            match.network.Restore(cutName);
            cutName.clear();
        }
        if (now >= nextCheck) {
            nextCheck = now + 1000;
            if (state > GameStateId::WaitingForPlayers && state < 200) check(now);
        }
    }
    if (!isOver) fault("NO END", "state " + std::to_string(state) + " " + score(all.front().name));
    for (const auto& [name, exit] : match.exits)
        if (std::ranges::find(gone, name, &Watch::name) == gone.end())
            fault("LEFT THE MATCH", name + " " + exit.error);
    Brain::Figures sum;
    std::map<std::string, int> lines = lostLines;
    double stepTime = 0;
    int frames = 0, lives = 0;
    for (Watch& watch : all) {
        const Brain::Figures& f = watch.brain->figures;
        sum.alive += f.alive, sum.walking += f.walking, sum.stuck += f.stuck, sum.thinking += f.thinking,
            sum.thoughts += f.thoughts;
        sum.shots += f.shots, sum.buys += f.buys, sum.noWay += f.noWay,
            sum.longestStuck = std::max(sum.longestStuck, f.longestStuck);
        for (const auto& [at, seconds] : f.stuckAt) sum.stuckAt[at] += seconds;
        for (const auto& [line, times] : watch.lines) lines[line] += times;
        stepTime += watch.stepTime, frames += watch.frames, lives += watch.lives;
    }
    std::printf(
        "MATCH %s %s seed %u loss %.2f bots %d: %u s played, alive %.0f s, walking %.0f s, shots %d, lives "
        "%d, kills %d, stuck %.2f%% of walking (longest %.0f s), noWay %d, buys %d, "
        "client %.3f ms a frame, brain %.3f ms, memory %.0f -> %.0f MB, took %.0f s\n",
        mode.c_str(), level.c_str(), seed, double(loss), count, playing ? (played - playing) / 1000 : 0,
        sum.alive, sum.walking, sum.shots, lives, kills, 100 * sum.stuck / std::max(sum.walking, 1.0),
        sum.longestStuck, sum.noWay, sum.buys, stepTime / std::max(frames, 1) * 1000,
        sum.thinking / std::max(sum.thoughts, 1) * 1000, memory, Megabytes(),
        std::chrono::duration<double>(Clock::now() - begin).count());
    std::printf("  spawned together: %d pairs\n", spawnPairs);
    for (const auto& [change, times] : flagChanges) std::printf("  flag %s x%d\n", change.c_str(), times);
    std::vector<std::pair<double, std::string>> places;
    for (const auto& [at, seconds] : sum.stuckAt) places.emplace_back(seconds, at);
    std::ranges::sort(places, std::greater<>());
    for (size_t i = 0; i < std::min<size_t>(places.size(), 5); ++i)
        std::printf("  stuck %.1f s at %s\n", places[i].first, places[i].second.c_str());
    for (const auto& [kind, details] : faults)
        std::printf("FAULT %s x%d: %s\n", kind.c_str(), faultCounts[kind], details.c_str());
    for (const auto& [line, times] : lines) std::printf("LOG x%d %s\n", times, line.substr(0, 300).c_str());
    std::fflush(stdout);
}

}  // namespace
}  // namespace game
