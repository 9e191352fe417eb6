#pragma once

#include <vector>

#include "core/singleton.h"
#include "engine/base/event.h"
#include "engine/render/camera.h"
#include "player/occlusion/object_occludee.h"
#include "player/occlusion/occlusion_listener.h"

namespace game {

class Collider;

// Occlusion culling of players and other moving things: finds out in every frame which of the registered
// objects the player's camera can see. An object is seen when its box is in the view and a straight line
// reaches one of its points. Only colliders on the layer "DynamicOcclusion" stand in the way (see Occluder):
// a wall without one hides nothing.
//
// Until a camera is known (see OcclusionCamera), and when that is gone, nothing is judged.
class OcclusionControl : public LazySingleton<OcclusionControl> {
public:
    // Takes the camera, in place of the one before.
    void Init(const Ref<Camera>& camera);

    // Adding twice and removing what isn't there change nothing, but raise the event. Both may be called
    // while objects are judged.
    void Register(const Ref<ObjectOccludee>& occludee);
    void Unregister(const Ref<ObjectOccludee>& occludee);
    Event<ObjectOccludee&> RegisteredEvent;
    Event<ObjectOccludee&> UnregisteredEvent;
    // Adds a listener for as long as the match lives; they are called in the order of adding.
    void AddListener(const Ref<IOcclusionListener>& listener);
    // Tells them in the next frame of all that is in sight then, new or not.
    void TellAgain() { tellsAgain = true; }

    // Judges one object now. Does nothing without a camera.
    void HandleObject(ObjectOccludee& occludee);

    // Whether a point can be seen: both of the two checks below.
    bool IsVisible(Vector3 point) const;
    // Whether the point is within the picture, at any distance in front of the camera.
    bool CheckVisibilityByFrustumPlane(Vector3 point) const;
    // Whether nothing stands between the camera and the point.
    bool CheckVisibilityByRaycasting(Vector3 point) const;

    void OnFrame() override;

private:
    std::vector<Ref<ObjectOccludee>> occludees;
    std::vector<Ref<IOcclusionListener>> listeners;
    Ref<Camera> camera;
    Frustum frustum;
    // Whether the frustum is that of the camera.
    bool hasFrustum = false;
    bool tellsAgain = false;
    std::vector<Vector3> points;
    // What has last stood in the way: it mostly does so again for the next point.
    mutable Ref<Collider> lastInTheWay;
};

}  // namespace game
