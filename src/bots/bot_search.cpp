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
// Whoever guards a place leaves their post for enemies who are inside, or as near to themselves as that, in
// metres.
constexpr float guardedRange = 7;
// Seconds that they let them come first: who waits for an enemy shoots before one who walks.
constexpr float ambush = 1;
// Metres: how far who patrols goes after an enemy, and around a place that they watch.
constexpr float chase = 15, areaRadius = 8;
// Metres at which a post lies from what it watches.
constexpr float nearestView = 7, farthestView = 26;
// Places that are looked at for a post, and nodes of the enemies' way between two looks.
constexpr int attempts = 12;
constexpr size_t lookStep = 4;

}  // namespace

BotGoal BotSearch::Roam(const BotSelf& self, const BotSenses& senses, Vector3 middle, float radius) {
    const float now = Time::Now();
    const bool isSame = !isGuard && BotSelf::FlatDistance(middle, this->middle) < radius;
    const bool isNews = now - begin > 1 && senses.TraceAge() < now - begin;
    if (isSame && !isNews && now < end && BotSelf::FlatDistance(goal.place, self.Place()) > 1.5f) return goal;
    isGuard = false;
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
                         Vector3 origin) {
    const bool isInside = BotSelf::FlatDistance(senses.Trace(), middle) < radius ||
                          BotSelf::FlatDistance(senses.Trace(), self.Place()) < guardedRange;
    const bool isHolding = isGuard && senses.TraceAge() < ambush;
    if (isInside && !isHolding && senses.TraceAge() < freshTrace)
        return Roam(self, senses, middle, radius + guardedRange);
    const float now = Time::Now();
    const bool isSame = isGuard && BotSelf::FlatDistance(middle, this->middle) < 1;
    if (isSame && now < end) return goal;
    isGuard = true;
    this->middle = middle;
    begin = now;
    goal = PickPost(self, middle, radius, origin);
    // The way there is no part of it.
    end = now + BotSelf::FlatDistance(self.Place(), goal.place) / 4 +
          self.skill.patience * Random::Range(0.7f, 1.3f);
    return goal;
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

// Somewhere beside a wall, where enemies come into sight neither too near nor too far away.
BotGoal BotSearch::PickPost(const BotSelf& self, Vector3 middle, float radius, Vector3 origin) const {
    const std::vector<int> way = self.grid.FindWay(self.grid.Nearest(origin), self.grid.Nearest(middle));
    const auto nodes = self.grid.Within(middle, radius);
    BotGoal best{.place = nodes.empty() ? middle : ArrayRandom::GetRandom(nodes)->place};
    float bestCost = 0;
    for (int attempt = 0; attempt < attempts && !nodes.empty(); ++attempt) {
        const WalkGrid::Node& node = *ArrayRandom::GetRandom(nodes);
        if (node.cost <= bestCost) continue;
        for (size_t i = 0; i < way.size(); i += lookStep) {
            const Vector3 view = self.grid.Nodes()[size_t(way[i])].place;
            const float distance = BotSelf::FlatDistance(view, node.place);
            if (distance > farthestView || !BotSelf::IsFree(node.place, view)) continue;
            if (distance < nearestView) break;
            best = {.place = node.place, .reach = 0.6f, .view = view};
            bestCost = node.cost;
            break;
        }
    }
    return best;
}

}  // namespace game
