#include "options/layout/zone_editor.h"

#include "engine/graphics/screen.h"
#include "settings/controls_settings.h"

namespace game {

REGISTER_CLASS(ZoneEditorControl);
REGISTER_CLASS(ZoneEditor);

void ZoneEditorControl::SetYPos(float y) {
    const Vector3 position = GetObject().Position();
    GetObject().SetPosition({position.x, y, position.z});
}

void ZoneEditor::OnCreate() {
    Field::OnCreate();
    _zoneEditorControl->DragHandler = Action<float>(this, &ZoneEditor::HandleDrag);
    _zoneEditorControl->GetObject().SetActive(false);
}

void ZoneEditor::SetEnabled(bool enabled) {
    isEnabled = enabled;
    _zoneLabel->SetActive(enabled);
    _horizontalLine->GetObject().SetActive(enabled);
    _zoneEditorControl->GetObject().SetActive(false);
}

void ZoneEditor::ApplyValue(float height) {
    if (!(height >= ControlsSettings::MinZoneValue && height <= ControlsSettings::MaxZoneValue)) return;
    Field::ApplyValue(height);
    _horizontalLine->SetAnchorMinimum({_horizontalLine->AnchorMinimum().x, height});
    _zoneEditorControl->SetYPos(float(Screen::Height()) * height);
    _zoneEditorControl->GetObject().SetActive(true);
}

void ZoneEditor::HandleDrag(float y) {
    SetValue(y / float(Screen::Height()));
}

void ZoneEditor::VisitFields(FieldVisitor& visit) {
    Field::VisitFields(visit);
    visit(FIELD(_zoneLabel));
    visit(FIELD(_zoneEditorControl));
    visit(FIELD(_horizontalLine));
}

}  // namespace game
