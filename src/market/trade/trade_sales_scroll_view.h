#pragma once

#include <map>

#include "market/trade/trade_sale_item_view.h"
#include "ui/lists/paging_scroll_view.h"

namespace game {

// The offers of one trade. One that closes stays in its place until the next reload and tells why. A tap
// looks at the offered item.
class TradeSalesScrollView : public PagingScrollView<TradeSaleItemView, OpenRequestRef> {
public:
    // Sets the handler of the rows, which are there after Init.
    void SetBuyHandler(const Action<const OpenRequestRef&>& action);
    void SetCancelHandler(const Action<const OpenRequestRef&>& action);

    // Tells that a sale has closed. It shows with the next UpdateView. Exception "Expected Sale Request" for
    // a purchase, DuplicateKeyException for a sale that has closed already.
    void AddClosedRequest(const ClosedRequestRef& closed);
    void Reload() override;

protected:
    void UpdateRow(RowData& row) override;
    void OnRowSelected(RowData& row, const PointerEvent* event) override;
    void OnRowUnselected(RowData&) override {}

private:
    // The closed requests by their ids.
    std::map<std::string, ClosedRequestRef> closedRequests;
};

}  // namespace game
