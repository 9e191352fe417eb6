#include "market/filters/name_filter_view.h"

namespace game {

REGISTER_CLASS(NameFilterView);

void NameFilterView::Init() {
    _text->EditEnded.Add(this, &NameFilterView::OnEndEdit);
}

void NameFilterView::OnEndEdit(const std::string&) {
    const std::string entered = _text->GetText();
    if (entered.empty()) return;
    if (nameFilter) NameFilterRemovedHandler(nameFilter);
    nameFilter = std::make_shared<const NameFilter>(entered);
    NameFilterAddedHandler(nameFilter);
    _text->SetText("");
}

void NameFilterView::VisitFields(FieldVisitor& visit) {
    View::VisitFields(visit);
    visit(FIELD(_text));
}

}  // namespace game
