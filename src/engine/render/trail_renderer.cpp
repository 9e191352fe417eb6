#include "engine/render/trail_renderer.h"

#include "engine/objects/loop.h"
#include "engine/render/camera.h"
#include "engine/render/flat_pictures.h"

namespace game {

REGISTER_CLASS(TrailRenderer);

void TrailRenderer::OnEnabled() {
    Renderer::OnEnabled();
    Clear();
}

void TrailRenderer::OnLateFrame() {
    const float now = Time::Now();
    while (!points.empty() && now - points.back().time > _seconds) points.pop_back();
    const Vector3 place = GetObject().Position();
    constexpr float step = 0.05f;
    if (points.empty() || Vector3::Distance(points.front().place, place) > step)
        points.push_front({place, now});
}

Box TrailRenderer::Bounds() const {
    Box box{GetObject().Position(), {_width, _width, _width}};
    for (const Point& point : points) box.Include(point.place);
    return box;
}

void TrailRenderer::VisitFields(FieldVisitor& visit) {
    Renderer::VisitFields(visit);
    visit(FIELD(_gradient));
    visit(FIELD(_width));
    visit(FIELD(_seconds));
}

void TrailRenderer::AddPictures(const Camera& camera, FlatPictures& pictures) const {
    const Vector3 eye = camera.GetObject().Position();
    Vector3 side;
    for (size_t i = 0; i + 1 < points.size(); ++i) {
        const Vector3 a = i == 0 ? GetObject().Position() : points[i].place;
        const Vector3 b = points[i + 1].place;
        const Vector3 next = Vector3::Cross(b - a, a - eye).Normalized() * (_width / 2);
        if (i == 0) side = next;
        const float from = float(i) / float(points.size() - 1);
        const float to = float(i + 1) / float(points.size() - 1);
        pictures.Add({SharedMaterial().OrNull()}, {a - side, a + side, b + next, b - next}, _gradient(from),
                     _gradient(to));
        side = next;
    }
}

}  // namespace game
