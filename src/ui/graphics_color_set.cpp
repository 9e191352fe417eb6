#include "ui/graphics_color_set.h"

namespace game {

void GraphicsColor::SetColor(const Colour& colour) const {
    for (const Ref<Graphic>& graphic : _graphics) graphic->SetColour(colour);
}

void GraphicsColor::VisitFields(FieldVisitor& visit) {
    visit(FIELD(_graphics));
    visit(FIELD(_colorA));
    visit(FIELD(_colorB));
}

void GraphicsColorSet::SetColor(bool useColorA) const {
    for (const GraphicsColor& entry : _graphicsColorSet) {
        if (useColorA) {
            entry.SetColorA();
        } else {
            entry.SetColorB();
        }
    }
}

void GraphicsColorSet::VisitFields(FieldVisitor& visit) {
    visit(FIELD(_graphicsColorSet));
}

}  // namespace game
