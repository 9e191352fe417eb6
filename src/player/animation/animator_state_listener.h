#pragma once

namespace game {

// What components of a player implement to follow the animator of the body.
class IAnimatorStateListener {
public:
    virtual ~IAnimatorStateListener() = default;
    // Called in each frame in which the player can be seen: the bones have their places of this frame.
    virtual void OnAnimatorUpdated() {}
    // The layers have been brought forward: in each frame on the player's own client, with each snapshot on
    // the others.
    virtual void OnAnimatorStateSet() {}
};

}  // namespace game
