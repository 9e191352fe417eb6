#pragma once

#include <cstdint>
#include <list>
#include <map>
#include <random>
#include <string>
#include <vector>

#include "bots/match_figures.h"
#include "bots/match_witness.h"
#include "engine/base/task.h"
#include "modes/game_mode.h"
#include "room/local_network.h"
#include "room/room_hub.h"

namespace game {

struct BotMatchSettings {
    std::string mode = GameModeNames::DeathMatch;
    // Any of the mode's unless given.
    std::string level;
    int players = 10;
    // The same numbers lead to about the same match.
    uint32_t seed = 1;
    // They go on to as many.
    int matches = 1;
    // Those of the mode's controller that are others here, by the names of their fields.
    std::map<std::string, double> changes;
    LinkWeather weather;
    // The match is one for newcomers, and the first player plays like one.
    bool hasNewcomer = false;
    // Now and then somebody leaves, somebody else comes, and the line of one is cut for some seconds.
    bool isRestless = false;
    // Milliseconds of a frame, and seconds after which the match should long be over.
    uint32_t frame = 33;
    int limit = 1500;
};

// Whole matches of bots, in one process, without pictures and sound and faster than life. What goes wrong
// meanwhile is written down:
//
//     BotMatch match({.mode = GameModeNames::Defuse, .players = 4});
//     match.Run();
//     EXPECT_EQ(match.Faults(), "");
class BotMatch {
public:
    explicit BotMatch(const BotMatchSettings& settings);
    ~BotMatch();
    BotMatch(const BotMatch&) = delete;

    // To the end of the last match.
    void Run();
    // A line for each kind of fault; empty for a good match.
    std::string Faults() const { return witness.Faults(); }
    int Kills() const { return witness.Kills(); }
    const MatchFigures& Figures() const { return figures; }
    // How long it took, and how much memory each match needed.
    std::string Costs() const;

private:
    void Enter();
    Task<> EnterMatch(MatchPlayer& player);
    void Step();
    // What others do to the match.
    void Disturb();
    void WatchState();
    double Seconds() const { return network.Now() / 1000.0; }

    const BotMatchSettings settings;
    LocalNetwork network;
    RoomHub hub;
    std::mt19937 random;
    MatchWitness witness;
    MatchFigures figures;
    std::list<MatchPlayer> members;
    int entered = 0;
    // Where they play.
    std::string room;

    uint8_t state = 0;
    // When the present state began, and what comes next; seconds of the network.
    double stateBegin = 0;
    double nextLook = 0;
    double nextDisturbance = 0;
    double cutEnd = 0;
    std::string cutName;
    // Everybody's result of this state.
    bool isCompared = false;
    int finished = 0;

    // Seconds of the computer.
    double duration = 0;
    // Megabytes after each match.
    std::vector<int> memory;
};

}  // namespace game
