#pragma once

namespace game {

// A component that has work to do only while its object can be seen. It hears of its own object's
// ObjectOccludee, on every change.
class IOcclusionHandler {
public:
    virtual ~IOcclusionHandler() = default;
    virtual void OnOcclusionBecameVisible() = 0;
    // Called after all handlers of the object have heard the first call.
    virtual void OnOcclusionPostBecameVisible() = 0;
    virtual void OnOcclusionBecameInvisible() = 0;
};

}  // namespace game
