#pragma once

#include "bots/bot_post.h"

namespace game {

class BotSenses;
struct BotSelf;

// What a bot does with an area: goes after enemies there, or watches where they will come from.
class BotSearch {
public:
    // Follows what it knows of enemies, or looks around, within so many metres of a place.
    BotGoal Roam(const BotSelf& self, const BotSenses& senses, Vector3 middle, float radius);
    // Waits at a post that enemies pass on their way from the origin to the middle. Lets those whom it hears
    // come, and goes after them once they are silent: within the radius, and as far from itself as the leash
    // is long, in metres.
    BotGoal Guard(const BotSelf& self, const BotSenses& senses, Vector3 middle, float radius, Vector3 origin,
                  float leash = 7);
    // From one part of the level to another, where it watches for some seconds. Goes after enemies nearby.
    BotGoal Patrol(const BotSelf& self, const BotSenses& senses);

private:
    BotPost post;
    // Where it roams now, and what that was chosen for.
    BotGoal goal;
    Vector3 middle;
    // Engine times.
    float begin = 0;
    float end = 0;

    // Of a patrol: what it watches, and until when.
    Vector3 area, areaOrigin;
    float areaEnd = 0;
};

}  // namespace game
