#include "bots/bot_match.h"

#include <unistd.h>

#include <algorithm>
#include <chrono>
#include <fstream>

#include "engine/base/log.h"
#include "engine/base/options.h"
#include "engine/maths/maths.h"
#include "engine/maths/random.h"
#include "engine/objects/loop.h"
#include "match/game_controller.h"
#include "match/game_manager.h"
#include "match/mode_settings.h"
#include "matchdata/game_state_id.h"
#include "modes/level_definitions.h"
#include "net/photon_exceptions.h"
#include "net/photon_matchmaker.h"

namespace game {

namespace {

constexpr const char* server = "local:hub";
constexpr const char* region = "test";
// Seconds: between two disturbances, for which a line is cut at most, and until whoever comes back knows
// everything.
constexpr double calm = 12, longestCut = 14, recovery = 12;
// After the beginning of a state, when everybody has heard of it.
constexpr double settled = 3.5;
// What somebody who comes only now has changed may take so long to everybody else.
constexpr double onTheWay = 1;

bool IsPlayed(uint8_t state) {
    return state > GameStateId::WaitingForPlayers && state < GameStateId::Winners;
}

int GetMegabytes() {
    std::ifstream file("/proc/self/statm");
    long all = 0, resident = 0;
    file >> all >> resident;
    return int(resident * sysconf(_SC_PAGESIZE) / 1000000);
}

}  // namespace

BotMatch::BotMatch(const BotMatchSettings& settings)
    : settings(settings), network(settings.seed), random(settings.seed) {
    network.SetWeather(settings.weather);
    network.Open("hub", hub);
}

BotMatch::~BotMatch() = default;

// --- who plays ---

void BotMatch::Enter() {
    MatchPlayer& player = members.emplace_back();
    const int number = entered++;
    player.name = "b" + std::to_string(number);
    player.unsettledUntil = Seconds() + recovery;
    player.Do([&] {
        Random::Seed(settings.seed * 1000 + unsigned(number));
        Log::SetListener([this, &player](LogLevel level, std::string_view tag, std::string_view text) {
            if (level >= LogLevel::Warning)
                witness.Add("Error in the log: [" + std::string(tag) + "] " + std::string(text), player.name,
                            Seconds());
        });
        Options::Set("room-server", server);
        RoomClient& room = RoomClient::Current();
        room.SetLocalNetwork(&network, player.name);
        room.SetUserId(player.name);
        room.RunInLoop();
        player.brain = Object::MakeWith<Brain>("Brain");
        player.brain->GetObject().SurviveSceneLoads();
        if (settings.hasNewcomer && number == 0) player.brain->SetSkill(BotSkill::Newcomer);
        player.search = EnterMatch(player);
    });
}

Task<> BotMatch::EnterMatch(MatchPlayer& player) {
    player.mode = GameModeUtils::Load(settings.mode);
    ModeSettings::Change(*player.mode, settings.changes);
    if (room.empty()) {
        CreateGameOptions options(player.mode);
        options.NickName = player.name;
        if (settings.hasNewcomer) options.SandboxFilter = SandboxFilter::True;
        if (!settings.level.empty()) options.Levels = {LevelDefinitions::GetLevel(settings.level)};
        room = (co_await PhotonMatchmaker::Create(region, options)).RoomName;
    } else {
        // No search finds a match that is about to end.
        JoinGameOptions options(room);
        options.NickName = player.name;
        try {
            co_await PhotonMatchmaker::Join(region, options);
        } catch (const JoinRoomFailedException&) {
            // Places are kept for a while for those of the last match. The next one tries again.
            player.hasLeft = true;
            co_return;
        }
    }
    GameManager::InitGame({.Nickname = player.name, .IsBot = true}, [&](bool, const std::string& error) {
        player.hasLeft = true;
        if (!player.isLeaving) witness.Add("Somebody is thrown out", player.name + " " + error, Seconds());
    });
}

// --- the match ---

void BotMatch::Step() {
    const float delta = float(settings.frame) / 1000;
    network.Advance(settings.frame);
    for (MatchPlayer& player : members) player.Do([&] { Loop::Step(delta); });
    figures.Watch(members, state, delta);
    members.remove_if([](const MatchPlayer& player) { return player.hasLeft; });
}

void BotMatch::Run() {
    using Clock = std::chrono::steady_clock;
    const Clock::time_point begin = Clock::now();
    const double end = Seconds() + settings.limit * settings.matches;
    while (finished < settings.matches) {
        // One after the other, so that each finds the others' match.
        const bool isEntering = !members.empty() && members.back().State() == GameStateId::None;
        if (int(members.size()) < settings.players && !isEntering &&
            (entered < settings.players || settings.isRestless))
            Enter();
        Step();
        WatchState();
        if (settings.isRestless) Disturb();
        if (members.empty() || Seconds() > end) {
            witness.Add("The match doesn't end", "state " + std::to_string(state), Seconds());
            break;
        }
    }
    duration = std::chrono::duration<double>(Clock::now() - begin).count();
}

void BotMatch::WatchState() {
    const double now = Seconds();
    const uint8_t next = members.front().State();
    // On the way from one match to the next there is none.
    if (next != state && next != GameStateId::None) {
        const bool wasOver = state >= GameStateId::Winners;
        state = next;
        stateBegin = now;
        room = members.front().Do([] { return RoomClient::Current().CurrentRoom()->Name(); });
        isCompared = false;
        if (wasOver && state < GameStateId::Winners) {
            ++finished;
            memory.push_back(GetMegabytes());
        }
    }
    if (!isCompared && now - stateBegin > settled &&
        (state == GameStateId::RoundEnding || state == GameStateId::LevelUp)) {
        isCompared = witness.CompareResults(members, now, now - stateBegin > settled + onTheWay);
    }
    if (now >= nextLook && IsPlayed(state)) {
        nextLook = now + 1;
        witness.Look(members, now);
    } else if (!IsPlayed(state)) {
        witness.Forget();
    }
}

void BotMatch::Disturb() {
    const double now = Seconds();
    if (!cutName.empty() && now > cutEnd) {
        network.Restore(cutName);
        cutName.clear();
    }
    if (!IsPlayed(state) || now < nextDisturbance || !cutName.empty() ||
        int(members.size()) < settings.players)
        return;
    nextDisturbance = now + calm;
    // Not the first one, whose state is watched.
    MatchPlayer& player = *std::next(members.begin(), 1 + long(random() % (members.size() - 1)));
    if (player.State() == GameStateId::None) return;
    if (random() % 3 == 0) {
        player.isLeaving = true;
        player.Do([] { GameManager::Instance()->ExitGame(); });
    } else {
        cutName = player.name;
        cutEnd = now + 1 + double(random() % 1000) / 1000 * (longestCut - 1);
        player.unsettledUntil = cutEnd + recovery;
        network.Cut(cutName);
    }
}

std::string BotMatch::Costs() const {
    std::string text = std::to_string(ToInt(duration)) + " s";
    for (const int megabytes : memory) text += ", " + std::to_string(megabytes) + " MB";
    return text;
}

}  // namespace game
