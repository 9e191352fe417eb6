#pragma once

#include <cstdint>
#include <list>
#include <map>
#include <string>
#include <utility>

namespace game {

struct HitEventArgs;
struct MatchPlayer;

// What a match was like to play, in figures by which levels and bots are tuned: when teams meet, how long a
// life and a round last, which side wins, how players die and where bots are stuck. Several matches add up.
class MatchFigures {
public:
    // After each frame of all players' clients: the match's state (GameStateId), and the seconds that it
    // took.
    void Watch(std::list<MatchPlayer>& players, uint8_t state, double seconds);
    void Add(const MatchFigures& other);

    // What the columns of ToRow mean, a line for each, and their heads.
    static std::string Legend();
    static std::string Titles();
    std::string ToRow(const std::string& name) const;
    // Where bots were stuck for more than some seconds, a line for each place.
    std::string StuckPlaces() const;

private:
    // Sums and how many went into them.
    struct Mean {
        double sum = 0;
        int count = 0;
        void Add(double value) { sum += value, ++count; }
        void Add(const Mean& other) { sum += other.sum, count += other.count; }
        std::string ToText() const;
    };
    struct Pair {
        int one = 0;
        int other = 0;
        void Add(const Pair& more) { one += more.one, other += more.other; }
        std::string ToText() const { return std::to_string(one) + ":" + std::to_string(other); }
    };

    void WatchRound(std::list<MatchPlayer>& players, uint8_t state, double seconds);
    void WatchLegs(MatchPlayer& player, double seconds);
    void WatchSpot(MatchPlayer& player, double seconds);
    void WatchScore(MatchPlayer& player, uint8_t state);
    void OnDeath(const HitEventArgs& kill, double secondsAlive);

    // Seconds from the beginning of a round: until it ends, until somebody sees an enemy, until somebody is
    // hit.
    Mean rounds, firstSight, firstHit;
    // Of the present round, while it runs.
    double roundTime = 0;
    bool isRunning = false, isSeen = false, isHit = false;

    double secondsAlive = 0, stuck = 0, longestStand = 0;
    int deaths = 0, headshots = 0, byBomb = 0, early = 0;
    // Of Ct and Tr.
    Pair score, kills;
    // Kills and deaths of the first player.
    Pair first;
    // The present match's score is counted.
    bool isScored = false;
    // Seconds by metres, x and z.
    std::map<std::pair<int, int>, double> stuckAt;
};

}  // namespace game
