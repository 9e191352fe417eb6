#pragma once

#include <vector>

#include "engine/widgets/graphic.h"

namespace game {

// Graphics that have one of two colours.
struct GraphicsColor {
    std::vector<Ref<Graphic>> _graphics;
    Colour _colorA;
    Colour _colorB;

    void SetColorA() const { SetColor(_colorA); }
    void SetColorB() const { SetColor(_colorB); }
    void VisitFields(FieldVisitor& visit);

private:
    void SetColor(const Colour& colour) const;
};

// Switches several groups at once, in order: each has its own two colours. A stored field of a screen.
struct GraphicsColorSet {
    std::vector<GraphicsColor> _graphicsColorSet;

    void SetColorA() const { SetColor(true); }
    void SetColorB() const { SetColor(false); }
    void SetColor(bool useColorA) const;
    void VisitFields(FieldVisitor& visit);
};

}  // namespace game
