#pragma once

#include <vector>

#include "bots/bot_goal.h"
#include "bots/walk_grid.h"

namespace game {

struct BotSelf;

// Where a bot waits for enemies. It waits like a person: keeps still for some seconds, steps to another corner
// nearby, crouches or looks around, and comes back. It keeps off the places of teammates, and rather watches what
// none of them does.
class BotPost {
public:
    // Within so many metres of a place, if possible with a view of the enemies' way there from their origin.
    // It is another post once the bot's patience is over. Who is alert keeps still.
    BotGoal Hold(const BotSelf& self, Vector3 middle, float radius, Vector3 origin, bool isAlert);
    bool IsHeld() const { return end > 0; }
    void Leave() { end = 0; }

private:
    // The best of some that it looks at; any, without a view, if none of them is good.
    BotGoal Pick(const BotSelf& self, const std::vector<const WalkGrid::Node*>& places) const;
    // To another corner, or back.
    void Step(const BotSelf& self);

    Vector3 middle;
    // Nodes of the navigation grid.
    std::vector<int> enemyWay;
    BotGoal post;
    // What it does there now.
    BotGoal goal;
    bool isAside = false;
    // Engine times: of the next step, and of the next post.
    float stepTime = 0;
    float end = 0;
};

}  // namespace game
