#include "bots/brain.h"

#include "bots/bot_self.h"
#include "bots/walk_grid.h"
#include "engine/assets/local_store.h"
#include "engine/maths/random.h"
#include "engine/objects/loop.h"
#include "hud/random_inputs_simulator.h"
#include "match/game_controller.h"
#include "player/player_controller.h"
#include "player/player_inputs.h"

namespace game {

REGISTER_CLASS(Brain);

// Whether to do something now that is done once in so many seconds.
static bool IsTimeFor(float seconds) {
    return Random::Range(0.0f, seconds) < Time::Delta();
}

void Brain::OnCreate() {
    *RandomInputsSimulator::Mind = [this] { return Think(); };
    talent = Random::Range(-1.0f, 1.0f);
    // They know how to play, and don't wait to be told.
    LocalStore::SetInt("tutorial", 1);
}

void Brain::OnRemoved() {
    *RandomInputsSimulator::Mind = nullptr;
}

void Brain::OnFrame() {
    const Ref<GameController>& match = GameController::Instance();
    // The dead go nowhere.
    if (!match || !match->IsPlayerAlive()) legs = {};
}

PlayerInputs Brain::Think() {
    PlayerInputs inputs;
    const Ref<GameController>& match = GameController::Instance();
    if (!match || !match->PlayerController()) return inputs;
    const BotSelf self{*match, *match->PlayerController(), WalkGrid::OfLevel(), skill,
                       BotSelf::FindMates(*match)};
    // Who lives on into the next round may have the same body.
    if (match->PlayerController() != player || match->PlayerSpawnedTime() != birth) {
        player = match->PlayerController();
        birth = match->PlayerSpawnedTime();
        skill = fixedSkill.value_or(BotSkill::OfRoom().With(talent));
        senses.Begin();
        goals.Begin();
        legs.Begin(self);
        hands.Begin(self);
    }
    senses.Update(self);
    const BotGoal goal = goals.Choose(self, senses, inputs);
    legs.Walk(self, goal, senses, inputs);
    // Who is nearly there looks at what they will watch, and walks sideways if need be.
    const bool isThere = BotSelf::FlatDistance(self.Place(), goal.place) < 3;
    const bool isWatching = goal.view && isThere && BotLegs::CanGo(self);
    const std::optional<Vector3> view = isWatching ? goal.view : legs.Ahead();
    hands.Use(self, senses, view, inputs);

    const float now = Time::Now();
    if (senses.IsAware()) {
        if (IsTimeFor(8)) crouchEnd = now + Random::Range(0.5f, 2.0f);
    } else if (!goal.isBusy) {
        if (IsTimeFor(25)) inputs.Jump = true;
        if (IsTimeFor(40)) inputs.Inspect = true;
    }
    inputs.Crouch = now < crouchEnd || (goal.isLow && isThere && !senses.IsAware());
    return inputs;
}

}  // namespace game
