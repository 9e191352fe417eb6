#include "social/friends/requests_tab_controller.h"

namespace game::Social {

REGISTER_CLASS(RequestsTabController);

void RequestsTabController::Init() {
    PlayerListTab::Init();
    friendsService = OrvexFriendsService::Instance();
    friendsService->FriendshipRequestCountChangedEvent.AddListener(
        this, &RequestsTabController::OnFriendshipRequestCountChanged);
    newRequests.button->Clicked.Add(this, &RequestsTabController::ShowNewRequests);
    ignoredRequests.button->Clicked.Add(this, &RequestsTabController::ShowIgnoredRequests);
    outgoingRequests.button->Clicked.Add(this, &RequestsTabController::ShowOutgoingRequests);
    selected = ColoursOf(newRequests);
    unselected = ColoursOf(ignoredRequests);
}

void RequestsTabController::OnRemoved() {
    PlayerListTab::OnRemoved();
    if (friendsService) {
        friendsService->FriendshipRequestCountChangedEvent.RemoveListener(
            this, &RequestsTabController::OnFriendshipRequestCountChanged);
    }
}

int RequestsTabController::GetNotificationsCount() const {
    return friendsService->GetFriendshipRequestCount();
}

Action<> RequestsTabController::WayBack() {
    if (shown == ignoredRequests.relationship) return {this, &RequestsTabController::ShowIgnoredRequests};
    if (shown == outgoingRequests.relationship) return {this, &RequestsTabController::ShowOutgoingRequests};
    return nullptr;
}

RequestsTabController::FilterColours RequestsTabController::ColoursOf(const Filter& filter) {
    return {filter.button->TargetGraphic()->GetColour(), filter.caption->GetColour()};
}

void RequestsTabController::Paint(const Filter& filter, const FilterColours& colours) {
    filter.button->TargetGraphic()->SetColour(colours.button);
    filter.caption->SetColour(colours.caption);
}

void RequestsTabController::Show(const Filter& filter) {
    for (const Filter* each : {&newRequests, &ignoredRequests, &outgoingRequests})
        Paint(*each, each == &filter ? selected : unselected);
    shown = filter.relationship;
    _scrollView->Reload();
}

// Rows that are there stay where they are, but nobody shall wait before an empty list for a request that has
// come.
void RequestsTabController::OnFriendshipRequestCountChanged(const FriendshipRequestCountChangedArgs&) {
    RaiseNewNotification();
    if (IsOpen() && shown == newRequests.relationship && _scrollView->Content().empty()) ShowNewRequests();
}

Task<OrvexFriendsService::Friends> RequestsTabController::Request(int page, int size) {
    return friendsService->GetFriendsByStatus({shown}, page, size);
}

void RequestsTabController::VisitFields(FieldVisitor& visit) {
    PlayerListTab::VisitFields(visit);
    visit("_newRequestsFilter", newRequests.button);
    visit("_ignoredRequestsFilter", ignoredRequests.button);
    visit("_outgoingRequestsFilter", outgoingRequests.button);
    visit("_newRequestsText", newRequests.caption);
    visit("_ignoredRequestsText", ignoredRequests.caption);
    visit("_outgoingRequestsText", outgoingRequests.caption);
}

}  // namespace game::Social
