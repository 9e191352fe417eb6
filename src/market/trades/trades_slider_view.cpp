#include "market/trades/trades_slider_view.h"

#include "market/trade/trade_controller.h"

namespace game {

REGISTER_CLASS(TradesSliderView);

void TradesSliderView::OnCellSelected(const Ref<TradeItemView>&, const TradeRef& trade, const PointerEvent&) {
    TradeController::Instance()->Open(trade);
}

}  // namespace game
