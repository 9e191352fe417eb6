#pragma once

#include "engine/widgets/control.h"
#include "engine/widgets/image.h"
#include "engine/widgets/text.h"
#include "ui/view.h"

namespace game {

// The button from which a radio button group makes one for each choice.
class RadioButtonGroupTemplate : public View {
public:
    Action<> ActionHandler;

    void SetText(const std::string& text) { _text->SetText(text); }
    void SetSelected(bool selected);

    // RequiredComponentException without a button beside it.
    void OnCreate() override;
    void VisitFields(FieldVisitor& visit) override;

private:
    void OnButtonClick() { ActionHandler(); }

    Ref<Text> _text;
    Ref<Image> _image;
    Colour _selectedTextColor = Colour::White;
    Ref<Sprite> _selectedImageSprite;
    Colour _unselectedTextColor = Colour::White;
    Ref<Sprite> _unselectedImageSprite;
};

}  // namespace game
