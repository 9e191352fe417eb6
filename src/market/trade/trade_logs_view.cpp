#include "market/trade/trade_logs_view.h"

namespace game {

REGISTER_CLASS(TradeLogsView);

void TradeLogsView::OnCreate() {
    _pool = std::make_unique<RecyclingViewPool<TradeLogView>>(_logView, _count, _ttl);
    _pool->AllHidden = {this, &TradeLogsView::ShowEmptyState};
    ShowEmptyState();
}

void TradeLogsView::AddLog(const OrvexMarketplaceOpenRequest& request) {
    if (request.IsPurchaseRequest()) return;
    _pool->Get()->LogNewSale(request);
    _emptyState->SetActive(false);
}

void TradeLogsView::AddLog(const OrvexMarketplaceClosedRequest& request) {
    using Reason = OrvexMarketplaceClosingReason;
    if (request.Reason != (request.IsSaleRequest() ? Reason::Cancelled : Reason::SuccessTransaction)) return;
    const Ref<TradeLogView> line = _pool->Get();
    if (request.IsSaleRequest()) {
        line->LogCanceled(request);
    } else {
        line->LogSuccessPurchase(request);
    }
    _emptyState->SetActive(false);
}

void TradeLogsView::Clear() {
    _pool->HideAll();
    ShowEmptyState();
}

void TradeLogsView::VisitFields(FieldVisitor& visit) {
    View::VisitFields(visit);
    visit(FIELD(_logView));
    visit(FIELD(_ttl));
    visit(FIELD(_count));
    visit(FIELD(_emptyState));
}

}  // namespace game
