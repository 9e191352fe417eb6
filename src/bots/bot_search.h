#pragma once

#include "bots/bot_goal.h"

namespace game {

class BotSenses;
struct BotSelf;

// What a bot does with an area: goes after enemies there, or watches where they will come from.
class BotSearch {
public:
    static constexpr float Everywhere = 1000;

    // Follows what it knows of enemies, or looks around, within so many metres of a place.
    BotGoal Roam(const BotSelf& self, const BotSenses& senses, Vector3 middle, float radius);
    // Stands where it sees a part of the enemies' way from their origin to the middle, for as long as its patience
    // lasts. Goes after those whom it hears nearby.
    BotGoal Guard(const BotSelf& self, const BotSenses& senses, Vector3 middle, float radius, Vector3 origin);

private:
    BotGoal PickPost(const BotSelf& self, Vector3 middle, float radius, Vector3 origin) const;

    BotGoal goal;
    // What it was chosen for.
    Vector3 middle;
    bool isGuard = false;
    // Engine times.
    float begin = 0;
    float end = 0;
};

}  // namespace game
