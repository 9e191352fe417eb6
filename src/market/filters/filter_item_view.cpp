#include "market/filters/filter_item_view.h"

namespace game {

void FilterItemViewBase::Bind(const MarketplaceFilter& filter) {
    GetRequiredComponent<Button>(*this)->Clicked.Add(this, &FilterItemViewBase::OnClick);
    image = GetRequiredComponent<Image>(*this);
    _nameText->SetText(filter.GetDisplayText());
}

void FilterItemViewBase::SetSelected(bool value) {
    image->SetColour(value ? _selectedColor : _defultColor);
    selected = value;
}

void FilterItemViewBase::OnClick() {
    SetSelected(!selected);
    ReportState();
}

void FilterItemViewBase::VisitFields(FieldVisitor& visit) {
    View::VisitFields(visit);
    visit(FIELD(_nameText));
    visit(FIELD(_defultColor));
    visit(FIELD(_selectedColor));
}

}  // namespace game
