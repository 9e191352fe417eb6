#include "bots/bot_search.h"

#include "bots/bot_self.h"
#include "bots/bot_senses.h"
#include "bots/bot_skill.h"
#include "bots/walk_grid.h"
#include "core/pools/random_pick.h"
#include "engine/objects/loop.h"

namespace game {

namespace {

// Seconds for which an enemy whom nobody has seen since is worth going there.
constexpr float freshTrace = 6;
// Seconds for which a guard lets enemies come: who waits for one shoots first.
constexpr float ambush = 1;
// Seconds for which they keep still who have noticed an enemy.
constexpr float tension = 4;
// Metres: how far who patrols goes after an enemy, and around a place that they watch.
constexpr float chase = 15, areaRadius = 8;

}  // namespace

BotGoal BotSearch::Roam(const BotSelf& self, const BotSenses& senses, Vector3 middle, float radius) {
    const float now = Time::Now();
    const bool isSame = !post.IsHeld() && BotSelf::FlatDistance(middle, this->middle) < radius;
    const bool isNews = now - begin > 1 && senses.TraceAge() < now - begin;
    if (isSame && !isNews && now < end && BotSelf::FlatDistance(goal.place, self.Place()) > 1.5f) return goal;
    post.Leave();
    this->middle = middle;
    begin = now;
    end = now + Random::Range(5.0f, 10.0f);
    const bool isTraced = senses.TraceAge() < freshTrace &&
                          BotSelf::FlatDistance(senses.Trace(), self.Place()) > 2 &&
                          BotSelf::FlatDistance(senses.Trace(), middle) < radius &&
                          // Nobody follows who is in the air, or on a roof.
                          self.grid.Nearest(senses.Trace(), 3) >= 0;
    goal = {.place = self.Place()};
    if (isTraced) {
        goal.place = senses.Trace();
    } else if (const auto nodes = self.grid.Within(middle, radius); !nodes.empty()) {
        goal.place = ArrayRandom::GetRandom(nodes)->place;
    }
    return goal;
}

BotGoal BotSearch::Guard(const BotSelf& self, const BotSenses& senses, Vector3 middle, float radius,
                         Vector3 origin, float leash) {
    const bool isInside = BotSelf::FlatDistance(senses.Trace(), middle) < radius ||
                          BotSelf::FlatDistance(senses.Trace(), self.Place()) < leash;
    const bool isHolding = post.IsHeld() && senses.TraceAge() < ambush;
    if (isInside && !isHolding && senses.TraceAge() < freshTrace)
        return Roam(self, senses, middle, radius + leash);
    const bool isAlert =
        senses.TraceAge() < tension && BotSelf::FlatDistance(senses.Trace(), self.Place()) < chase;
    return post.Hold(self, middle, radius, origin, isAlert);
}

BotGoal BotSearch::Patrol(const BotSelf& self, const BotSenses& senses) {
    const float now = Time::Now();
    if (senses.TraceAge() < freshTrace && BotSelf::FlatDistance(senses.Trace(), self.Place()) < chase) {
        areaEnd = 0;
        return Roam(self, senses, senses.Trace(), chase);
    }
    if (now >= areaEnd) {
        area = ArrayRandom::GetRandom(self.grid.Nodes()).place;
        areaOrigin = ArrayRandom::GetRandom(self.grid.Nodes()).place;
        areaEnd = now + BotSelf::FlatDistance(self.Place(), area) / 4 +
                  self.skill.patience * Random::Range(0.0f, 0.25f);
    }
    return Guard(self, senses, area, areaRadius, areaOrigin);
}

}  // namespace game
