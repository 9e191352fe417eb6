#include "market/trades/order_button_view.h"

#include "core/world/component_extensions.h"
#include "engine/widgets/control.h"

namespace game {

REGISTER_CLASS(OrderButtonView);

void OrderButtonView::OnCreate() {
    GetRequiredComponent<Button>(*this)->Clicked.Add(this, &OrderButtonView::OnClick);
}

void OrderButtonView::ApplyState(bool isSelected, OrderType type) {
    selected = isSelected;
    orderType = type;
    _ascDescImage->SetEnabled(selected);
    _backgroundImage->SetColour(selected ? _selectedColor : _defaultColor);
    if (selected) _ascDescImage->GetObject().SetAngles({0, 0, type == OrderType::Asc ? 0.0f : 180.0f});
}

void OrderButtonView::OnClick() {
    ApplyState(true, selected && orderType == OrderType::Desc ? OrderType::Asc : OrderType::Desc);
    OrderTypeChangedHandler(orderType);
}

void OrderButtonView::VisitFields(FieldVisitor& visit) {
    View::VisitFields(visit);
    visit(FIELD(_defaultColor));
    visit(FIELD(_selectedColor));
    visit(FIELD(_backgroundImage));
    visit(FIELD(_ascDescImage));
}

}  // namespace game
