#pragma once

namespace game {

// What components of a player implement to hear of their movement, on all clients.
class IMovementListener {
public:
    virtual ~IMovementListener() = default;
    // Called once, when the player is built: the MovementController can be asked from now on.
    virtual void OnMovementInit() {}
    virtual void OnMovementJump() {}
    // The player has landed, with the seconds from the highest point to the ground.
    virtual void OnMovementLand(float landValue) {}
    virtual void OnMovementCrouch() {}
    virtual void OnMovementStand() {}
};

}  // namespace game
