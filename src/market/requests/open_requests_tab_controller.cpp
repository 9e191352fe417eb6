#include "market/requests/open_requests_tab_controller.h"

#include <set>

#include "backend/services/marketplace/orvex_marketplace_service.h"

namespace game {

REGISTER_CLASS(OpenRequestsTabController);

void OpenRequestsTabController::Init() {
    if (IsInitialized()) return;
    RequestsTabController::Init();
    _requestsSlideView->Init();
}

void OpenRequestsTabController::OnOpen() {
    RequestsTabController::OnOpen();
    OrvexMarketplaceService& market = *OrvexMarketplaceService::Instance();
    market.PlayerRequestOpenedEvent.AddListener(this, &OpenRequestsTabController::OnPlayerRequestOpened);
    market.PlayerRequestClosedEvent.AddListener(this, &OpenRequestsTabController::OnPlayerRequestClosed);
    market.NewProcessingRequestEvent.AddListener(this, &OpenRequestsTabController::OnNewProcessingRequest);
}

void OpenRequestsTabController::OnClose() {
    RequestsTabController::OnClose();
    _requestsSlideView->Clear();
    const Ref<OrvexMarketplaceService> market = OrvexMarketplaceService::Instance();
    if (!market) return;
    market->PlayerRequestOpenedEvent.RemoveListener(this, &OpenRequestsTabController::OnPlayerRequestOpened);
    market->PlayerRequestClosedEvent.RemoveListener(this, &OpenRequestsTabController::OnPlayerRequestClosed);
    market->NewProcessingRequestEvent.RemoveListener(this,
                                                     &OpenRequestsTabController::OnNewProcessingRequest);
}

std::vector<RequestRef> OpenRequestsTabController::GetRequests() const {
    const OrvexMarketplaceService& market = *OrvexMarketplaceService::Instance();
    std::vector<RequestRef> requests;
    std::set<std::string> processing;
    for (const auto& request : market.GetProcessingRequests(RequestType())) {
        requests.push_back(request);
        processing.insert(request->RequestId);
    }
    // One that is being cancelled is still open.
    for (const auto& request : market.GetOpenRequests(RequestType())) {
        if (!processing.count(request->RequestId)) requests.push_back(request);
    }
    return requests;
}

void OpenRequestsTabController::VisitFields(FieldVisitor& visit) {
    RequestsTabController::VisitFields(visit);
    visit(FIELD(_requestsSlideView));
}

}  // namespace game
