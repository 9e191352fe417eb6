#pragma once

#include <deque>

#include "engine/maths/curve.h"
#include "engine/render/renderer.h"

namespace game {

// A trail: a ribbon along the way that its object has come.
class TrailRenderer : public Renderer {
public:
    // Colours over the trail's length, from its object to its end.
    void SetGradient(const Gradient& value) { _gradient = value; }
    // Forgets the way so far.
    void Clear() { points.clear(); }

    Box Bounds() const override;
    void AddPictures(const Camera& camera, FlatPictures& pictures) const override;
    void OnEnabled() override;
    void OnLateFrame() override;
    void VisitFields(FieldVisitor& visit) override;

private:
    struct Point {
        Vector3 place;
        float time;
    };

    Gradient _gradient;
    float _width = 0.05f;
    // Seconds that a point of the trail stays.
    float _seconds = 0.5f;
    std::deque<Point> points;
};

}  // namespace game
