#pragma once

#include "bots/bot_goal.h"

namespace game {

class BotSenses;
struct BotSelf;

// What a bot does with an area: goes after enemies there, or watches where they will come from.
class BotSearch {
public:
    // Follows what it knows of enemies, or looks around, within so many metres of a place.
    BotGoal Roam(const BotSelf& self, const BotSenses& senses, Vector3 middle, float radius);
    // Stands where it sees a part of the enemies' way from their origin to the middle, for as long as its
    // patience lasts. Lets those whom it hears nearby come, and goes after them once they are silent.
    BotGoal Guard(const BotSelf& self, const BotSenses& senses, Vector3 middle, float radius, Vector3 origin);
    // From one part of the level to another, where it watches for some seconds. Goes after enemies nearby.
    BotGoal Patrol(const BotSelf& self, const BotSenses& senses);

private:
    BotGoal PickPost(const BotSelf& self, Vector3 middle, float radius, Vector3 origin) const;

    BotGoal goal;
    // What it was chosen for.
    Vector3 middle;
    bool isGuard = false;
    // Engine times.
    float begin = 0;
    float end = 0;

    // Of a patrol: what it watches, and until when.
    Vector3 area, areaOrigin;
    float areaEnd = 0;
};

}  // namespace game
