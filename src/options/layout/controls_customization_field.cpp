#include "options/layout/controls_customization_field.h"

#include "engine/graphics/screen.h"

namespace game {

REGISTER_CLASS(ControlsCustomizationField);

void ControlsCustomizationField::OnCreate() {
    Field::OnCreate();
    _slider->ValueChanged.Add(this, &ControlsCustomizationField::OnSliderValueChanged);
    Hide();
}

void ControlsCustomizationField::BindTo(const Ref<RectPlacement>& rectTransform) {
    if (!rectTransform) throw ArgumentNullException("rectTransform");
    _target = rectTransform;
    Show();
    UpdatePosition();
}

void ControlsCustomizationField::Unbind() {
    _target = nullptr;
    Hide();
}

void ControlsCustomizationField::UpdatePosition() {
    if (!_target) return;
    const Vector2 size = RectPlacement::Of(*this).Size();
    const float scale = float(Screen::Height()) / RectPlacement::Of(*GetObject().Parent()).Height();
    const float half = size.y * 0.5f;
    const float gap = _target->Height() * 0.5f + half + _offset;
    const Vector3 target = _target->GetObject().Position();

    const float side = _isAbove ? 1.f : -1.f;
    float y = target.y + side * scale * gap;
    // Beyond the other slider, which may stand there.
    if (y < half * scale || y > float(Screen::Height()) - half * scale)
        y = target.y - side * scale * (gap + size.y);
    const float margin = size.x * 0.5f * scale;
    GetObject().SetPosition({Clamp(target.x, margin, float(Screen::Width()) - margin), y, target.z});
}

void ControlsCustomizationField::VisitFields(FieldVisitor& visit) {
    Field::VisitFields(visit);
    visit(FIELD(_slider));
    visit(FIELD(_isAbove));
    visit(FIELD(_offset));
}

}  // namespace game
