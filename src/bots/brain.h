#pragma once

#include "bots/bot_goals.h"
#include "bots/bot_hands.h"
#include "bots/bot_legs.h"
#include "bots/bot_senses.h"
#include "bots/bot_skill.h"
#include "engine/objects/component.h"

namespace game {

struct PlayerInputs;

// The artificial intelligence of a bot. It plays the matches of this client as a person would: from what the
// player can see and hear it works out their inputs in each frame, and gives them to RandomInputsSimulator.
// One for the client, outside of scenes:
//
//     Object::MakeWith<Brain>("Brain")->GetObject().SurviveSceneLoads();
class Brain : public Component {
public:
    void OnCreate() override;
    void OnRemoved() override;
    void OnFrame() override;

    // Plays so well in every room. Else that follows from the room, and each bot is a little better or worse.
    void SetSkill(const BotSkill& value) { fixedSkill = value; }

    const BotLegs& Legs() const { return legs; }
    const BotSenses& Senses() const { return senses; }

private:
    PlayerInputs Think();

    std::optional<BotSkill> fixedSkill;
    // -1 to 1.
    float talent = 0;

    // Of this life, which began at that engine time.
    Ref<PlayerController> player;
    float birth = 0;
    BotSkill skill;
    BotSenses senses;
    BotGoals goals;
    BotLegs legs;
    BotHands hands;
    float crouchEnd = 0;
};

}  // namespace game
