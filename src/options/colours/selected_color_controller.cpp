/*
 * Stores a colour as RGB and HSV together, deriving whichever form was not given, and then
 * refreshes the view.
 */
#include "options/colours/selected_color_controller.h"

namespace game::Solvanta {

REGISTER_CLASS(SelectedColorController);

void SelectedColorController::Select(const Colour& colour) {
    rgba = colour;
    hsv = ColorValue::RgbToHsv(colour);
    UpdateView(rgba);
}

void SelectedColorController::Select(const HsvColor& colour) {
    rgba = ColorValue::HsvToRgb(colour);
    // Taken as given: worked out from rgba, a grey would have no hue of its own.
    hsv = colour;
    UpdateView(rgba);
}

void SelectedColorController::UpdateView(const Colour& colour) {
    slider->SetValue(colour.a);
    colorImage->SetColour(colour.WithAlpha(1));
}

void SelectedColorController::VisitFields(FieldVisitor& visit) {
    Component::VisitFields(visit);
    visit(FIELD(colorImage));
    visit(FIELD(slider));
}

}  // namespace game::Solvanta
