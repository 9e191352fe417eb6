/*
 * Paints one medal of the ladder and passes on clicks with the medal's id. It doesn't keep the
 * flags given to SetState, so its owner has to call that again whenever one of them changes.
 */
#include "items/medal_item_view.h"

#include "core/world/component_extensions.h"
#include "engine/widgets/control.h"

namespace game {

REGISTER_CLASS(MedalItemView);

void MedalItemView::OnCreate() {
    GetRequiredComponent<Button>(*this)->Clicked.Add(this, &MedalItemView::OnClick);
}

void MedalItemView::SetState(bool bought, bool unlocked, bool selected) {
    // Selection wins over ownership for the background and the line, while the medal's image and
    // text ignore it: a selected medal that isn't bought keeps its normal image colour.
    _backgroundImage->SetColour(selected ? _selectedBackgroundColor
                                : bought ? _boughtBackgroundColor
                                         : _normalBackgroundColor);
    _lineImage->SetColour(selected ? _selectedLineColor : bought ? _boughtLineColor : _normalLineColor);
    _medalImage->SetColour(bought ? _boughtImageColor : _normalImageColor);
    _medalText->SetColour(bought ? _boughtTextColor : _normalTextColor);
    // Being bought hides the lock even if the caller passes unlocked as false.
    _unlockImage->GetObject().SetActive(!unlocked && !bought);
}

void MedalItemView::VisitFields(FieldVisitor& visit) {
    View::VisitFields(visit);
    visit(FIELD(_id));
    visit(FIELD(_boughtBackgroundColor));
    visit(FIELD(_boughtLineColor));
    visit(FIELD(_boughtImageColor));
    visit(FIELD(_boughtTextColor));
    visit(FIELD(_normalBackgroundColor));
    visit(FIELD(_normalLineColor));
    visit(FIELD(_normalImageColor));
    visit(FIELD(_normalTextColor));
    visit(FIELD(_selectedBackgroundColor));
    visit(FIELD(_selectedLineColor));
    visit(FIELD(_backgroundImage));
    visit(FIELD(_lineImage));
    visit(FIELD(_medalImage));
    visit(FIELD(_medalText));
    visit(FIELD(_unlockImage));
}

}  // namespace game
