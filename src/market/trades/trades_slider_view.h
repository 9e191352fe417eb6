#pragma once

#include "market/trades/trade_item_view.h"
#include "ui/lists/paging_slide_view.h"

namespace game {

// All trades, page by page. A tap opens one.
class TradesSliderView : public PagingSlideView<TradeItemView, TradeRef> {
protected:
    void ShowCell(const Ref<TradeItemView>& view, const TradeRef& trade) override { view->SetTrade(*trade); }
    void UpdateCell(const Ref<TradeItemView>& view, const TradeRef& trade) override {
        view->SetUpdatedTrade(*trade);
    }
    void OnCellSelected(const Ref<TradeItemView>& view, const TradeRef& trade,
                        const PointerEvent& event) override;
};

}  // namespace game
