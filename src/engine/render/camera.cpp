#include "engine/render/camera.h"

#include <algorithm>
#include <cmath>

#include "engine/graphics/device.h"
#include "engine/graphics/screen.h"
#include "engine/render/scene_list.h"
#include "engine/render/scene_painter.h"

namespace game {

REGISTER_CLASS(Camera);

bool Frustum::Touches(const Box& box) const {
    return std::all_of(planes.begin(), planes.end(), [&](const Plane& plane) {
        const float reach = std::abs(plane.normal.x) * box.halfSize.x +
                            std::abs(plane.normal.y) * box.halfSize.y +
                            std::abs(plane.normal.z) * box.halfSize.z;
        return Vector3::Dot(plane.normal, box.centre) + plane.distance >= -reach;
    });
}

Ref<Camera> Camera::Main() {
    for (Camera* camera : SceneList::Get().cameras) {
        if (camera->GetObject().Tag() == "MainCamera") return camera;
    }
    return nullptr;
}

void Camera::OnEnabled() {
    std::vector<Camera*>& cameras = SceneList::Get().cameras;
    if (!std::exchange(SceneList::Get().drawsFrames, true)) {
        Screen::AddDrawer(DrawOrder::Cameras, [] { ScenePainter::Get().DrawFrame(); });
    }
    const auto after = std::upper_bound(cameras.begin(), cameras.end(), _order,
                                        [](int order, const Camera* other) { return order < other->_order; });
    cameras.insert(after, this);
}

void Camera::OnDisabled() {
    std::erase(SceneList::Get().cameras, this);
}

void Camera::SetOrder(int value) {
    _order = value;
    if (!IsRunning()) return;
    OnDisabled();
    OnEnabled();
}

float Camera::HalfHeight() const {
    return std::tan(_fieldOfView / 2 * DegreesToRadians);
}

Vector3 Camera::WorldToViewport(Vector3 point) const {
    const Vector3 seen = GetObject().DirectionToLocal(point - GetObject().Position());
    const float up = HalfHeight();
    // Beside the camera there is no place on the picture; what is behind it comes out mirrored.
    const float depth = seen.z == 0 ? 1e-6f : seen.z;
    return {0.5f + seen.x / (depth * up * Aspect() * 2), 0.5f + seen.y / (depth * up * 2), seen.z};
}

Vector3 Camera::ViewportToWorld(Vector3 point) const {
    const float up = HalfHeight();
    const Vector3 seen{(point.x * 2 - 1) * up * Aspect() * point.z, (point.y * 2 - 1) * up * point.z,
                       point.z};
    return GetObject().Position() + GetObject().DirectionToWorld(seen);
}

Ray Camera::RayThrough(Vector2 viewportPoint) const {
    const Vector3 origin = GetObject().Position();
    return {origin, (ViewportToWorld({viewportPoint.x, viewportPoint.y, 1}) - origin).Normalized()};
}

Frustum Camera::GetFrustum() const {
    const Vector3 place = GetObject().Position();
    const Vector3 forward = GetObject().Forward();
    const Vector3 right = GetObject().Right();
    const Vector3 top = GetObject().Up();
    const float up = HalfHeight();
    const float across = up * Aspect();
    const auto through = [](Vector3 normal, Vector3 point) {
        normal = normal.Normalized();
        return Frustum::Plane{normal, -Vector3::Dot(normal, point)};
    };
    return {{through(forward, place + forward * _nearPlane), through(-forward, place + forward * _farPlane),
             through(forward * across + right, place), through(forward * across - right, place),
             through(forward * up + top, place), through(forward * up - top, place)}};
}

std::vector<std::shared_ptr<DrawList>> Camera::DrawLists() const {
    std::vector<std::shared_ptr<DrawList>> lists;
    for (const auto& list : drawLists) {
        if (std::shared_ptr<DrawList> kept = list.lock()) lists.push_back(std::move(kept));
    }
    return lists;
}

float Camera::Aspect() const {
    return target ? float(target->Width()) / float(target->Height())
                  : float(Screen::Width()) / float(Screen::Height());
}

void Camera::SetTarget(const Ref<RenderTarget>& value) {
    target = value;
}

void Camera::Render() {
    if (Device::IsPresent()) ScenePainter::Get().Draw(*this);
}

Vector3 Camera::WorldToScreen(Vector3 point) const {
    const Vector3 at = WorldToViewport(point);
    return {at.x * float(Screen::Width()), at.y * float(Screen::Height()), at.z};
}

void Camera::VisitFields(FieldVisitor& visit) {
    visit(FIELD(_fieldOfView));
    visit(FIELD(_nearPlane));
    visit(FIELD(_farPlane));
    visit(FIELD(_layerMask));
    visit(FIELD(_order));
    visit(FIELD(_background));
    visit(FIELD(_backgroundColour));
}

}  // namespace game
