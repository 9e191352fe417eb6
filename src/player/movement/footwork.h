#pragma once

#include "engine/maths/quaternion.h"
#include "player/animation/animator_state_listener.h"
#include "player/animation/damped_spring.h"
#include "player/controller.h"
#include "player/movement/movement_listener.h"

namespace game {

class MovementController;

// Gives a body weight, as others see it: it leans into starts and curves, its hips lead when it turns, its
// knees take a landing, and its feet stay where they stand until one of them takes a step. Whoever brakes or
// turns back puts a foot ahead and sits into it, and the trunk goes on over the feet. Legs bend so that the
// feet get there (inverse kinematics).
//
// It works on what the animator has posed, before the aim bends the spine: so it stands above the
// AimController in the player's template, and weapon and head point where they would without it. Nothing of
// it travels.
class Footwork : public Player::Controller, public IAnimatorStateListener, public IMovementListener {
public:
    void OnPreInitialize() override;
    void OnInitialize(Team team) override;
    void OnMovementLand(float fallDuration) override;
    void OnAnimatorUpdated() override;
    void OnAnimatorStateSet() override {}

private:
    struct Leg {
        Ref<Object> thigh;
        Ref<Object> calf;
        Ref<Object> foot;
    };
    // An ankle in the world.
    struct Place {
        Vector3 position;
        Quaternion rotation;
    };
    struct Foot {
        Place shown;
        // Where a step began, and how much of it is done; 1 while the foot stands.
        Place lifted;
        float step = 1;
    };

    void Lean(float seconds);
    bool IsStanding() const;
    // Where the feet are shown, by where the animator has them.
    void Follow(const Place (&posed)[2], float seconds);
    void Stand(const Place (&posed)[2], float seconds);
    void MoveHips();
    // Bends the leg so that its ankle comes there.
    static void Reach(const Leg& leg, const Place& goal);

    Ref<MovementController> movementController;
    Foot feet[2];
    // Where the feet were posed when they were last shown.
    Vector3 lastPosed[2];
    bool isPlaced = false;

    // Of the body over the ground, and what its weight still has of before: metres a second.
    Vector3 carried;
    // The body is clearly slower than its weight, or goes another way.
    bool isBraking = false;
    // How far the hips are from where the animator has them, in metres.
    DampedSpring<Vector3> hips;
    // Which way the trunk leans, by how far that takes hips that stand on straight legs.
    DampedSpring<Vector3> tilt;
    // Degrees by which they are ahead of the body.
    float hipYaw = 0;
    float lastYaw = 0;
};

}  // namespace game
