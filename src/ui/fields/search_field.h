#pragma once

#include "engine/widgets/input_field.h"
#include "ui/view.h"

namespace game {

// A text field with one button, which starts the search while the search icon is seen, and otherwise clears
// the text.
class SearchField : public View {
public:
    // Asks the owner to search for the text, or to show all when it is empty. Not on each keystroke: when the
    // player has ended the editing or pressed the button, and when code has written the text.
    Action<> ChangedHandler;

    const std::string& GetText() const { return _field->GetText(); }
    void SetText(const std::string& text);

    void OnCreate() override;
    void VisitFields(FieldVisitor& visit) override;

private:
    void OnFieldEditEnded(const std::string& text);
    void OnEndEdit(const std::string& text);
    void OnButtonPressed();
    void OnButtonClick();
    void ShowSearchIcon(bool isSearch);

    Ref<InputField> _field;
    Ref<Button> _button;
    Ref<Object> _searchIcon;
    Ref<Object> _cancelIcon;

    // When the last editing ended, and whether the button's present press has ended it.
    int editEndFrame = -1;
    bool pressEndedEdit = false;
    // Whether the button was the cross when that editing ended.
    bool wasCancel = false;
};

}  // namespace game
