#pragma once

#include <vector>

#include "engine/maths/maths.h"
#include "engine/objects/component.h"
#include "player/occlusion/occlusion_handler.h"
#include "player/occlusion/occlusion_state.h"

namespace game {

// Something whose visibility is known (occlusion culling, see OcclusionControl). Each kind of object says
// what there is to see of it: a box, and points of which one in sight is enough.
//
// Its owner calls PreInitialize once, with all handlers on the object, and registers it; Initialize each time
// the object comes into use, and OnReturnToPool when it goes. While the component is disabled or its object
// inactive, it isn't judged and keeps its state.
class ObjectOccludee : public Component {
public:
    // Overrides call this first.
    virtual void PreInitialize();
    // Enables the occludee: from now on it is judged in every frame. At once if asked for: that verdict is
    // always told to handlers and listeners. Otherwise it counts as visible until the next frame, and nobody
    // hears of it.
    virtual void Initialize(bool judgeNow);
    // Disables the occludee, without a word to anybody.
    virtual void OnReturnToPool();

    // The object's box in the world.
    virtual Box GetBounds() = 0;
    // Points of the object, in the world, that whoever stands there might see.
    std::vector<Vector3> GetRaycastHitPoints(Vector3 viewerPosition) {
        std::vector<Vector3> points;
        AddHitPoints(viewerPosition, points);
        return points;
    }

    OcclusionState State() const { return state; }
    bool IsVisible() const { return state == OcclusionState::Visible; }
    // Whether its box was inside the camera's view when it was judged last, hidden or not.
    bool IsInFrustumArea() const { return isInFrustumArea; }
    void SetInFrustumArea(bool value) { isInFrustumArea = value; }
    Object& Transform() const { return GetObject(); }

    // Forces the state until the next judgement, and tells the handlers of a change, but no listener.
    void SetVisible(bool visible);

protected:
    // Adds what GetRaycastHitPoints returns to the end of a list that is used again.
    virtual void AddHitPoints(Vector3 viewerPosition, std::vector<Vector3>& points) = 0;

private:
    friend class OcclusionControl;

    // Changes the state. False when it was that already.
    bool Change(OcclusionState next);

    std::vector<Ref<IOcclusionHandler>> handlers;
    OcclusionState state = OcclusionState::None;
    bool isInFrustumArea = false;
};

}  // namespace game
