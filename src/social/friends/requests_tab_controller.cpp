/*
 * Shows friend requests of one kind at a time, chosen by three filter buttons. Each button leads
 * to Show, which repaints the filters, stores the chosen relationship in shown and reloads the
 * list. The list then gets its pages through Request, which reads shown. A new request that
 * arrives while the new ones are on display is added without a reload.
 */
#include "social/friends/requests_tab_controller.h"

namespace game::Social {

REGISTER_CLASS(RequestsTabController);

void RequestsTabController::Init() {
    PlayerListTab::Init();
    friendsService = OrvexFriendsService::Instance();
    friendsService->FriendshipRequestCountChangedEvent.AddListener(
        this, &RequestsTabController::OnFriendshipRequestCountChanged);
    friendsService->NewFriendshipRequestEvent.AddListener(this, &RequestsTabController::OnNewRequest);
    newRequests.button->Clicked.Add(this, &RequestsTabController::ShowNewRequests);
    ignoredRequests.button->Clicked.Add(this, &RequestsTabController::ShowIgnoredRequests);
    outgoingRequests.button->Clicked.Add(this, &RequestsTabController::ShowOutgoingRequests);
    // Taken before the first Show, which paints over these colours; after ShowIgnoredRequests the
    // two would be swapped.
    selected = ColoursOf(newRequests);
    unselected = ColoursOf(ignoredRequests);
}

void RequestsTabController::OnRemoved() {
    PlayerListTab::OnRemoved();
    if (!friendsService) return;
    friendsService->FriendshipRequestCountChangedEvent.RemoveListener(
        this, &RequestsTabController::OnFriendshipRequestCountChanged);
    friendsService->NewFriendshipRequestEvent.RemoveListener(this, &RequestsTabController::OnNewRequest);
}

int RequestsTabController::GetNotificationsCount() const {
    return friendsService->GetFriendshipRequestCount();
}

// Gives back the step that restores the current filter. New requests need none, as OnOpen shows
// them anyway.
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
    // Filters are told apart by address, so Show needs one of the three members; a copy would
    // leave all of them painted as unselected.
    for (const Filter* each : {&newRequests, &ignoredRequests, &outgoingRequests})
        Paint(*each, each == &filter ? selected : unselected);
    // Set before Reload, as Request reads it to choose what to ask for.
    shown = filter.relationship;
    _scrollView->Reload();
}

void RequestsTabController::OnFriendshipRequestCountChanged(const FriendshipRequestCountChangedArgs&) {
    RaiseNewNotification();
}

// Rows that are there stay where they are, under the player's finger: what has just come is the last one until
// the list is opened again.
void RequestsTabController::OnNewRequest(const std::shared_ptr<OrvexFriend>& player) {
    // Nothing is lost by leaving here: OnOpen and ShowNewRequests both load the list anew.
    if (!IsOpen() || shown != newRequests.relationship) return;
    // Who had taken theirs back is listed already.
    _scrollView->UpdateView(player);
    const auto isTheirs = [&](const std::shared_ptr<OrvexFriend>& row) { return row->Id == player->Id; };
    // Ids are compared, not pointers, so another object for a listed player adds no second row.
    if (std::ranges::none_of(_scrollView->Content(), isTheirs)) _scrollView->AddContent({player});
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
