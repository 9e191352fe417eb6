#pragma once

namespace game {

// A component of a player that wants to know when their feet come down.
class IFootstepListener {
public:
    virtual ~IFootstepListener() = default;
    virtual void OnRightFootDown() = 0;
    virtual void OnLeftFootDown() = 0;
};

}  // namespace game
