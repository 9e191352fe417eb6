#include "options/crosshair_type_editor.h"

#include "core/texts/localized_texts.h"

namespace game {

REGISTER_CLASS(CrosshairTypeEditor);

template <class F>
void CrosshairTypeEditor::EachSlider(F visit) const {
    using S = CrosshairSettings;
    visit(*_pointSizeField, &S::PointSize, S::PointSizeMinValue, S::PointSizeMaxValue);
    visit(*_lineThicknessField, &S::LineThickness, S::LineThicknessMinValue, S::LineThicknessMaxValue);
    visit(*_lineLengthField, &S::LineLength, S::LineLengthMinValue, S::LineLengthMaxValue);
    visit(*_lineOffsetField, &S::LineOffset, S::LineOffsetMinValue, S::LineOffsetMaxValue);
}

void CrosshairTypeEditor::Init() {
    if (IsInitialized()) return;
    SettingsEditorController::Init();
    _dynamicField->SetFormatter([](bool isDynamic) {
        return isDynamic ? LocalizedTexts::CrosshairSettings::TypeDynamic()
                         : LocalizedTexts::CrosshairSettings::TypeStatic();
    });
    _dynamicField->SetModels({true, false});
}

void CrosshairTypeEditor::OnOpen() {
    SettingsEditorController::OnOpen();
    EachSlider([this](FloatSlider& field, auto member, float minimum, float maximum) {
        field.GetSlider()->SetRange(minimum, maximum);
        field.SetValue(_edited.*member);
        field.ValueChangedHandler = [this, member](float value) {
            _edited.*member = value;
            MarkDirty();
        };
    });
    _lineToggle->SetIsOn(_edited.LineEnabled);
    _lineToggle->ValueChanged.Add(this, &CrosshairTypeEditor::OnLineToggled);
    _dynamicField->SetValue(_edited.IsDynamic);
    _dynamicField->ValueChangedHandler = [this](bool isDynamic) {
        _edited.IsDynamic = isDynamic;
        MarkDirty();
    };
    ShowEdited();
}

void CrosshairTypeEditor::OnClose() {
    EachSlider([](FloatSlider& field, auto, float, float) { field.ValueChangedHandler = nullptr; });
    _dynamicField->ValueChangedHandler = nullptr;
    _lineToggle->ValueChanged.Clear();
}

void CrosshairTypeEditor::OnLineToggled(bool enabled) {
    _edited.LineEnabled = enabled;
    MarkDirty();
}

void CrosshairTypeEditor::MarkDirty() {
    SettingsEditorController::MarkDirty();
    ShowEdited();
}

void CrosshairTypeEditor::ShowEdited() {
    _crosshair->SetSettings(_edited);
    for (const View* field :
         {static_cast<View*>(_lineThicknessField.Kept()), static_cast<View*>(_lineLengthField.Kept()),
          static_cast<View*>(_lineOffsetField.Kept()), static_cast<View*>(_dynamicField.Kept())}) {
        field->GetObject().Parent()->SetActive(_edited.LineEnabled);
    }
}

void CrosshairTypeEditor::RefreshView() {
    // The fields report what they show, and so would change it.
    const CrosshairSettings shown = _edited;
    EachSlider([&](FloatSlider& field, auto member, float, float) { field.SetValue(shown.*member); });
    _dynamicField->SetValue(shown.IsDynamic);
    _lineToggle->SetIsOn(shown.LineEnabled);
}

void CrosshairTypeEditor::VisitFields(FieldVisitor& visit) {
    SettingsEditorController::VisitFields(visit);
    visit(FIELD(_pointSizeField));
    visit(FIELD(_lineToggle));
    visit(FIELD(_lineThicknessField));
    visit(FIELD(_lineLengthField));
    visit(FIELD(_lineOffsetField));
    visit(FIELD(_dynamicField));
    visit(FIELD(_crosshair));
}

}  // namespace game
