#pragma once

#include <optional>

#include "bots/bomb_goals.h"
#include "bots/bot_search.h"
#include "bots/flag_goals.h"

namespace game {

// Decides where a bot goes: where the match is decided (the bomb and its sites, the flags, the hat), to a
// better gun, behind cover, and wherever an enemy is.
class BotGoals {
public:
    // At the beginning of a life.
    void Begin() { *this = {}; }
    // Presses what is to be pressed there.
    BotGoal Choose(const BotSelf& self, const BotSenses& senses, PlayerInputs& inputs);

private:
    // Where the enemy doesn't see it, while it reloads, and once in a life when it is badly hurt.
    std::optional<BotGoal> ChooseCover(const BotSelf& self, const BotSenses& senses);
    // Nearer to an enemy whom its weapon doesn't reach.
    static std::optional<BotGoal> ChooseAttack(const BotSelf& self, const BotSenses& senses);
    // A large gun that lies about in sight, for who has none that shoots.
    std::optional<BotGoal> ChooseGun(const BotSelf& self, PlayerInputs& inputs);
    static std::optional<BotGoal> ChooseHat();
    // Where enemies begin, at first: nobody waits long for somebody to shoot at.
    std::optional<BotGoal> ChooseOpening(const BotSelf& self, const BotSenses& senses);

    BombGoals bomb;
    FlagGoals flags;
    BotSearch search;
    std::optional<BotGoal> cover, gun;
    std::optional<Vector3> enemyStart;
    // Engine times.
    float coverEnd = 0;
    float retreatEnd = 0;
    float nextGunLook = 0;
};

}  // namespace game
