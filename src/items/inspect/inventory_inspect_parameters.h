#pragma once

#include "engine/maths/curve.h"
#include "engine/objects/component.h"

namespace game {

// How a model turns while it is inspected; on the model's root. Angles are in degrees.
class InventoryInspectParameters : public Component {
public:
    float InitAngleSpeed() const { return _initAngleSpeed; }
    float InitAngle() const { return _initAngle; }
    // How much a swipe's speed counts.
    float Acceleration() const { return _acceleration; }
    // Whether it only swings to the side while it is dragged, and doesn't spin: for what has nothing behind
    // it.
    bool LimitYAxis() const { return _limitYAxis; }
    // How far it swings, by the finger's way as a share of the screen.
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
