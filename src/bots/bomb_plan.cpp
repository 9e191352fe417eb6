#include "bots/bomb_plan.h"

#include <functional>
#include <random>

namespace game {

BombPlan BombPlan::OfRound(const std::string& room, int round) {
    // One that mixes its seed well: the seeds of a match lie at equal distances.
    std::mt19937 random(uint32_t(std::hash<std::string>()(room)) + uint32_t(round) * 7919);
    const Kind kind = Kind(random() % 3);
    return {.kind = kind, .number = uint32_t(random() >> 8)};
}

double BombPlan::AttackBegin() const {
    const double later = number / 64 % 16;
    return kind == Kind::Rush ? 18 + later / 2 : 30 + later;
}

}  // namespace game
