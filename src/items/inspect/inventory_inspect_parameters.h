#pragma once

#include "engine/maths/curve.h"
#include "engine/objects/component.h"

namespace game {

// How a model turns while it is inspected; on the model's root. Angles are in degrees.
class InventoryInspectParameters : public Component {
public:
    float InitAngleSpeed() const { return _initAngleSpeed; }
    float InitAngle() const { return _initAngle; }
    // What a swipe's speed counts.
    float Acceleration() const { return _acceleration; }
    // It doesn't spin, and only swings to the side while it is dragged: for what has nothing behind it.
    bool LimitYAxis() const { return _limitYAxis; }
    // How far, by the finger's way as a share of the screen.
    const Curve& YAxisDeviation() const { return _yAxisDeviation; }

    void VisitFields(FieldVisitor& visit) override;

private:
    float _initAngleSpeed = 0;
    float _initAngle = 0;
    float _acceleration = 1;
    bool _limitYAxis = false;
    Curve _yAxisDeviation;
};

}  // namespace game
