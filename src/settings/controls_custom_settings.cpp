#include "settings/controls_custom_settings.h"

#include "engine/maths/maths.h"

namespace game {

bool ControlsCustomSettings::Element::IsEmpty() const {
    return Approximately(PosX, 0) && Approximately(PosY, 0) && Approximately(SizeX, 0) &&
           Approximately(Alpha, 0);
}

void ControlsCustomSettings::Element::VisitFields(FieldVisitor& visit) {
    visit(FIELD(PosX));
    visit(FIELD(PosY));
    visit(FIELD(SizeX));
    visit(FIELD(Alpha));
}

void ControlsCustomSettings::ButtonElement::VisitFields(FieldVisitor& visit) {
    visit(FIELD(Name));
    visit(FIELD(Element));
}

void ControlsCustomSettings::VisitFields(FieldVisitor& visit) {
    visit(FIELD(FireZone));
    visit(FIELD(Joystick));
    visit(FIELD(AmmoView));
    visit(FIELD(WeaponInfoView));
    visit(FIELD(GrenadeInfoView));
    visit(FIELD(Buttons));
}

}  // namespace game
