#pragma once

#include <cstdint>
#include <string>

namespace game {

// How attackers take a bomb site, and how defenders share the sites. It is drawn for each round from the
// room's name and the round's number, so that all bots of a match have the same one without a word.
struct BombPlan {
    enum class Kind : uint8_t {
        // Early, by the shortest way.
        Rush,
        // From two sides at the same time.
        Split,
        // Some make noise at another site first, and the others wait for that.
        Feint,
    };
    Kind kind = Kind::Rush;
    // Anything: what is chosen by it is the same for all.
    uint32_t number = 0;

    static BombPlan OfRound(const std::string& room, int round);
    // The attackers' site among so many, and another one.
    int Target(int sites) const { return int(number % uint32_t(sites)); }
    int Decoy(int sites) const { return (Target(sites) + 1) % sites; }
    // The second of the round at which the attackers go for it, all at once.
    double AttackBegin() const;
    // The site that a defender holds, by their place in the team.
    int Post(int rank, int sites) const { return int((number / 8 + uint32_t(rank)) % uint32_t(sites)); }
};

}  // namespace game
