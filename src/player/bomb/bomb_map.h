#pragma once

#include <vector>

#include "engine/objects/component.h"

namespace game {

class MeshRenderer;

// The parts of the bomb's model that can be lit.
class BombMap : public Component {
public:
    std::vector<Ref<MeshRenderer>> Displays;
    Ref<MeshRenderer> Indicator;
    Ref<MeshRenderer> IndicatorLighted;

    void DisableParts();
    // Lights the armed bomb. Called by animations of the model.
    void SetActivated();
    // Sets the render layer of all these parts.
    void SetLayer(int layer);

    void VisitFields(FieldVisitor& visit) override;
};

}  // namespace game
