/*
 * Tints a tab's picture and caption for its selected state and keeps its notification badge up to
 * date; the picture, the caption and the badge may each be unset, and are then passed over.
 */
#include "ui/tabs/tab_button.h"

#include "core/world/component_extensions.h"

namespace game {

REGISTER_CLASS(SimpleTabButton);

void SimpleTabButton::SetSelected(bool selected) {
    if (_image) _image->SetColour(selected ? _selectedImageColor : _unselectedImageColor);
    if (_text) _text->SetColour(selected ? _selectedColor : _unselectedColor);
}

void SimpleTabButton::SetNotificationCount(int count) {
    if (!_notificationCountText) return;
    // Zero or less hides the badge's object; a count of 3 shows it with "3".
    _notificationCountText->GetObject().SetActive(count > 0);
    _notificationCountText->SetText(std::to_string(count));
}

Ref<Button> SimpleTabButton::GetButton() const {
    return GetRequiredComponent<Button>(*this);
}

void SimpleTabButton::VisitFields(FieldVisitor& visit) {
    TabButton::VisitFields(visit);
    visit(FIELD(_image));
    visit(FIELD(_selectedImageColor));
    visit(FIELD(_unselectedImageColor));
    visit(FIELD(_text));
    visit(FIELD(_selectedColor));
    visit(FIELD(_unselectedColor));
    visit(FIELD(_notificationCountText));
}

}  // namespace game
