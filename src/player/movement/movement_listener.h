#pragma once

namespace game {

// What components of a player implement to hear of their movement, on all clients.
class IMovementListener {
public:
    virtual ~IMovementListener() = default;
    // Once, when the player is built: the MovementController can be asked from now on.
    virtual void OnMovementInit() {}
    virtual void OnMovementJump() {}
    // With the seconds from the highest point to the ground.
    virtual void OnMovementLand(float landValue) {}
    virtual void OnMovementCrouch() {}
    virtual void OnMovementStand() {}
};

}  // namespace game
