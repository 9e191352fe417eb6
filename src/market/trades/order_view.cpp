#include "market/trades/order_view.h"

namespace game {

REGISTER_CLASS(OrderView);

void OrderView::OnCreate() {
    _orderBySkinValue->OrderTypeChangedHandler = {this, &OrderView::OnSkinValueOrderChanged};
    _orderByPrice->OrderTypeChangedHandler = {this, &OrderView::OnPriceOrderChanged};
    _orderBySkinValue->ApplyState(false, OrderType::Desc);
    _orderByPrice->ApplyState(false, OrderType::Desc);
}

void OrderView::OnSkinValueOrderChanged(game::OrderType type) {
    Choose(OrderField::SkinValue, type, _orderByPrice);
}

void OrderView::OnPriceOrderChanged(game::OrderType type) {
    Choose(OrderField::Price, type, _orderBySkinValue);
}

void OrderView::Choose(game::OrderField field, game::OrderType type, const Ref<OrderButtonView>& other) {
    orderField = field;
    orderType = type;
    other->ApplyState(false, OrderType::Desc);
    OrderChangedHandler();
}

void OrderView::VisitFields(FieldVisitor& visit) {
    View::VisitFields(visit);
    visit(FIELD(_orderBySkinValue));
    visit(FIELD(_orderByPrice));
}

}  // namespace game
