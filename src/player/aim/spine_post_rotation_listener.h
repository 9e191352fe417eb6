#pragma once

namespace game {

// A component of a player that goes on where the spine has been turned to the aim for this frame.
class ISpinePostRotationListener {
public:
    virtual ~ISpinePostRotationListener() = default;
    virtual void OnTpsSpinePostRotation() = 0;
    virtual void OnFpsSpinePostRotation() = 0;
};

}  // namespace game
