/*
 * Joins a text field with one button that searches or clears. The visible icon is the state that
 * decides which, and it is renewed when an edit ends, not while typing. Whoever listens to
 * ChangedHandler gets no text with the call.
 */
#include "ui/search_field.h"

#include "engine/objects/loop.h"

namespace game {

REGISTER_CLASS(SearchField);

namespace {

class PressListener : public Component, public PointerDownHandler {
public:
    Action<> Pressed;
    void OnPointerDown(const PointerEvent&) override { Pressed(); }
};

}  // namespace

void SearchField::OnCreate() {
    ShowSearchIcon(true);
    _field->SetText("");
    _button->Clicked.Add(this, &SearchField::OnButtonClick);
    _field->EditEnded.Add(this, &SearchField::OnEndEdit);
    // Pressing the button while the text is edited ends the editing, which searches. The click that follows
    // must not clear the text again.
    _field->EditEnded.Add([this](const std::string&) { editEndFrame = Time::FrameCount(); });
    _button->GetObject().Add<PressListener>()->Pressed = [this] {
        // Equal frame counts mean that this very press ended the edit.
        pressEndedEdit = editEndFrame == Time::FrameCount();
    };
}

void SearchField::SetText(const std::string& text) {
    _field->SetText(text);
    // Passes on what the field holds now, not the argument.
    OnEndEdit(_field->GetText());
}

void SearchField::OnEndEdit(const std::string& text) {
    ShowSearchIcon(text.empty());
    ChangedHandler();
}

void SearchField::OnButtonClick() {
    // Clears the mark as it reads it, so one click is swallowed and the next works.
    if (std::exchange(pressEndedEdit, false)) return;
    if (_searchIcon->IsActiveSelf()) {
        ChangedHandler();
        // The field may hold text while the search icon still shows; the button then clears at the
        // next click.
        ShowSearchIcon(GetText().empty());
    } else {
        _field->SetText("");
        ShowSearchIcon(true);
        ChangedHandler();
    }
}

void SearchField::ShowSearchIcon(bool isSearch) {
    _searchIcon->SetActive(isSearch);
    _cancelIcon->SetActive(!isSearch);
}

void SearchField::VisitFields(FieldVisitor& visit) {
    View::VisitFields(visit);
    visit(FIELD(_field));
    visit(FIELD(_button));
    visit(FIELD(_searchIcon));
    visit(FIELD(_cancelIcon));
}

}  // namespace game
