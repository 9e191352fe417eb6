#pragma once

namespace game {

// A part of a player that follows their inputs on their own client, and snapshots of it on all others. Times
// are seconds of PlayerController::LocalTime.
template <class TSnapshot, class TInputs>
class IReplicatedController {
public:
    virtual ~IReplicatedController() = default;
    // Puts the part into that state. The snapshot may change after the call: what is needed later is copied.
    virtual void SetSnapshot(const TSnapshot& snapshot) = 0;
    // The part's present state. The record belongs to the part and holds until the next call.
    virtual const TSnapshot& GetSnapshot() = 0;
    // Runs one frame. Called once a frame, also when it took no time.
    virtual void ExecuteCommands(const TInputs& inputs, float deltaTime, float localTime) = 0;
};

}  // namespace game
