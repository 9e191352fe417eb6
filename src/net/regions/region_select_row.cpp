/*
 * Forwards clicks of the button on the row's own object to ActionHandler, which is looked up at
 * the tap, not at creation.
 */
#include "net/regions/region_select_row.h"

#include "core/world/component_extensions.h"
#include "engine/widgets/control.h"

namespace game {

REGISTER_CLASS(RegionSelectRow);

void RegionSelectRow::OnCreate() {
    GetRequiredComponent<Button>(*this)->Clicked.Add(this, &RegionSelectRow::OnClick);
}

void RegionSelectRow::VisitFields(FieldVisitor& visit) {
    View::VisitFields(visit);
    visit(FIELD(_regionNameText));
    visit(FIELD(_pingText));
}

}  // namespace game
