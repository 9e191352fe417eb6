#pragma once

#include "market/requests/open_requests_slide_view.h"
#include "market/requests/requests_tab_controller.h"

namespace game {

struct NewProcessingRequestEventArgs;
struct PlayerRequestClosedEventArgs;
struct PlayerRequestOpenedEventArgs;

// What the player has on the market at the moment. Requests that the back end is still working on come first.
class OpenRequestsTabController : public RequestsTabController<OpenRequestsTabController> {
public:
    void Init() override;
    void VisitFields(FieldVisitor& visit) override;

protected:
    void OnOpen() override;
    void OnClose() override;
    void LoadRequests() override { _requestsSlideView->SetContent(GetRequests()); }

private:
    std::vector<RequestRef> GetRequests() const;
    void OnPlayerRequestOpened(const PlayerRequestOpenedEventArgs&) { LoadRequests(); }
    void OnPlayerRequestClosed(const PlayerRequestClosedEventArgs&) { LoadRequests(); }
    void OnNewProcessingRequest(const NewProcessingRequestEventArgs&) { LoadRequests(); }

    Ref<OpenRequestsSlideView> _requestsSlideView;
};

}  // namespace game
