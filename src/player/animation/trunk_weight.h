#pragma once

#include "player/animation/animator_state_listener.h"
#include "player/animation/damped_spring.h"
#include "player/controller.h"

namespace game {

// The weight of an upper body, as others see it: the head looks ahead into a turn; chest, arms and weapon come
// after it, lean into a start, go on for a moment when the legs stop, and swing to rest.
//
// Bones are turned for the picture alone, and stand as before in the rest of the frame: where a player aims and
// what can be hit doesn't change. Heads don't leave their place.
class TrunkWeight : public Player::Controller, public IAnimatorStateListener {
public:
    void OnInitialize(Team team) override;
    void OnAnimatorUpdated() override;
    void OnAnimatorStateSet() override {}

    // Whoever fires has the weapon where it belongs, with the flash before it.
    void HoldStill() { chest = {}; }

    // Called before and after a frame is drawn.
    void Turn();
    void PutBack();

private:
    // Of the body in the frame before, in metres, degrees and seconds; unknown at first.
    bool isPlaced = false;
    Vector3 position;
    Vector3 velocity;
    float yaw = 0;
    float turning = 0;

    // How far the chest is from where it belongs, and the head ahead of the aim: degrees about the body's axes.
    DampedSpring<Vector3> chest;
    DampedSpring<float> gaze;

    // As the bones stand when nobody draws them.
    Ref<BipedMap> turned;
    Vector3 chestPosition;
    Quaternion chestRotation;
    Quaternion headRotation;
    Vector3 headPosition;
};

}  // namespace game
