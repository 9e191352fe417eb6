#pragma once

#include <cstdint>
#include <list>
#include <map>
#include <optional>
#include <string>

#include "bots/brain.h"
#include "engine/base/client.h"
#include "engine/base/task.h"
#include "modes/game_mode.h"

namespace game {

class GameController;

// One of those whom a BotMatch watches.
struct MatchPlayer {
    std::string name;
    Client client;
    Ref<Brain> brain;
    Ref<GameMode> mode;
    Task<> search;
    bool isLeaving = false;
    bool hasLeft = false;
    // Until then others may know little of them, and they of others; seconds.
    double unsettledUntil = 0;
    // For MatchFigures: the match whose deaths it hears of, whether they couldn't get on in the last frame,
    // and where they have stood for how many seconds.
    Ref<GameController> watched;
    bool wasStuck = false;
    Vector3 spot;
    double secondsOnSpot = 0;

    template <class F>
    auto Do(F&& work) {
        Client::Scope scope(client);
        return work();
    }
    // Of the match; GameStateId::None before it runs for them.
    uint8_t State();
};

// Compares what the clients of a match know of it, and of each other. Whatever isn't true for longer than it
// takes to travel is a fault.
class MatchWitness {
public:
    using Players = std::list<MatchPlayer>;

    // Once a second or so, while a match is played; seconds.
    void Look(Players& players, double now);
    // Once a result is there: everybody has the same. While they differ it is false, until the last time,
    // when that is a fault.
    bool CompareResults(Players& players, double now, bool isLast);
    void Add(const std::string& kind, const std::string& details, double now);
    // Between two matches: what was wrong at the end of one says nothing of the next.
    void Forget() { wrongSince.clear(); }

    std::string Faults() const;
    // Kills of all, when the last result was there.
    int Kills() const { return kills; }

private:
    // What is true of somebody, by their own client.
    struct Truth {
        bool isAlive = false;
        Vector3 place;
        int health = 0;
        int weapon = 0;
    };
    struct Fault {
        int count = 0;
        std::string first;
    };

    std::optional<Truth> LookAt(MatchPlayer& player, double now);
    void LookAtDrops(MatchPlayer& player, double now);
    void CompareViews(MatchPlayer& watcher, const std::map<std::string, Truth>& truths, double now);
    // A fault once it has been so for a while.
    void Expect(bool isRight, const std::string& kind, const std::string& whom, const std::string& details,
                double now, double patience);

    std::map<std::string, Fault> faults;
    // Since when it isn't as it should be.
    std::map<std::string, double> wrongSince;
    int kills = 0;
};

}  // namespace game
