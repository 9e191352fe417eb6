#pragma once

namespace game {

// Hears the footsteps of a player: a component of theirs that wants to know when their feet come down.
class IFootstepListener {
public:
    virtual ~IFootstepListener() = default;
    virtual void OnRightFootDown() = 0;
    virtual void OnLeftFootDown() = 0;
};

}  // namespace game
