#include "market/trade/trade_sales_scroll_view.h"

#include "items/inspect/inspect_controller.h"

namespace game {

REGISTER_CLASS(TradeSalesScrollView);

void TradeSalesScrollView::SetBuyHandler(const Action<const OpenRequestRef&>& action) {
    for (const auto& row : Rows()) row->View->BuyHandler = action;
}

void TradeSalesScrollView::SetCancelHandler(const Action<const OpenRequestRef&>& action) {
    for (const auto& row : Rows()) row->View->CancelHandler = action;
}

void TradeSalesScrollView::AddClosedRequest(const ClosedRequestRef& closed) {
    if (closed->IsPurchaseRequest()) throw Exception("Expected Sale Request");
    if (!closedRequests.emplace(closed->RequestId, closed).second)
        throw DuplicateKeyException("Sale " + closed->RequestId + " has closed already");
}

void TradeSalesScrollView::Reload() {
    closedRequests.clear();
    PagingScrollView::Reload();
}

void TradeSalesScrollView::UpdateRow(RowData& row) {
    const auto closed = closedRequests.find(row.Model->RequestId);
    row.View->SetRequest(row.Model, closed == closedRequests.end() ? nullptr : closed->second);
}

void TradeSalesScrollView::OnRowSelected(RowData& row, const PointerEvent*) {
    InspectController::Instance()->Open(*row.Model);
}

}  // namespace game
