#pragma once

#include "market/requests/closed_requests_slide_view.h"
#include "market/requests/requests_tab_controller.h"

namespace game {

// The deals that the player has made, the last one first.
class ClosedRequestsTabController : public RequestsTabController<ClosedRequestsTabController>,
                                    public IAsyncPagedDataSource<ClosedRequestRef> {
public:
    void Init() override;
    Task<int> LoadCount() override;
    Task<std::vector<ClosedRequestRef>> LoadData(int page, int size) override;

    void VisitFields(FieldVisitor& visit) override;

protected:
    void LoadRequests() override { _closedRequestsSlideView->Reload(); }

private:
    Ref<ClosedRequestsSlideView> _closedRequestsSlideView;
};

}  // namespace game
