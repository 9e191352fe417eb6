#pragma once

#include "engine/widgets/control.h"
#include "engine/widgets/image.h"
#include "engine/widgets/text.h"
#include "modes/level_definition.h"
#include "ui/view.h"

namespace game {

// A level to tick. It listens to the button beside it.
class LevelSelectItemView : public View {
public:
    // Shows a level. The callback hears of each change. ArgumentNullException for a missing level or
    // callback.
    void SetLevel(const Ref<LevelDefinition>& level, bool selected, Action<bool> callback);

    void OnCreate() override;
    void VisitFields(FieldVisitor& visit) override;

private:
    void ShowSelected(bool selected);

    Ref<Text> _levelNameText;
    Ref<Image> _levelPreviewImage;
    Ref<Image> _detailsImage;
    Colour _selectedColor = Colour::White;
    Colour _unselectedColor = Colour::White;
    Ref<Image> _checkmarkImage;

    Action<bool> toggled;
};

}  // namespace game
