#pragma once

namespace game {

class ObjectOccludee;

// Hears of every object that comes into view or goes out of it, after the object's own handlers.
class IOcclusionListener {
public:
    virtual ~IOcclusionListener() = default;
    virtual void OnOcclusionBecameVisible(ObjectOccludee& occludee) = 0;
    virtual void OnOcclusionBecameInvisible(ObjectOccludee& occludee) = 0;
};

}  // namespace game
