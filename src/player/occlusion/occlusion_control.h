#pragma once

#include <vector>

#include "core/singleton.h"
#include "engine/base/event.h"
#include "engine/render/camera.h"
#include "player/occlusion/object_occludee.h"
#include "player/occlusion/occlusion_listener.h"

namespace game {

class Collider;

// Finds out in every frame which of the registered objects the player's camera can see. An object is seen
// when its box is in the view and a straight line reaches one of its points. Only colliders on the layer
// "DynamicOcclusion" stand in the way (see Occluder): a wall without one hides nothing.
//
// Until a camera is known (see OcclusionCamera), and when that is gone, nothing is judged.
class OcclusionControl : public LazySingleton<OcclusionControl> {
public:
    // Replaces the one before.
    void Init(const Ref<Camera>& camera);

    // Adding twice and removing what isn't there change nothing, but raise the event. Both may be called
    // while objects are judged.
    void Register(const Ref<ObjectOccludee>& occludee);
    void Unregister(const Ref<ObjectOccludee>& occludee);
    Event<ObjectOccludee&> RegisteredEvent;
    Event<ObjectOccludee&> UnregisteredEvent;
    // For as long as the match lives; called in the order of adding.
    void AddListener(const Ref<IOcclusionListener>& listener);

    // Judges one object now. Nothing without a camera.
    void HandleObject(ObjectOccludee& occludee);

    // Both of the following.
    bool IsVisible(Vector3 point) const;
    // Within the picture, at any distance in front of the camera.
    bool CheckVisibilityByFrustumPlane(Vector3 point) const;
    // Nothing stands between the camera and the point.
    bool CheckVisibilityByRaycasting(Vector3 point) const;

    void OnFrame() override;

private:
    std::vector<Ref<ObjectOccludee>> occludees;
    std::vector<Ref<IOcclusionListener>> listeners;
    Ref<Camera> camera;
    Frustum frustum;
    // The frustum is that of the camera.
    bool hasFrustum = false;
    std::vector<Vector3> points;
    // What has last stood in the way: it mostly does so again for the next point.
    mutable Ref<Collider> lastInTheWay;
};

}  // namespace game
