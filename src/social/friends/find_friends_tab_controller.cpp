#include "social/friends/find_friends_tab_controller.h"

namespace game {

REGISTER_CLASS(FindFriendsTabController);

void FindFriendsTabController::Init() {
    PlayerListTab::Init();
    _searchField->ChangedHandler = {this, &FindFriendsTabController::Reload};
}

void FindFriendsTabController::OnOpen() {
    // Which begins anew.
    _searchField->SetText("");
}

void FindFriendsTabController::Reload() {
    _scrollView->IsLoadEnabled = !_searchField->GetText().empty();
    _scrollView->Reload();
}

Task<OrvexFriendsService::Friends> FindFriendsTabController::Request(int page, int size) {
    return OrvexFriendsService::Instance()->SearchFriends(_searchField->GetText(), page, size);
}

void FindFriendsTabController::VisitFields(FieldVisitor& visit) {
    PlayerListTab::VisitFields(visit);
    visit(FIELD(_searchField));
}

}  // namespace game
