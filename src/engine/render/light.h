#pragma once

#include "engine/maths/colour.h"
#include "engine/objects/component.h"

namespace game {

enum class LightKind { Sun, Point };
ENUM_NAMES(LightKind, {"Sun", LightKind::Sun}, {"Point", LightKind::Point});

// The sun, which shines along its object's forward axis and casts the shadows, or a lamp.
class Light : public Component {
public:
    Colour colour = Colour::White;
    float intensity = 1;
    // How far a lamp reaches.
    float range = 10;
    LightKind kind = LightKind::Point;
    // The layers that it falls on.
    int layerMask = -1;

    void OnEnabled() override;
    void OnDisabled() override;
    void VisitFields(FieldVisitor& visit) override;
};

}  // namespace game
