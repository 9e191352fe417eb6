#pragma once

#include "market/trades/order_button_view.h"

namespace game {

enum class OrderField : int32_t { None = 0, SkinValue = 1, Price = 2 };

// The order of the trades. Nothing is chosen until the player presses one of the two buttons; one of them is
// selected from then on.
class OrderView : public View {
public:
    Action<> OrderChangedHandler;

    game::OrderField OrderField() const { return orderField; }
    game::OrderType OrderType() const { return orderType; }

    void OnCreate() override;
    void VisitFields(FieldVisitor& visit) override;

private:
    void OnSkinValueOrderChanged(game::OrderType type);
    void OnPriceOrderChanged(game::OrderType type);
    void Choose(game::OrderField field, game::OrderType type, const Ref<OrderButtonView>& other);

    Ref<OrderButtonView> _orderBySkinValue;
    Ref<OrderButtonView> _orderByPrice;

    game::OrderField orderField = game::OrderField::None;
    game::OrderType orderType = game::OrderType::Desc;
};

}  // namespace game
