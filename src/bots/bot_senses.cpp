#include "bots/bot_senses.h"

#include <cmath>

#include "bots/bot_self.h"
#include "bots/bot_skill.h"
#include "engine/maths/random.h"
#include "engine/objects/loop.h"
#include "match/game_controller.h"
#include "matchdata/player_properties.h"
#include "player/grenades/grenade_effect_emitter.h"
#include "player/guns/gun_controller.h"
#include "player/movement/movement_controller.h"
#include "player/player_controller.h"
#include "player/player_manager.h"
#include "player/weaponry_controller.h"

namespace game {

namespace {

constexpr float interval = 0.1f;
// Behind a corner for less than this they are the same enemy.
constexpr float memory = 0.4f;

// Metres, and degrees to each side for who is being watched: they don't get out of sight so soon.
constexpr float sight = 60, watchedFieldOfView = 100;
constexpr float closeBy = 2.5f;

// Metres; steps are those of somebody who runs.
constexpr float shotsHeard = 28, stepsHeard = 12, runningSpeed = 3;
// How far from there they take it to be, at most.
constexpr float hearingError = 3;

bool HasJustFired(const PlayerController& player) {
    const auto* gun =
        dynamic_cast<const GunController*>(player.WeaponryController()->CurrentWeapon().OrNull());
    return gun && gun->TimeFired() > 0 && gun->LocalTime() - gun->TimeFired() < 0.5f;
}

// By a flashbang.
bool IsBlinded() {
    return GrenadeEffectEmitter::IsInitialized() && GrenadeEffectEmitter::Instance()->Blindness() > 0.5f;
}

}  // namespace

void BotSenses::Begin() {
    *this = {};
    traceTime = -1000;
}

float BotSenses::AwareFor() const {
    return Time::Now() - awareTime;
}
float BotSenses::TraceAge() const {
    return Time::Now() - traceTime;
}

bool BotSenses::CanSee(const BotSelf& self, const PlayerController& other) const {
    const Vector3 place = other.Transform().Position();
    const float distance = Vector3::Distance(place, self.Place());
    const float field = &other == enemy.OrNull() ? watchedFieldOfView : self.skill.fieldOfView;
    if (distance > sight || (distance > closeBy && std::abs(self.TurnTo(place)) > field)) return false;
    return self.Sees(BotSelf::PointOf(other, 1.35f)) || self.Sees(BotSelf::PointOf(other, 1.7f));
}

bool BotSenses::CanHear(const BotSelf& self, const PlayerController& other) {
    const float distance = Vector3::Distance(other.Transform().Position(), self.Place());
    return (distance < stepsHeard && other.MovementController()->Velocity().Length() > runningSpeed) ||
           (distance < shotsHeard && HasJustFired(other));
}

void BotSenses::Update(const BotSelf& self) {
    const float now = Time::Now();
    if (now < nextUpdate) return;
    nextUpdate = now + interval;
    Ref<PlayerController> seen, heard;
    const auto isNearer = [&](const PlayerController& other, const Ref<PlayerController>& than) {
        return !than || Vector3::Distance(other.Transform().Position(), self.Place()) <
                            Vector3::Distance(than->Transform().Position(), self.Place());
    };
    for (const auto& [number, other] : PlayerManager::Instance()->RemotePlayers()) {
        if (!other || !other->Player() || !self.match.IsEnemyPlayer(other->Player()) ||
            PlayerProperties::IsDead(other->Player()))
            continue;
        if (isNearer(*other, seen) && CanSee(self, *other)) seen = other;
        if (isNearer(*other, heard) && CanHear(self, *other)) heard = other;
    }
    if (IsBlinded()) seen = nullptr;
    if (seen) {
        if (seen != enemy) awareTime = now + self.skill.reaction * Random::Range(0.7f, 1.3f);
        enemy = seen;
        lastSeenTime = traceTime = now;
        trace = seen->Transform().Position();
        return;
    }
    if (now - lastSeenTime > memory) enemy = nullptr;
    if (heard && TraceAge() > 1) {
        trace = heard->Transform().Position() + Vector3{Random::Range(-hearingError, hearingError), 0,
                                                        Random::Range(-hearingError, hearingError)};
        traceTime = now;
    }
}

}  // namespace game
