/*
 * Takes the box and the test points from the collider on the same object, asking it anew each
 * time.
 */
#include "player/occlusion/object_occlusion_controller.h"

#include "core/world/component_extensions.h"
#include "engine/physics/collider.h"

namespace game {

REGISTER_CLASS(ObjectOcclusionController);

void ObjectOcclusionController::PreInitialize() {
    ObjectOccludee::PreInitialize();
    boundsCollider = GetRequiredComponent<Collider>(*this);
}

Box ObjectOcclusionController::GetBounds() {
    return boundsCollider->Bounds();
}

void ObjectOcclusionController::AddHitPoints(Vector3 viewerPosition, std::vector<Vector3>& points) {
    const Box box = GetBounds();
    // A unit box around {0, 0, 10} gives its middle, {0.5, 0.5, 10.5} and {-0.5, -0.5, 9.5}. If
    // these three are hidden, the object counts as hidden, even if another corner shows.
    points.insert(points.end(), {box.centre, box.Maximum(), box.Minimum()});
}

}  // namespace game
