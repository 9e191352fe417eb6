#pragma once

#include <functional>

#include "engine/base/client.h"
#include "engine/maths/vector.h"
#include "engine/objects/component.h"

namespace game {

struct PlayerInputs;

// Plays without a person: looks about, walks to the left and back, and fires now and then.
class RandomInputsSimulator : public Component {
public:
    // Says what to do, if this client has somebody who knows (a bot's Brain). Chance decides otherwise.
    static inline ClientLocal<std::function<PlayerInputs()>> Mind;

    // What the player does in this frame.
    PlayerInputs GetPlayerInputs() const;

    void OnStart() override;
    void OnFrame() override;
    void VisitFields(FieldVisitor& visit) override;

private:
    // Seconds between two aims, and between two ways to go.
    float _aimAngleChangeDuration = 1;
    float _moveDirectionChangeDuration = 1;
    float lastAimChangeTime = 0;
    float lastMoveChangeTime = 0;
    // Where to aim, in degrees; x up and down, y about.
    Vector2 targetAimAngles;
    Vector2 aimAngles;
    Vector2 previousAimAngles;
    Vector2 targetMoveDirection;
    Vector2 moveDirection;
    bool firing = false;
};

}  // namespace game
