/*
 * Passes a model's turning values to a field visitor; InventoryInspector copies speed, angle and
 * acceleration when it begins with the model, but reads the limit and its curve while turning.
 */
#include "items/inspect/inventory_inspect_parameters.h"

namespace game {

REGISTER_CLASS(InventoryInspectParameters);

void InventoryInspectParameters::VisitFields(FieldVisitor& visit) {
    visit(FIELD(_initAngleSpeed));
    visit(FIELD(_initAngle));
    visit(FIELD(_acceleration));
    visit(FIELD(_limitYAxis));
    visit(FIELD(_yAxisDeviation));
}

}  // namespace game
