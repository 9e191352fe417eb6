#include "market/filters/filter_results_item_view.h"

#include "core/world/component_extensions.h"
#include "engine/widgets/control.h"

namespace game {

REGISTER_CLASS(FilterResultsItemView);

void FilterResultsItemView::OnCreate() {
    GetRequiredComponent<Button>(*this)->Clicked.Add(this, &FilterResultsItemView::OnClick);
}

void FilterResultsItemView::VisitFields(FieldVisitor& visit) {
    View::VisitFields(visit);
    visit(FIELD(_text));
}

}  // namespace game
