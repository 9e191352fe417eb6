#pragma once

#include "engine/widgets/input_field.h"
#include "ui/dialogs/base_dialog.h"

namespace game {

// Asks for a new name. The back end decides which ones are allowed.
class PlayerNameChangeDialog : public BaseDialog {
public:
    // Called when the player has confirmed, before the dialog hides.
    Action<> ActionHandler;

    const std::string& Name() const { return _inputField->GetText(); }
    void SetName(const std::string& name) { _inputField->SetText(name); }

    void OnCreate() override;
    void VisitFields(FieldVisitor& visit) override;

private:
    void Confirm();

    Ref<InputField> _inputField;
    Ref<Button> _okButton;
};

// The field for a name as a part of a screen.
class PlayerNameView : public View {
public:
    const std::string& Name() const { return _inputField->GetText(); }
    void SetName(const std::string& name) { _inputField->SetText(name); }
    void VisitFields(FieldVisitor& visit) override;

private:
    Ref<InputField> _inputField;
};

}  // namespace game
