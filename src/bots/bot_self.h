#pragma once

#include "engine/maths/vector.h"

namespace game {

class GameController;
class PlayerController;
class WalkGrid;

// A bot in one frame of its life: what all parts of its brain act on.
struct BotSelf {
    GameController& match;
    PlayerController& player;
    const WalkGrid& grid;

    Vector3 Place() const;
    Vector3 Eyes() const;
    // Where they look, in degrees: up and to the right.
    float Pitch() const;
    float Yaw() const;
    // From there to a point, by the shorter way.
    float TurnTo(Vector3 point) const;
    // Nothing is in between that stops bullets or hides.
    bool Sees(Vector3 point) const;

    // Metres up to which what they hold is worth using.
    float Reach() const;

    // Of a way over the ground, as the compass has it; 0 is forward.
    static float YawOf(Vector3 way);
    static Vector3 Towards(float yaw);
    static float FlatDistance(Vector3 a, Vector3 b);
};

}  // namespace game
