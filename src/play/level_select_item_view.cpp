/*
 * Shows one level as a row whose checkmark doubles as the record of whether it is ticked: a click
 * flips the checkmark and passes the new state to the callback that SetLevel stored.
 */
#include "play/level_select_item_view.h"

#include "core/world/component_extensions.h"

namespace game {

REGISTER_CLASS(LevelSelectItemView);

void LevelSelectItemView::OnCreate() {
    GetRequiredComponent<Button>(*this)->Clicked.Add([this] {
        const bool selected = !_checkmarkImage->GetObject().IsActiveSelf();
        ShowSelected(selected);
        toggled(selected);
    });
}

void LevelSelectItemView::SetLevel(const Ref<LevelDefinition>& level, bool selected, Action<bool> callback) {
    if (!level) throw ArgumentNullException("levelDefinition");
    if (!callback) throw ArgumentNullException("callback");
    _levelNameText->SetText(level->DisplayName());
    _levelPreviewImage->SetSprite(level->PreviewImage());
    // Filling the row doesn't call the callback, which hears only of clicks. A reused row can
    // therefore be set up without changing its owner's choice.
    ShowSelected(selected);
    toggled = std::move(callback);
}

void LevelSelectItemView::ShowSelected(bool selected) {
    _checkmarkImage->GetObject().SetActive(selected);
    _detailsImage->SetColour(selected ? _selectedColor : _unselectedColor);
}

void LevelSelectItemView::VisitFields(FieldVisitor& visit) {
    View::VisitFields(visit);
    visit(FIELD(_levelNameText));
    visit(FIELD(_levelPreviewImage));
    visit(FIELD(_detailsImage));
    visit(FIELD(_selectedColor));
    visit(FIELD(_unselectedColor));
    visit(FIELD(_checkmarkImage));
}

}  // namespace game
