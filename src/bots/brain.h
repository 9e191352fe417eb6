#pragma once

#include "bots/bot_goals.h"
#include "bots/bot_hands.h"
#include "bots/bot_legs.h"
#include "bots/bot_senses.h"
#include "engine/objects/component.h"

namespace game {

struct PlayerInputs;

// Plays the matches of this client as a person of middling skill would: it gives RandomInputsSimulator the
// inputs of each frame. One for the client, outside of scenes:
//
//     Object::MakeWith<Brain>("Brain")->GetObject().SurviveSceneLoads();
class Brain : public Component {
public:
    void OnCreate() override;
    void OnRemoved() override;
    void OnFrame() override;

    const BotLegs& Legs() const { return legs; }
    const BotSenses& Senses() const { return senses; }

private:
    PlayerInputs Think();

    // Of this life.
    Ref<PlayerController> player;
    BotSenses senses;
    BotGoals goals;
    BotLegs legs;
    BotHands hands;
    float crouchEnd = 0;
};

}  // namespace game
