#pragma once

#include "engine/widgets/input_field.h"

namespace game {

// A text field that tells when the player comes and goes, and lets go of the selection once it was edited.
class UiInputField : public InputField {
public:
    // Raised when Return or Enter has ended the editing.
    Event<> OnSubmitEvent;
    Event<> InputSelected;
    Event<> InputDeselected;

    void Clear() { SetText(""); }

    void OnStart() override;
    void OnSelected() override;
    void OnDeselected() override;
    void OnEnabled() override;
    void OnDisabled() override;
    void VisitFields(FieldVisitor& visit) override;

private:
    void HandleEndEdit(const std::string& text);

    // Whether the scene's InputFieldsTabSwitcher knows the field while it is seen.
    bool registerToTabSwitcher = false;
};

}  // namespace game
