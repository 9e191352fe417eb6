#pragma once

#include <optional>

#include "bots/bomb_approach.h"
#include "bots/bomb_plan.h"
#include "bots/bot_search.h"

namespace game {

class BombSite;
struct PlayerInputs;

// What a bot does about the bomb: carries it to a site by the plan of the round and plants it, guards the
// sites, defuses it, and runs from it in time.
class BombGoals {
public:
    // Nothing in modes without a bomb, and once it is over. Presses what is to be pressed there.
    std::optional<BotGoal> Choose(const BotSelf& self, const BotSenses& senses, PlayerInputs& inputs);

private:
    BotGoal Attack(const BotSelf& self, const BotSenses& senses, PlayerInputs& inputs);
    BotGoal Plant(const BotSelf& self, const BotSenses& senses, const BombSite& site, PlayerInputs& inputs);
    // Each holds a site. When another one is lost they go there.
    BotGoal Defend(const BotSelf& self, const BotSenses& senses);
    // One whose bots are all dead, or half of them; -1 for none.
    int FindLostSite(const BotSelf& self, int count, bool isHalfEnough) const;
    BotGoal Defuse(const BotSelf& self, const BotSenses& senses, Vector3 bomb, PlayerInputs& inputs);
    // Away from a bomb that is about to explode.
    BotGoal Flee(const BotSelf& self, Vector3 bomb);

    // Of the round, once it has begun, and where both teams come from.
    bool isPlanned = false;
    BombPlan plan;
    Vector3 start;
    Vector3 enemyStart;
    BotSearch search;
    // Where it plants, and where it flees to, once it knows.
    std::optional<Vector3> plantPlace;
    std::optional<Vector3> refuge;
    // To the attackers' site, once they wait for the others.
    std::optional<BombApproach> approach;
};

}  // namespace game
