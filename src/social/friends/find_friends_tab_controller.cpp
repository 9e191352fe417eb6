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
    const bool hasText = !_searchField->GetText().empty();
    // Before that nobody has been looked for, and the field itself says what to do.
    _scrollView->EmptyText = hasText ? LocalizedTexts::Common::ListIsEmpty() : "";
    _scrollView->IsLoadEnabled = hasText;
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
