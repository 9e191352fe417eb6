#pragma once

#include "engine/base/ref.h"
#include "engine/maths/colour.h"
#include "engine/objects/component.h"

namespace game {

class Texture;

// The sky of a level (skybox), with the ambient light, haze (fog) and horizon that belong to it. One for a
// scene; without one there is a plain blue day.
class Sky : public Component {
public:
    Colour sky{0.53f, 0.66f, 0.91f, 1};
    // What the ground throws back.
    Colour ground{0.48f, 0.41f, 0.33f, 1};
    Colour haze{0.72f, 0.76f, 0.80f, 1};
    // How much of the haze lies over things 100 m away, from 0.
    float density = 0.35f;
    // What is seen beyond the level: hills, as high as this at most for each metre that they are away, and
    // the sea.
    Colour hillColour{0.50f, 0.50f, 0.46f, 1};
    float hills = 0.12f;
    Colour sea{0.24f, 0.42f, 0.50f, 1};
    // A picture of the clouds all around, as content/clouds.py makes it; without it the sky is clear.
    Ref<Texture> clouds;

    void OnEnabled() override;
    void OnDisabled() override;
    void VisitFields(FieldVisitor& visit) override;
};

}  // namespace game
