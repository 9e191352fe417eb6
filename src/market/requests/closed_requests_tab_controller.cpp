#include "market/requests/closed_requests_tab_controller.h"

#include "backend/services/marketplace/orvex_marketplace_service.h"

namespace game {

REGISTER_CLASS(ClosedRequestsTabController);

void ClosedRequestsTabController::Init() {
    if (IsInitialized()) return;
    RequestsTabController::Init();
    _closedRequestsSlideView->Init(Ref<IAsyncPagedDataSource<ClosedRequestRef>>(this));
}

Task<int> ClosedRequestsTabController::LoadCount() {
    return OrvexMarketplaceService::Instance()->GetClosedRequestsCount(
        RequestType(), OrvexMarketplaceClosingReason::SuccessTransaction);
}

Task<std::vector<ClosedRequestRef>> ClosedRequestsTabController::LoadData(int page, int size) {
    return OrvexMarketplaceService::Instance()->GetClosedRequestsAsync(
        RequestType(), OrvexMarketplaceClosingReason::SuccessTransaction, page, size);
}

void ClosedRequestsTabController::VisitFields(FieldVisitor& visit) {
    RequestsTabController::VisitFields(visit);
    visit(FIELD(_closedRequestsSlideView));
}

}  // namespace game
