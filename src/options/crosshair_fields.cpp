#include "options/crosshair_fields.h"

#include "core/log/tagged_logger.h"
#include "engine/widgets/control.h"

namespace game {

REGISTER_CLASS(CrosshairTypeField);
REGISTER_CLASS(CrosshairColorField);

void CrosshairTypeField::OnCreate() {
    _editButton->Clicked.Add(this, &CrosshairTypeField::OnEditClicked);
}

void CrosshairTypeField::VisitFields(FieldVisitor& visit) {
    View::VisitFields(visit);
    visit(FIELD(_crosshair));
    visit(FIELD(_editButton));
}

void CrosshairColorField::SetSettings(const CrosshairSettings& settings) {
    Colour colour;
    if (!Colour::TryParse(settings.HexCode, colour))
        return LoggerOf<CrosshairColorField>().Error("Can't parse color $" + settings.HexCode);
    _image->SetColour(colour);
}

void CrosshairColorField::OnCreate() {
    _editButton->Clicked.Add(this, &CrosshairColorField::OnEditClicked);
}

void CrosshairColorField::VisitFields(FieldVisitor& visit) {
    View::VisitFields(visit);
    visit(FIELD(_image));
    visit(FIELD(_editButton));
}

}  // namespace game
