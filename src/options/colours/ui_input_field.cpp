/*
 * Adds events for selection and submitting to the base field. Once editing ends, it clears the
 * selection. With registerToTabSwitcher set, the field joins the switcher when enabled and leaves
 * it when disabled.
 */
#include "options/colours/ui_input_field.h"

#include "options/colours/input_fields_tab_switcher.h"

namespace game {

REGISTER_CLASS(UiInputField);

void UiInputField::OnStart() {
    EditEnded.Add(this, &UiInputField::HandleEndEdit);
    Submitted.Add([this] { OnSubmitEvent(); });
}

void UiInputField::HandleEndEdit(const std::string&) {
    // The editing may be over because the player has selected something else.
    if (!Selection::IsChanging()) Selection::Select(nullptr);
    EndEditing();
}

void UiInputField::OnSelected() {
    InputField::OnSelected();
    InputSelected();
}

void UiInputField::OnDeselected() {
    InputField::OnDeselected();
    InputDeselected();
}

void UiInputField::OnEnabled() {
    InputField::OnEnabled();
    if (!registerToTabSwitcher) return;
    // Registering appends, so a field that was off and on again comes last in the Tab order.
    // Without a switcher in the scene, nothing happens and nothing is logged.
    if (const auto switcher = InputFieldsTabSwitcher::InstanceOrNull()) switcher->RegisterInputField(this);
}

void UiInputField::OnDisabled() {
    InputField::OnDisabled();
    if (!registerToTabSwitcher) return;
    if (const auto switcher = InputFieldsTabSwitcher::InstanceOrNull()) switcher->UnregisterInputField(this);
}

void UiInputField::VisitFields(FieldVisitor& visit) {
    InputField::VisitFields(visit);
    visit(FIELD(registerToTabSwitcher));
}

}  // namespace game
