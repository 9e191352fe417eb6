#include "bots/bot_post.h"

#include <algorithm>
#include <cmath>

#include "bots/bot_self.h"
#include "bots/bot_skill.h"
#include "core/pools/random_pick.h"
#include "engine/maths/maths.h"
#include "engine/objects/loop.h"
#include "player/player_controller.h"

namespace game {

namespace {

// Metres at which a post lies from what it watches.
constexpr float nearestView = 7, farthestView = 26;
// Metres between teammates, so that no grenade gets both, and degrees to each side that one of them watches.
constexpr float elbowRoom = 5, watchedAngle = 25;
// Metres to another corner.
constexpr float shortestStep = 1.2f, longestStep = 2.5f;
// Places that are looked at, and nodes of the enemies' way between two looks.
constexpr int attempts = 12;
constexpr size_t lookStep = 4;

bool IsWatched(const BotSelf& self, Vector3 view) {
    return std::ranges::any_of(self.mates, [&](const Ref<PlayerController>& mate) {
        const Object& body = mate->Transform();
        const float yaw = BotSelf::YawOf(view - body.Position());
        return std::abs(DeltaAngle(BotSelf::YawOf(body.Forward()), yaw)) < watchedAngle &&
               BotSelf::FlatDistance(body.Position(), view) < farthestView &&
               BotSelf::IsFree(body.Position(), view);
    });
}

// There is a teammate within so many metres of a place.
bool HasMate(const BotSelf& self, Vector3 place, float distance) {
    return std::ranges::any_of(self.mates, [&](const Ref<PlayerController>& mate) {
        return BotSelf::FlatDistance(mate->Transform().Position(), place) < distance;
    });
}

}  // namespace

BotGoal BotPost::Hold(const BotSelf& self, Vector3 middle, float radius, Vector3 origin, bool isAlert) {
    const float now = Time::Now();
    // Who comes second looks for another one.
    const float rest = BotSelf::FlatDistance(self.Place(), goal.place);
    const bool isTaken = goal.view && !isAlert && HasMate(self, goal.place, std::min(rest, elbowRoom));
    if (now < end && !isTaken && BotSelf::FlatDistance(middle, this->middle) < 1) {
        if (now >= stepTime && !isAlert) Step(self);
        return goal;
    }
    this->middle = middle;
    enemyWay = self.grid.FindWay(self.grid.Nearest(origin), self.grid.Nearest(middle));
    post = {.place = middle};
    if (const auto places = self.grid.Within(middle, radius); !places.empty()) post = Pick(self, places);
    goal = post;
    isAside = false;
    // The way there is no part of it.
    const float arrival = now + BotSelf::FlatDistance(self.Place(), post.place) / 4;
    stepTime = arrival + Random::Range(3.0f, 8.0f);
    end = arrival + self.skill.patience * Random::Range(0.7f, 1.3f);
    return goal;
}

void BotPost::Step(const BotSelf& self) {
    isAside = !isAside;
    stepTime = Time::Now() + (isAside ? Random::Range(1.5f, 4.0f) : Random::Range(3.0f, 8.0f));
    goal = post;
    if (isAside) {
        const int from = self.grid.Nearest(post.place);
        auto corners = self.grid.Within(post.place, longestStep);
        std::erase_if(corners, [&](const WalkGrid::Node* node) {
            return BotSelf::FlatDistance(node->place, post.place) < shortestStep ||
                   !self.grid.IsStraight(from, int(node - self.grid.Nodes().data()));
        });
        if (!corners.empty()) goal = Pick(self, corners);
        // Without anything to watch it looks all around.
        if (Random::Value() < 0.3f) goal.view.reset();
    }
    goal.isQuiet = true;
    constexpr Vector3 down{0, -0.45f, 0};
    goal.isLow = goal.view && Random::Value() < 0.3f && BotSelf::IsFree(goal.place + down, *goal.view);
}

// Somewhere beside a wall, where enemies come into sight neither too near nor too far away. A view that a
// teammate has already is worth half.
BotGoal BotPost::Pick(const BotSelf& self, const std::vector<const WalkGrid::Node*>& places) const {
    BotGoal best{.place = ArrayRandom::GetRandom(places)->place};
    float bestWorth = 0;
    for (int attempt = 0; attempt < attempts; ++attempt) {
        const WalkGrid::Node& node = *ArrayRandom::GetRandom(places);
        if (node.cost <= bestWorth || HasMate(self, node.place, elbowRoom)) continue;
        for (size_t i = 0; i < enemyWay.size(); i += lookStep) {
            const Vector3 view = self.grid.Nodes()[size_t(enemyWay[i])].place;
            const float distance = BotSelf::FlatDistance(view, node.place);
            if (distance > farthestView || !BotSelf::IsFree(node.place, view)) continue;
            if (distance < nearestView) break;
            const float worth = IsWatched(self, view) ? node.cost / 2 : node.cost;
            if (worth <= bestWorth) break;
            best = {.place = node.place, .reach = 0.6f, .view = view};
            bestWorth = worth;
            break;
        }
    }
    return best;
}

}  // namespace game
