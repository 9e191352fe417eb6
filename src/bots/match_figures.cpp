#include "bots/match_figures.h"

#include <algorithm>
#include <cstdio>
#include <iterator>
#include <utility>

#include "bots/match_witness.h"
#include "engine/maths/maths.h"
#include "engine/objects/loop.h"
#include "match/game_controller.h"
#include "matchdata/game_state_id.h"
#include "matchdata/player_properties.h"
#include "matchdata/player_properties_extensions.h"
#include "matchdata/room_properties_extensions.h"
#include "player/player_controller.h"

namespace game {

namespace {

// Who dies so many seconds after coming back had no chance.
constexpr double soonAfterBirth = 4.5;
// Seconds of being stuck in one place.
constexpr double worthTelling = 5;
constexpr int fullHealth = 100;
// Metres around a spot.
constexpr float spotSize = 0.5f;

bool IsFought(uint8_t state) {
    return state == GameStateId::Playing || state == GameStateId::RoundRunning ||
           state == GameStateId::BombPlanted;
}

std::string ToPercent(int part, int all) {
    return all == 0 ? "-" : std::to_string(ToInt(100 * float(part) / float(all)));
}

struct Column {
    const char* title;
    const char* meaning;
};
constexpr Column columns[] = {
    {"rounds", "how many were played"},
    {"length", "seconds of a round"},
    {"sight", "seconds from its beginning until somebody sees an enemy"},
    {"hit", "seconds from its beginning until somebody is hurt"},
    {"life", "seconds that players live for each death"},
    {"Ct:Tr", "rounds, kills or flags of each side, by the mode"},
    {"kills", "of each side"},
    {"heads", "% of kills that hit the head"},
    {"bomb", "who died of its explosion"},
    {"early", "% of deaths within 4.5 s of coming back"},
    {"stuck", "seconds in which somebody wanted to walk and couldn't"},
    {"still", "seconds that somebody stood on one spot at most"},
    {"first", "kills and deaths of the first player, whom --newcomer has play like one"},
};
constexpr int width = 9;

std::string ToCell(const std::string& text) {
    return std::string(size_t(std::max(width - int(text.size()), 1)), ' ') + text;
}

}  // namespace

std::string MatchFigures::Mean::ToText() const {
    char text[32] = "-";
    if (count > 0) std::snprintf(text, sizeof(text), "%.1f", sum / count);
    return text;
}

void MatchFigures::Watch(std::list<MatchPlayer>& players, uint8_t state, double seconds) {
    for (MatchPlayer& player : players) {
        player.Do([&] {
            WatchLegs(player, seconds);
            const Ref<GameController>& match = GameController::Instance();
            if (!match || match == player.watched) return;
            player.watched = match;
            match->PlayerWasKilledEvent.AddListener([this, match = match.OrNull()](const HitEventArgs& kill) {
                OnDeath(kill, Time::Now() - match->PlayerSpawnedTime());
            });
        });
    }
    WatchRound(players, state, seconds);
    if (!players.empty()) WatchScore(players.front(), state);
}

// Once the match is over, before the next one begins.
void MatchFigures::WatchScore(MatchPlayer& player, uint8_t state) {
    const bool isOver = state >= GameStateId::Winners;
    if (isOver && !isScored) {
        player.Do([&] {
            const std::shared_ptr<Room> room = RoomClient::Current().CurrentRoom();
            if (!room) return;
            score.Add({RoomPropertiesExtensions::GetTeamScore(*room, Team::Ct),
                       RoomPropertiesExtensions::GetTeamScore(*room, Team::Tr)});
            const RoomPlayer self = RoomClient::Current().LocalPlayer();
            first.Add(
                {PlayerPropertiesExtensions::GetKills(self), PlayerPropertiesExtensions::GetDeaths(self)});
        });
    }
    isScored = isOver;
}

void MatchFigures::WatchRound(std::list<MatchPlayer>& players, uint8_t state, double seconds) {
    if (!IsFought(state)) {
        if (isRunning) rounds.Add(roundTime);
        isRunning = false;
        return;
    }
    if (!isRunning) {
        isRunning = true;
        isSeen = isHit = false;
        roundTime = 0;
    }
    roundTime += seconds;
    bool sees = false, isHurt = false;
    for (MatchPlayer& player : players) {
        player.Do([&] {
            const Ref<GameController>& match = GameController::Instance();
            if (!match || !match->IsPlayerAlive()) return;
            secondsAlive += seconds;
            WatchSpot(player, seconds);
            sees |= bool(player.brain->Senses().Enemy());
            isHurt |= PlayerProperties::GetHealth(match->Player()) < fullHealth;
        });
    }
    if (sees && !std::exchange(isSeen, true)) firstSight.Add(roundTime);
    if (isHurt && !std::exchange(isHit, true)) firstHit.Add(roundTime);
}

void MatchFigures::WatchLegs(MatchPlayer& player, double seconds) {
    const float since = player.brain->Legs().StuckFor();
    if (since > 0) {
        const double more = player.wasStuck ? seconds : since;
        stuck += more;
        const Vector3 place = GameController::Instance()->PlayerController()->Transform().Position();
        stuckAt[{ToInt(place.x), ToInt(place.z)}] += more;
    }
    player.wasStuck = since > 0;
}

void MatchFigures::WatchSpot(MatchPlayer& player, double seconds) {
    const Vector3 place = GameController::Instance()->PlayerController()->Transform().Position();
    if (Vector3::Distance(place, player.spot) > spotSize) {
        player.spot = place;
        player.secondsOnSpot = 0;
    }
    player.secondsOnSpot += seconds;
    longestStand = std::max(longestStand, player.secondsOnSpot);
}

void MatchFigures::OnDeath(const HitEventArgs& kill, double secondsAlive) {
    const uint8_t state = GameController::Instance()->GetCurrentStateId();
    // Who stands too near to the bomb dies when its round is over.
    if (!IsFought(state) && state != GameStateId::RoundEnding) return;
    ++deaths;
    early += secondsAlive < soonAfterBirth;
    if (kill.HitsMessage.weaponId == WeaponId::Bomb) {
        ++byBomb;
        return;
    }
    headshots += kill.IsHeadshot;
    ++(PlayerPropertiesExtensions::GetTeam(kill.Shooter) == Team::Ct ? kills.one : kills.other);
}

void MatchFigures::Add(const MatchFigures& other) {
    rounds.Add(other.rounds);
    firstSight.Add(other.firstSight);
    firstHit.Add(other.firstHit);
    secondsAlive += other.secondsAlive;
    longestStand = std::max(longestStand, other.longestStand);
    stuck += other.stuck;
    deaths += other.deaths;
    headshots += other.headshots;
    byBomb += other.byBomb;
    early += other.early;
    score.Add(other.score);
    kills.Add(other.kills);
    first.Add(other.first);
    for (const auto& [place, seconds] : other.stuckAt) stuckAt[place] += seconds;
}

std::string MatchFigures::Legend() {
    std::string text;
    for (const Column& column : columns) text += ToCell(column.title) + "  " + column.meaning + "\n";
    return text;
}

std::string MatchFigures::Titles() {
    std::string text = ToCell("seed");
    for (const Column& column : columns) text += ToCell(column.title);
    return text;
}

std::string MatchFigures::ToRow(const std::string& name) const {
    const std::string cells[] = {name,
                                 std::to_string(rounds.count),
                                 rounds.ToText(),
                                 firstSight.ToText(),
                                 firstHit.ToText(),
                                 Mean{secondsAlive, deaths}.ToText(),
                                 score.ToText(),
                                 kills.ToText(),
                                 ToPercent(headshots, kills.one + kills.other),
                                 std::to_string(byBomb),
                                 ToPercent(early, deaths),
                                 std::to_string(ToInt(stuck)),
                                 std::to_string(ToInt(longestStand)),
                                 first.ToText()};
    static_assert(std::size(cells) == std::size(columns) + 1);
    std::string text;
    for (const std::string& cell : cells) text += ToCell(cell);
    return text;
}

std::string MatchFigures::StuckPlaces() const {
    std::string text;
    for (const auto& [place, seconds] : stuckAt) {
        if (seconds > worthTelling)
            text += "Stuck for " + std::to_string(ToInt(seconds)) + " s at " + std::to_string(place.first) +
                    "," + std::to_string(place.second) + "\n";
    }
    return text;
}

}  // namespace game
