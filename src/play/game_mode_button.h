/*
 * A mode button that reports clicks and shows its state by colour; a click doesn't recolour it,
 * its owner does that through SetSelected.
 */
#pragma once

#include "engine/widgets/control.h"
#include "engine/widgets/image.h"
#include "ui/view.h"

namespace game {

// One of the modes to choose from.
class GameModeButton : public View {
public:
    Action<> SelectedHandler;
    void SetSelected(bool selected) { _image->SetColour(selected ? _selectedColor : _unselectedColor); }

    void OnCreate() override;
    void VisitFields(FieldVisitor& visit) override;

private:
    Ref<Image> _image;
    // While both colours are white, the two states look the same.
    Colour _unselectedColor = Colour::White;
    Colour _selectedColor = Colour::White;
    Ref<Button> _button;
};

}  // namespace game
