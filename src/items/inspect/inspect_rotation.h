#pragma once

#include "engine/objects/component.h"

namespace game {

// Turns a thing freely by finger, or by the mouse while its left button is held.
class InspectRotation : public Component {
public:
    // The thing to turn; missing for none.
    Ref<Object> RotateTransform;

    void OnFrame() override;
    void VisitFields(FieldVisitor& visit) override;

private:
    void Rotate(Vector2 movement);

    // How far it turns, in degrees for each pixel.
    float _rotationRate = 3;
};

}  // namespace game
