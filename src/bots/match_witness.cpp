#include "bots/match_witness.h"

#include <sstream>

#include "bots/walk_grid.h"
#include "match/game_controller.h"
#include "matchdata/game_state_id.h"
#include "matchdata/player_properties.h"
#include "matchdata/player_properties_extensions.h"
#include "matchdata/room_properties_extensions.h"
#include "player/drops/weapon_drop_manager.h"
#include "player/movement/movement_modifiers.h"
#include "player/player_controller.h"
#include "player/player_manager.h"
#include "player/weaponry_controller.h"

namespace game {

namespace {

// Seconds that news may take on a bad line, and what players may take to get somewhere.
constexpr double news = 4, wayOut = 5, longestStuck = 30, longestDeath = 15;
// Metres by which somebody may be ahead of what others see.
constexpr float lead = 3.5f;

int GetWeapon(const PlayerController& player) {
    const Ref<WeaponController>& weapon = player.WeaponryController()->CurrentWeapon();
    return weapon ? int(weapon->WeaponId()) : 0;
}

std::string ToText(Vector3 place) {
    std::ostringstream text;
    text.precision(1);
    text << std::fixed << place.x << ',' << place.y << ',' << place.z;
    return text.str();
}

// "b1" is found in "b1 of b12", and not in "b10 of b12".
std::string AsWord(const std::string& name) {
    return " " + name + " ";
}

RoomPlayer FindPlayer(const std::string& name) {
    for (const RoomPlayer& player : RoomClient::Current().Players()) {
        if (player.Nickname() == name) return player;
    }
    return nullptr;
}

// All that a match comes to, as one client knows it.
std::string DescribeResult() {
    const std::shared_ptr<Room> room = RoomClient::Current().CurrentRoom();
    std::ostringstream text;
    text << RoomPropertiesExtensions::GetTeamScore(*room, Team::Ct) << ':'
         << RoomPropertiesExtensions::GetTeamScore(*room, Team::Tr);
    if (RoomPropertiesExtensions::HasFinalWinTeam(*room)) {
        const RoundOutcome outcome = RoomPropertiesExtensions::GetFinalWinTeam(*room);
        text << (outcome.IsDraw ? " draw" : " won by " + game::ToText(outcome.Team));
    }
    using Get = PlayerPropertiesExtensions;
    for (const RoomPlayer& player : RoomClient::Current().Players())
        text << ", " << player.Nickname() << ' ' << Get::GetScore(player) << " points "
             << Get::GetKills(player) << '/' << Get::GetDeaths(player) << '/' << Get::GetAssists(player)
             << " $" << Get::GetMoney(player);
    return text.str();
}

}  // namespace

uint8_t MatchPlayer::State() {
    return Do([] {
        const Ref<GameController>& match = GameController::Instance();
        return match && match->GetCurrentState() && RoomClient::Current().IsInRoom()
                   ? match->GetCurrentStateId()
                   : GameStateId::None;
    });
}

void MatchWitness::Add(const std::string& kind, const std::string& details, double now) {
    Fault& fault = faults[kind];
    if (fault.count++ == 0) fault.first = details + " at " + std::to_string(int(now)) + " s";
}

std::string MatchWitness::Faults() const {
    std::string text;
    for (const auto& [kind, fault] : faults)
        text += kind + ", " + std::to_string(fault.count) + " times, first " + fault.first + "\n";
    return text;
}

void MatchWitness::Expect(bool isRight, const std::string& kind, const std::string& whom,
                          const std::string& details, double now, double patience) {
    const std::string key = kind + "\n" + AsWord(whom);
    if (isRight) {
        wrongSince.erase(key);
    } else if (const auto [since, isNew] = wrongSince.try_emplace(key, now); now - since->second > patience) {
        Add(kind, whom + " " + details, now);
        since->second = now;
    }
}

void MatchWitness::Look(Players& players, double now) {
    std::map<std::string, Truth> truths;
    for (MatchPlayer& player : players) {
        if (player.hasLeft) continue;
        if (const auto truth = player.Do([&] { return LookAt(player, now); })) truths[player.name] = *truth;
    }
    for (MatchPlayer& player : players) {
        if (truths.contains(player.name) && now >= player.unsettledUntil)
            player.Do([&] { CompareViews(player, truths, now); });
    }
}

std::optional<MatchWitness::Truth> MatchWitness::LookAt(MatchPlayer& player, double now) {
    if (player.State() == GameStateId::None || now < player.unsettledUntil) {
        std::erase_if(wrongSince, [&](const auto& wrong) {
            return wrong.first.find(AsWord(player.name)) != std::string::npos;
        });
        return {};
    }
    const GameController& match = *GameController::Instance();
    Truth truth{.isAlive = match.IsPlayerAlive() && !PlayerProperties::IsDead(match.Player())};
    const uint8_t state = match.GetCurrentStateId();
    const bool comesBack = state == GameStateId::Playing || state == GameStateId::Warmup;
    Expect(truth.isAlive || !comesBack, "Somebody doesn't come back to life", player.name, "", now,
           longestDeath);
    if (!truth.isAlive) return truth;
    const PlayerController& body = *match.PlayerController();
    truth.place = body.Transform().Position();
    truth.health = PlayerProperties::GetHealth(match.Player());
    truth.weapon = GetWeapon(body);
    const std::string place = "at " + ToText(truth.place);
    const WalkGrid& grid = WalkGrid::OfLevel();
    Expect(truth.weapon != 0, "Somebody has nothing in their hands", player.name, place, now, news);
    // With little gravity roofs are in reach.
    const bool canFly = MovementModifiers::Current->Gravity < MovementModifiers().Gravity;
    Expect(canFly || grid.Nearest(truth.place, 1.5f) >= 0, "Somebody is where nobody can walk", player.name,
           place, now, wayOut);
    Expect(player.brain->Legs().StuckFor() == 0, "Somebody is stuck", player.name, place, now, longestStuck);
    if (match.IsWeaponDropSupport()) LookAtDrops(player, now);
    return truth;
}

void MatchWitness::LookAtDrops(MatchPlayer& player, double now) {
    if (!WeaponDropManager::IsInitialized()) return;
    const WalkGrid& grid = WalkGrid::OfLevel();
    for (const auto& [id, drop] : WeaponDropManager::Instance()->GetDroppedWeapons()) {
        if (drop->IsPickUpLocked()) continue;
        const Vector3 place = drop->GetObject().Position();
        // Weapons can also be taken from afar.
        const bool isBomb = drop->WeaponId() == WeaponId::Bomb;
        const float reach = isBomb ? 1 : 3.5f;
        Expect(!grid.Within(place, reach).empty(),
               isBomb ? "The bomb is out of reach" : "A weapon is out of reach",
               player.name + " sees " + game::ToText(drop->WeaponId()) + " number " + std::to_string(id),
               "at " + ToText(place), now, wayOut);
    }
}

void MatchWitness::CompareViews(MatchPlayer& watcher, const std::map<std::string, Truth>& truths,
                                double now) {
    for (const auto& [name, truth] : truths) {
        if (name == watcher.name) continue;
        const std::string whom = watcher.name + " of " + name;
        const auto expect = [&](bool isRight, const char* kind, const std::string& details) {
            Expect(isRight, std::string("Others don't know ") + kind, whom, details, now, news);
        };
        const RoomPlayer player = FindPlayer(name);
        expect(bool(player), "who is there", "");
        if (!player) continue;
        const Ref<PlayerController> body = PlayerManager::Instance()->GetController(player.Number());
        const bool isSeenAlive = body && !PlayerProperties::IsDead(player);
        expect(isSeenAlive == truth.isAlive, "who is alive", truth.isAlive ? "who is" : "who isn't");
        const bool isComparable = isSeenAlive && truth.isAlive;
        const Vector3 place = isComparable ? body->Transform().Position() : truth.place;
        const int health = isComparable ? PlayerProperties::GetHealth(player) : truth.health;
        const int weapon = isComparable ? GetWeapon(*body) : truth.weapon;
        expect(Vector3::Distance(place, truth.place) < lead, "where somebody is",
               ToText(place) + " in place of " + ToText(truth.place));
        expect(health == truth.health, "how somebody is",
               std::to_string(health) + " in place of " + std::to_string(truth.health));
        expect(weapon == truth.weapon, "what somebody has in hand",
               std::to_string(weapon) + " in place of " + std::to_string(truth.weapon));
    }
}

bool MatchWitness::CompareResults(Players& players, double now, bool isLast) {
    bool isSame = true;
    std::string first;
    for (MatchPlayer& player : players) {
        if (player.State() == GameStateId::None || now < player.unsettledUntil) continue;
        const std::string result = player.Do([] { return DescribeResult(); });
        if (first.empty()) first = result;
        if (result == first) continue;
        isSame = false;
        if (isLast) Add("Not everybody has the same result", player.name + ": " + result + "; " + first, now);
    }
    kills = 0;
    for (MatchPlayer& player : players)
        kills += player.Do(
            [] { return PlayerPropertiesExtensions::GetKills(RoomClient::Current().LocalPlayer()); });
    return isSame || isLast;
}

}  // namespace game
