#pragma once

#include <functional>
#include <string>
#include <vector>

#include "engine/widgets/control.h"
#include "engine/widgets/input.h"
#include "engine/widgets/text.h"

namespace game {

// A text field: one line of text that the player edits. A tap starts the editing. Return ends it, and so does
// selecting anything else; Escape takes back what was typed and ends it; Tab goes on to the next field.
class InputField : public Control, public PointerClickHandler, public DragHandler {
public:
    // Raised on every change, by code too.
    Event<const std::string&> ValueChanged;
    // Raised with the text, when the player has submitted it or left the field; IsEditing is false by then.
    // Not for texts written by code, and not when the field is hidden while it is edited.
    Event<const std::string&> EditEnded;
    // Raised after EditEnded, when Return has ended the edit.
    Event<> Submitted;
    // Raised after EditEnded, when Escape has ended the edit.
    Event<> Cancelled;

    const std::string& GetText() const { return value; }
    // Sets the text, cut to the character limit.
    void SetText(std::string newText);
    // 0 is no limit.
    void SetCharacterLimit(int newLimit);

    // Has the whole text selected when the editing begins, so that what is typed takes its place. For
    // numbers.
    void SetSelectsAll(bool value) { selectsAll = value; }

    // Asked for each typed character: the text, the place in it (in characters) and the character. All are
    // asked; what the last one gives is put in, and 0 drops the character.
    using Validator = std::function<char32_t(const std::string& text, int place, char32_t typed)>;
    void AddValidator(Validator validator) { validators.push_back(std::move(validator)); }

    bool IsEditing() const { return editing; }
    // Selects the field. Nothing happens when it takes no input.
    void StartEditing();
    // Ends the edit as if the player had left the field.
    void EndEditing();
    void MoveCaretToEnd();

    // A key or a text that the player has typed, while the field is edited.
    void HandleKey(Key key, std::string_view typed);

    void OnPointerDown(const PointerEvent& event) override;
    void OnPointerClick(const PointerEvent& event) override;
    void OnDrag(const PointerEvent& event) override;
    void OnDeselected() override;
    void VisitFields(FieldVisitor& visit) override;
    void OnEnabled() override;
    void OnDisabled() override;
    void OnValidate() override;

private:
    void Type(char32_t character);
    void Erase(int from, int to);
    void Change(std::string newValue, int newCaret);
    void Finish();
    void ShowText();
    void ShowCaret();
    // Moves the text so far to the left that the caret is seen.
    void ScrollTo(float caretX);
    void PutCaretAt(const PointerEvent& event);
    Routine BlinkCaret();

    std::string value;
    int characterLimit = 0;
    // The widget that shows the value.
    Ref<Text> text;
    // Seen while the value is empty.
    Ref<Graphic> placeholder;

    std::vector<Validator> validators;
    std::string valueBefore;
    Ref<Graphic> caretMark;
    RoutineHandle blinking;
    int caret = 0;
    float scrolled = 0;
    bool editing = false;
    bool selectsAll = false;
    // Whether the whole text is selected, until the first key or the next tap.
    bool isAllSelected = false;
};

}  // namespace game
