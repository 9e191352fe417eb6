#include "bots/bot_legs.h"

#include <algorithm>
#include <cmath>

#include "bots/bot_goal.h"
#include "bots/bot_self.h"
#include "bots/bot_senses.h"
#include "bots/walk_grid.h"
#include "engine/maths/maths.h"
#include "engine/maths/random.h"
#include "engine/objects/loop.h"
#include "match/game_controller.h"
#include "matchdata/game_state_id.h"
#include "player/player_controller.h"
#include "player/player_inputs.h"
#include "player/player_manager.h"

namespace game {

// Seconds without getting on until they go straight on and until they try anything, and metres that count as
// that.
static constexpr float politeness = 0.7f, patience = 2, progress = 0.5f;
// Metres between two who can't come nearer to each other.
static constexpr float bodyWidth = 0.9f;
// Metres that the nearest place they know is above whoever stands in a hole.
static constexpr float holeDepth = 0.6f;
// Nodes of the way by which they look ahead, so that they face a corner before they are there.
static constexpr size_t lookAhead = 8;

void BotLegs::Begin(const BotSelf& self) {
    *this = {};
    mark = self.Place();
    markTime = Time::Now();
}

float BotLegs::StuckFor() const {
    const float seconds = Time::Now() - markTime;
    return isTrying && seconds >= patience ? seconds : 0;
}

bool BotLegs::CanGo(const BotSelf& self) {
    const uint8_t state = self.match.GetCurrentStateId();
    return state != GameStateId::GameStarting && state != GameStateId::RoundStarting;
}

void BotLegs::Go(const BotSelf& self, float yaw, float speed, PlayerInputs& inputs) {
    const Vector3 direction = BotSelf::Towards(yaw - self.Yaw());
    inputs.Horizontal = direction.x * speed;
    inputs.Vertical = direction.z * speed;
}

void BotLegs::Walk(const BotSelf& self, const BotGoal& goal, const BotSenses& senses, PlayerInputs& inputs) {
    ahead.reset();
    if (!CanGo(self)) return Watch(self, inputs);
    if (Time::Now() < escapeEnd) {
        Go(self, escapeYaw, 1, inputs);
        inputs.Jump = true;
    } else if (senses.IsAware() && !goal.isUrgent && !goal.isBusy && self.Gun() &&
               Vector3::Distance(senses.Enemy()->Transform().Position(), self.Place()) <= self.Reach()) {
        Dodge(self, inputs);
    } else if (!goal.isBusy && BotSelf::FlatDistance(self.Place(), goal.place) > goal.reach / 2 &&
               (goal.isUrgent || !IsTaken(self, goal.place))) {
        Follow(self, goal, inputs);
    } else if (!goal.isBusy) {
        StepAside(self, inputs);
    }
    Watch(self, inputs);
}

void BotLegs::Dodge(const BotSelf& self, PlayerInputs& inputs) {
    const float now = Time::Now();
    if (now >= nextDodge) {
        nextDodge = now + Random::Range(0.4f, 1.1f);
        dodge = Random::Range(-1, 2);
    }
    if (dodge == 0) return;
    const float yaw = self.Yaw() + 90 * float(dodge);
    if (HasRoom(self, yaw)) {
        Go(self, yaw, 1, inputs);
    } else {
        dodge = 0;
    }
}

bool BotLegs::HasRoom(const BotSelf& self, float yaw) {
    const int node = self.grid.Nearest(self.Place() + BotSelf::Towards(yaw) * 0.8f, 0.5f);
    return node >= 0 && std::abs(self.grid.Nodes()[node].place.y - self.Place().y) <= 0.6f;
}

void BotLegs::StepAside(const BotSelf& self, PlayerInputs& inputs) {
    for (const Ref<PlayerController>& other : self.mates) {
        const Vector3 between = other->Transform().Position() - self.Place();
        if (between.Length() > bodyWidth) continue;
        const float towards = BotSelf::YawOf(between);
        // Where there is no room beside them they walk on: two who both move pass through each other.
        float yaw = towards;
        if (HasRoom(self, towards + 90)) {
            yaw = towards + 90;
        } else if (HasRoom(self, towards - 90)) {
            yaw = towards - 90;
        }
        return Go(self, yaw, 1, inputs);
    }
}

void BotLegs::Follow(const BotSelf& self, const BotGoal& goal, PlayerInputs& inputs) {
    const std::vector<WalkGrid::Node>& nodes = self.grid.Nodes();
    const Vector3 place = self.Place();
    const int here = self.grid.Nearest(place);
    if (here < 0) {
        // On top of something: down to the ground beside it.
        const int below = self.grid.NearestBelow(place);
        const Vector3 way = below < 0 ? Vector3::Zero : nodes[below].place - place;
        return Go(self, std::hypot(way.x, way.z) < 0.3f ? self.Yaw() : BotSelf::YawOf(way), 1, inputs);
    }
    const float now = Time::Now();
    if (now >= nextWay || Vector3::Distance(goal.place, wayEnd) > 3) {
        nextWay = now + Random::Range(1.5f, 2.5f);
        wayEnd = goal.place;
        way = self.grid.FindWay(here, self.grid.Nearest(goal.place, 3));
        step = 0;
    }
    if (way.empty()) return;
    while (step + 1 < way.size() && BotSelf::FlatDistance(place, nodes[way[step]].place) < 0.3f) ++step;
    // The farthest one that lies straight ahead.
    const size_t end = std::min(way.size(), step + 10);
    for (size_t next = step + 1; next < end && self.grid.IsStraight(here, way[next]); ++next) step = next;
    ahead = nodes[way[std::min(way.size() - 1, step + lookAhead)]].place;
    Vector3 to = nodes[way[step]].place;
    if (step + 1 == way.size() && BotSelf::FlatDistance(place, to) < 0.6f) {
        // Straight on lies what the way led to, not where it wants to be since.
        if (Vector3::Distance(goal.place, wayEnd) > 1) nextWay = 0;
        // What lies farther from there can't be walked to, such as the middle of a crate.
        if (BotSelf::FlatDistance(to, wayEnd) < 0.6f) to = wayEnd;
    }
    // The way is straight from the middle of the cell. Beside a corner it may not be so from here: who is held
    // goes to the middle once, and looks for the way from there.
    const bool isHeld = now - markTime > politeness;
    if (!isHeld) {
        isCentred = false;
    } else if (!isCentred) {
        to = nodes[here].place;
        isCentred = BotSelf::FlatDistance(place, to) < 0.1f;
        if (isCentred) nextWay = 0;
    }
    // No way leads through holes. Who has fallen into one jumps out of it by the shortest way.
    if (nodes[here].place.y - place.y > holeDepth) {
        to = nodes[here].place;
        inputs.Jump = true;
    }
    const float distance = BotSelf::FlatDistance(place, to);
    if (distance < 0.1f) return;
    const float most = goal.isQuiet ? 0.5f : 1;
    Go(self, GiveWay(self, BotSelf::YawOf(to - place)), std::clamp(distance * 3, 0.4f, most), inputs);
}

// Somebody else stands where it wants to be, and it is beside them.
bool BotLegs::IsTaken(const BotSelf& self, Vector3 place) {
    return BotSelf::FlatDistance(self.Place(), place) < 2 * bodyWidth &&
           std::ranges::any_of(
               PlayerManager::Instance()->RemotePlayers(),
               [&](const auto& entry) {
                   return entry.second &&
                          Vector3::Distance(entry.second->Transform().Position(), place) < bodyWidth;
               });
}

// Everybody keeps to the right. Where walls leave no room for that, players get past each other by going
// straight on.
float BotLegs::GiveWay(const BotSelf& self, float yaw) const {
    if (Time::Now() - markTime > politeness) return yaw;
    for (const auto& [number, other] : PlayerManager::Instance()->RemotePlayers()) {
        if (!other) continue;
        const Vector3 between = other->Transform().Position() - self.Place();
        const bool isClose = std::hypot(between.x, between.z) < 1.1f && std::abs(between.y) < 1.5f;
        const float towards = BotSelf::YawOf(between);
        if (isClose && std::abs(DeltaAngle(yaw, towards)) < 60) return towards + 75;
    }
    return yaw;
}

void BotLegs::Watch(const BotSelf& self, const PlayerInputs& inputs) {
    isTrying = std::hypot(inputs.Horizontal, inputs.Vertical) > 0.5f;
    const float now = Time::Now();
    if (!isTrying || BotSelf::FlatDistance(self.Place(), mark) > progress) {
        mark = self.Place();
        markTime = now;
    } else if (now - markTime > patience && now > escapeEnd + 1) {
        escapeEnd = now + Random::Range(0.5f, 1.0f);
        escapeYaw = Random::Range(0.0f, 360.0f);
        nextWay = 0;
    }
}

}  // namespace game
