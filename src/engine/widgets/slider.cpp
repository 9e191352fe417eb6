#include "engine/widgets/slider.h"

#include <algorithm>
#include <cmath>

namespace game {

REGISTER_CLASS(Slider);

bool Slider::Store(float newValue) {
    if (std::isnan(newValue)) return false;
    newValue = std::clamp(newValue, minimum, std::max(minimum, maximum));
    if (wholeNumbers) newValue = std::round(newValue);
    if (newValue == value) return false;
    value = newValue;
    ShowValue();
    return true;
}

void Slider::SetValue(float newValue) {
    if (Store(newValue)) ValueChanged(value);
}

void Slider::SetValueSilently(float newValue) {
    Store(newValue);
}

void Slider::SetMaximum(float newMaximum) {
    SetRange(minimum, newMaximum);
}

void Slider::SetRange(float newMinimum, float newMaximum) {
    minimum = newMinimum;
    maximum = newMaximum;
    SetValue(value);
    ShowValue();
}

void Slider::SetWholeNumbers(bool newWholeNumbers) {
    wholeNumbers = newWholeNumbers;
    SetValue(value);
}

float Slider::Share() const {
    return maximum > minimum ? Clamp01((value - minimum) / (maximum - minimum)) : 0;
}

void Slider::ShowValue() {
    const float share = Share();
    // Only along the slider; across it they keep what the screen's author gave them.
    float Vector2::* along = vertical ? &Vector2::y : &Vector2::x;
    if (fill) {
        Vector2 end = fill->AnchorMaximum();
        end.*along = share;
        fill->SetAnchorMaximum(end);
    }
    if (handle) {
        Vector2 low = handle->AnchorMinimum(), high = handle->AnchorMaximum();
        low.*along = high.*along = share;
        handle->SetAnchors(low, high);
    }
}

void Slider::Follow(const PointerEvent& event) {
    // The handle moves inside its parent, which may be narrower than the control.
    const Ref<Object> track = handle ? handle->GetObject().Parent() : Ref<Object>(&GetObject());
    const RectPlacement& area = RectPlacement::Of(*track);
    Vector2 local;
    if (!area.ScreenToLocal(event.position, local)) return;
    const Rect rect = area.Area();
    const float share = vertical ? (local.y - rect.y) / std::max(rect.height, 1e-3f)
                                 : (local.x - rect.x) / std::max(rect.width, 1e-3f);
    SetValue(minimum + (maximum - minimum) * Clamp01(share));
}

void Slider::OnPointerDown(const PointerEvent& event) {
    Control::OnPointerDown(event);
    if (event.pointer != PointerEvent::RightButton && TakesInput()) Follow(event);
}

void Slider::OnDrag(const PointerEvent& event) {
    if (event.pointer != PointerEvent::RightButton && TakesInput()) Follow(event);
}

void Slider::VisitFields(FieldVisitor& visit) {
    Control::VisitFields(visit);
    visit(FIELD(minimum));
    visit(FIELD(maximum));
    visit(FIELD(value));
    visit(FIELD(wholeNumbers));
    visit(FIELD(vertical));
    visit(FIELD(fill));
    visit(FIELD(handle));
}

void Slider::OnEnabled() {
    Control::OnEnabled();
    ShowValue();
}

void Slider::OnValidate() {
    Control::OnValidate();
    Store(value);
    ShowValue();
}

}  // namespace game
