/*
 * Judges the registered occludees from one camera. OnFrame takes the view once, clears out emptied
 * places and passes each running occludee to HandleObject, which tests the box, then the points,
 * and tells the object's handlers before the listeners. Between frames HandleObject works with the
 * view taken last. The point checks use the camera without asking for it, so Init must have come
 * first.
 */
#include "player/occlusion/occlusion_control.h"

#include <algorithm>

#include "engine/physics/collider.h"
#include "engine/physics/physics.h"

namespace game {

void OcclusionControl::Init(const Ref<Camera>& value) {
    camera = value;
    // The frustum held is that of the camera before; the next judgement takes a new one, even if
    // no frame has begun.
    hasFrustum = false;
}

void OcclusionControl::Register(const Ref<ObjectOccludee>& occludee) {
    if (std::find(occludees.begin(), occludees.end(), occludee) == occludees.end())
        occludees.push_back(occludee);
    RegisteredEvent(*occludee);
}

void OcclusionControl::Unregister(const Ref<ObjectOccludee>& occludee) {
    // The place in the list stays until the next frame begins: this may be called while the list is walked.
    std::replace(occludees.begin(), occludees.end(), occludee, Ref<ObjectOccludee>());
    UnregisteredEvent(*occludee);
}

void OcclusionControl::AddListener(const Ref<IOcclusionListener>& listener) {
    if (std::find(listeners.begin(), listeners.end(), listener) == listeners.end())
        listeners.push_back(listener);
}

void OcclusionControl::OnFrame() {
    if (!camera) return;
    frustum = camera->GetFrustum();
    hasFrustum = true;
    std::erase(occludees, nullptr);
    // What is added meanwhile is judged in the next frame.
    const size_t count = occludees.size();
    for (size_t i = 0; i < count; ++i) {
        // Walks by index and holds its own reference, because a handler or listener may add to the
        // list, which can move its contents, or empty this very place.
        const Ref<ObjectOccludee> occludee = occludees[i];
        if (occludee && occludee->IsRunning()) HandleObject(*occludee);
    }
    // A request lasts for one judged frame. Without a camera, the early return above leaves it
    // pending.
    tellsAgain = false;
}

void OcclusionControl::HandleObject(ObjectOccludee& occludee) {
    if (!camera) return;
    if (!hasFrustum) frustum = camera->GetFrustum();
    hasFrustum = true;

    bool isVisible = false;
    occludee.isInFrustumArea = frustum.Touches(occludee.GetBounds());
    if (occludee.isInFrustumArea) {
        // The list is a member so that its memory is used again. It is done with before anybody is
        // told, so a judgement started by a handler may overwrite it.
        points.clear();
        occludee.AddHitPoints(camera->GetObject().Position(), points);
        // Stops at the first point in sight, so a hidden object costs the most rays.
        isVisible = std::any_of(points.begin(), points.end(),
                                [this](Vector3 point) { return CheckVisibilityByRaycasting(point); });
    }
    const bool isChanged = occludee.Change(isVisible ? OcclusionState::Visible : OcclusionState::Invisible);
    // An unchanged verdict is passed on only if TellAgain asked for it and the object is in sight.
    if (!isChanged && !(tellsAgain && isVisible)) return;
    for (size_t i = 0; i < listeners.size(); ++i) {
        const Ref<IOcclusionListener> listener = listeners[i];
        if (!listener) continue;
        if (isVisible) {
            listener->OnOcclusionBecameVisible(occludee);
        } else {
            listener->OnOcclusionBecameInvisible(occludee);
        }
    }
}

bool OcclusionControl::IsVisible(Vector3 point) const {
    return CheckVisibilityByFrustumPlane(point) && CheckVisibilityByRaycasting(point);
}

bool OcclusionControl::CheckVisibilityByFrustumPlane(Vector3 point) const {
    const Vector3 seen = camera->WorldToViewport(point);
    // The picture runs from 0 to 1 both ways, borders included; a point level with the camera or
    // behind it has no positive z.
    return seen.x >= 0 && seen.x <= 1 && seen.y >= 0 && seen.y <= 1 && seen.z > 0;
}

bool OcclusionControl::CheckVisibilityByRaycasting(Vector3 point) const {
    const Vector3 eye = camera->GetObject().Position();
    // Trying the last obstacle first can save the search through all colliders. Its layer is
    // checked again, since it may have changed since then.
    if (lastInTheWay && lastInTheWay->GetObject().Layer() == Layers::DynamicOcclusion &&
        lastInTheWay->CastRay(eye, point - eye, Vector3::Distance(eye, point))) {
        return false;
    }
    const std::optional<RayHit> hit = Physics::CastLine(eye, point, Layers::MaskOf(Layers::DynamicOcclusion));
    if (hit) lastInTheWay = hit->collider;
    return !hit;
}

}  // namespace game
