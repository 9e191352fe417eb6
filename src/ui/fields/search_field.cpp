#include "ui/fields/search_field.h"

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
    _field->EditEnded.Add(this, &SearchField::OnFieldEditEnded);
    _button->GetObject().Add<PressListener>()->Pressed = {this, &SearchField::OnButtonPressed};
}

void SearchField::OnFieldEditEnded(const std::string& text) {
    editEndFrame = Time::FrameCount();
    wasCancel = _cancelIcon->IsActiveSelf();
    OnEndEdit(text);
}

void SearchField::OnButtonPressed() {
    // Whoever taps the cross wants the text gone, edited or not.
    pressEndedEdit = editEndFrame == Time::FrameCount() && !wasCancel;
}

void SearchField::SetText(const std::string& text) {
    _field->SetText(text);
    OnEndEdit(_field->GetText());
}

void SearchField::OnEndEdit(const std::string& text) {
    ShowSearchIcon(text.empty());
    ChangedHandler();
}

void SearchField::OnButtonClick() {
    // The press has ended the editing and searched by that; it must not clear the text as well.
    if (std::exchange(pressEndedEdit, false)) return;
    if (_searchIcon->IsActiveSelf()) {
        ChangedHandler();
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
