#include "engine/widgets/toggle.h"

namespace game {

REGISTER_CLASS(Toggle);

void Toggle::SetIsOn(bool value) {
    if (isOn == value) return;
    isOn = value;
    ShowValue();
    ValueChanged(isOn);
}

void Toggle::OnPointerClick(const PointerEvent& event) {
    if (event.pointer != PointerEvent::RightButton && TakesInput()) SetIsOn(!isOn);
}

void Toggle::ShowValue() {
    if (mark) mark->SetEnabled(isOn);
}

void Toggle::VisitFields(FieldVisitor& visit) {
    Control::VisitFields(visit);
    visit(FIELD(isOn));
    visit(FIELD(mark));
}

void Toggle::OnEnabled() {
    Control::OnEnabled();
    ShowValue();
}

void Toggle::OnValidate() {
    Control::OnValidate();
    ShowValue();
}

}  // namespace game
