#include "ui/fields/radio_button_group_template.h"

#include "core/world/component_extensions.h"

namespace game {

REGISTER_CLASS(RadioButtonGroupTemplate);

void RadioButtonGroupTemplate::OnCreate() {
    GetRequiredComponent<Button>(*this)->Clicked.Add(this, &RadioButtonGroupTemplate::OnButtonClick);
}

void RadioButtonGroupTemplate::SetSelected(bool selected) {
    _image->SetSprite(selected ? _selectedImageSprite : _unselectedImageSprite);
    _text->SetColour(selected ? _selectedTextColor : _unselectedTextColor);
}

void RadioButtonGroupTemplate::VisitFields(FieldVisitor& visit) {
    View::VisitFields(visit);
    visit(FIELD(_text));
    visit(FIELD(_image));
    visit(FIELD(_selectedTextColor));
    visit(FIELD(_selectedImageSprite));
    visit(FIELD(_unselectedTextColor));
    visit(FIELD(_unselectedImageSprite));
}

}  // namespace game
