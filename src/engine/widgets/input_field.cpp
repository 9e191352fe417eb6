#include "engine/widgets/input_field.h"

#include <algorithm>

#include "engine/text/utf.h"
#include "engine/widgets/canvas.h"
#include "engine/widgets/image.h"

namespace game {

REGISTER_CLASS(InputField);

namespace {

constexpr float caretWidth = 3;
constexpr float blinkSeconds = 0.5f;

int CountCharacters(std::string_view text) {
    int count = 0;
    for (size_t at = 0; at < text.size(); ++count) NextCharacter(text, at);
    return count;
}

// The byte at which a character begins.
size_t PlaceOf(std::string_view text, int character) {
    size_t at = 0;
    while (character-- > 0 && at < text.size()) NextCharacter(text, at);
    return at;
}

}  // namespace

void InputField::SetText(std::string newText) {
    if (characterLimit > 0) newText = CutText(newText, characterLimit);
    if (newText == value) return;
    Change(std::move(newText), caret);
}

void InputField::SetCharacterLimit(int newLimit) {
    characterLimit = newLimit;
    SetText(value);
}

void InputField::Change(std::string newValue, int newCaret) {
    value = std::move(newValue);
    caret = std::clamp(newCaret, 0, CountCharacters(value));
    ShowText();
    const std::string told = value;
    ValueChanged(told);
}

// --- editing ---

void InputField::StartEditing() {
    if (editing || !TakesInput()) return;
    Selection::Select(Ref<Object>(&GetObject()));
    editing = true;
    valueBefore = value;
    caret = CountCharacters(value);
    isAllSelected = selectsAll && caret > 0;
    ShowText();
    if (text) blinking = StartRoutine(BlinkCaret());
}

void InputField::EndEditing() {
    if (!editing) return;
    Finish();
    const std::string told = value;
    EditEnded(told);
}

void InputField::Finish() {
    editing = isAllSelected = false;
    StopRoutine(blinking);
    blinking = nullptr;
    ShowText();
}

void InputField::MoveCaretToEnd() {
    caret = CountCharacters(value);
    ShowCaret();
}

void InputField::HandleKey(Key key, std::string_view typed) {
    const int length = CountCharacters(value);
    const bool replacesAll = std::exchange(isAllSelected, false);
    switch (key) {
        case Key::None:
            if (replacesAll) Erase(0, length);
            for (size_t at = 0; at < typed.size();) Type(NextCharacter(typed, at));
            return;
        case Key::Backspace:
            return replacesAll ? Erase(0, length) : Erase(caret - 1, caret);
        case Key::Delete:
            return replacesAll ? Erase(0, length) : Erase(caret, caret + 1);
        case Key::Left:
            caret = std::max(caret - 1, 0);
            break;
        case Key::Right:
            caret = std::min(caret + 1, length);
            break;
        case Key::Home:
            caret = 0;
            break;
        case Key::End:
            caret = length;
            break;
        case Key::Return:
        case Key::KeypadEnter:
            EndEditing();
            return Submitted();
        case Key::Escape:
            if (value != valueBefore) Change(valueBefore, caret);
            // Escape ends the editing, and doesn't close the screen as well.
            Input::Take(Key::Escape);
            EndEditing();
            return Cancelled();
        case Key::Tab: {
            const Ref<Canvas> canvas = Canvas::Of(GetObject());
            if (!canvas) return;
            std::vector<Ref<InputField>> fields = canvas->GetObject().FindAllInChildren<InputField>();
            std::erase_if(
                fields, [&](const Ref<InputField>& field) { return field != this && !field->TakesInput(); });
            const size_t own =
                size_t(std::find(fields.begin(), fields.end(), Ref<InputField>(this)) - fields.begin());
            const Ref<InputField> next = fields[(own + 1) % fields.size()];
            if (next != this) next->StartEditing();
            return;
        }
        default:
            return;
    }
    ShowCaret();
}

void InputField::Type(char32_t character) {
    const char32_t typed = character;
    for (const Validator& validator : validators) character = validator(value, caret, typed);
    // Control characters have no place in a single line.
    if (character < ' ' || character == 127) return;
    std::string newValue = value;
    std::string added;
    AppendCharacter(added, character);
    newValue.insert(PlaceOf(value, caret), added);
    if (characterLimit > 0 && TextLength(newValue) > characterLimit) return;
    Change(std::move(newValue), caret + 1);
}

void InputField::Erase(int from, int to) {
    if (from < 0 || to > CountCharacters(value)) return;
    std::string newValue = value;
    const size_t start = PlaceOf(value, from);
    newValue.erase(start, PlaceOf(value, to) - start);
    Change(std::move(newValue), from);
}

// --- what is seen ---

void InputField::ShowText() {
    if (text) {
        text->SetReadsMarks(false);
        text->SetText(value);
    }
    if (placeholder) placeholder->SetEnabled(value.empty() && !editing);
    ShowCaret();
}

void InputField::ShowCaret() {
    if (!text) return;
    if (!editing) {
        ScrollTo(0);
        if (caretMark) caretMark->GetObject().SetActive(false);
        return;
    }
    RectPlacement& line = text->Placement();
    ScrollTo(text->CaretPosition(caret).x - line.Area().x);
    if (!caretMark) {
        caretMark = Object::MakeWith<Image>("Caret", Ref<Object>(&text->GetObject()));
        caretMark->SetPointerTarget(false);
        caretMark->Placement().SetPivot({0, 0});
    }
    // A selected text has it all over.
    const Vector2 at = text->CaretPosition(isAllSelected ? 0 : caret);
    const float width = isAllSelected ? text->CaretPosition(caret).x - at.x : caretWidth;
    RectPlacement& mark = caretMark->Placement();
    mark.SetSize({width, text->FontSize() * 1.1f});
    mark.SetAnchoredPosition(at - line.Area().Centre());
    caretMark->SetColour(text->GetColour().WithAlpha(isAllSelected ? 0.4f : 1));
    caretMark->SetEnabled(true);
    caretMark->GetObject().SetActive(true);
}

void InputField::ScrollTo(float caretX) {
    RectPlacement& line = text->Placement();
    const float room = line.Width() - caretWidth;
    // Before its first layout a line has no width, and nothing to scroll to.
    const float wanted = room > 0 ? std::max(std::min(scrolled, caretX), caretX - room) : 0;
    if (wanted == scrolled) return;
    line.SetAnchoredPosition(line.AnchoredPosition() + Vector2{std::exchange(scrolled, wanted) - wanted, 0});
}

Routine InputField::BlinkCaret() {
    while (caretMark) {
        co_yield Wait::Seconds(blinkSeconds);
        if (caretMark) caretMark->SetEnabled(isAllSelected || !caretMark->IsEnabled());
    }
}

void InputField::PutCaretAt(const PointerEvent& event) {
    Vector2 local;
    if (!editing || !text || !text->Placement().ScreenToLocal(event.position, local)) return;
    isAllSelected = false;
    caret = text->CharacterAt(local);
    ShowCaret();
}

// --- events ---

void InputField::OnPointerDown(const PointerEvent& event) {
    Control::OnPointerDown(event);
    PutCaretAt(event);
}

void InputField::OnPointerClick(const PointerEvent& event) {
    if (editing) return;
    StartEditing();
    if (!isAllSelected) PutCaretAt(event);
}

void InputField::OnDrag(const PointerEvent& event) {
    PutCaretAt(event);
}

void InputField::OnDeselected() {
    Control::OnDeselected();
    EndEditing();
}

void InputField::VisitFields(FieldVisitor& visit) {
    Control::VisitFields(visit);
    visit(FIELD(value));
    visit(FIELD(characterLimit));
    visit(FIELD(text));
    visit(FIELD(placeholder));
}

void InputField::OnEnabled() {
    Control::OnEnabled();
    ShowText();
}

void InputField::OnDisabled() {
    if (editing) Finish();
    Control::OnDisabled();
}

void InputField::OnValidate() {
    Control::OnValidate();
    if (characterLimit > 0) value = CutText(value, characterLimit);
    ShowText();
}

}  // namespace game
