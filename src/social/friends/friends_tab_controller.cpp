/*
 * Lists the friends who match the search and shows how many of all friends are online. GetFriends
 * filters and sorts the service's list for both Reload and RefreshRows. Changes to friends reach
 * OnFriendsChanged, which updates the count and the rows with the search still applied.
 */
#include "social/friends/friends_tab_controller.h"

#include <algorithm>

#include "core/texts/localized_texts.h"
#include "engine/text/format_text.h"
#include "engine/text/letter_case.h"

namespace game {

REGISTER_CLASS(FriendsTabController);

void FriendsTabController::Init() {
    TabController::Init();
    // GetFriends and the counts use friendsService, so this must run before
    // FriendsController::ShowLobbyState refreshes the rows.
    friendsService = OrvexFriendsService::Instance();
    _lobbyController->Init();
    // The widget's first text is the format, and is kept before UpdateFriendsCount writes over it:
    // "{0}/{1} {2}" would give "3/12 Online".
    countsFormat = _inGameText->GetText();
    _searchButton->Clicked.Add(this, &FriendsTabController::Reload);
    friendsService->FriendAddedEvent.AddListener(this, &FriendsTabController::OnFriendsChanged);
    friendsService->FriendRemovedEvent.AddListener(this, &FriendsTabController::OnFriendsChanged);
    friendsService->FriendUpdatedEvent.AddListener(this, &FriendsTabController::OnFriendsChanged);
}

void FriendsTabController::OnRemoved() {
    TabController::OnRemoved();
    if (!friendsService) return;
    friendsService->FriendAddedEvent.RemoveListener(this, &FriendsTabController::OnFriendsChanged);
    friendsService->FriendRemovedEvent.RemoveListener(this, &FriendsTabController::OnFriendsChanged);
    friendsService->FriendUpdatedEvent.RemoveListener(this, &FriendsTabController::OnFriendsChanged);
}

void FriendsTabController::OnOpen() {
    _lobbyController->Open();
    // Cleared before Reload, which would otherwise still filter by the last search.
    _searchField->SetText("");
    UpdateFriendsCount();
    Reload();
}

void FriendsTabController::OnFriendsChanged(const std::shared_ptr<OrvexFriend>&) {
    UpdateFriendsCount();
    RefreshRows();
}

OrvexFriendsService::Friends FriendsTabController::GetFriends() const {
    const std::string& searched = _searchField->GetText();
    OrvexFriendsService::Friends friends = friendsService->GetFriends();
    if (!searched.empty()) {
        std::erase_if(friends, [&, name = ToLower(searched)](const std::shared_ptr<OrvexFriend>& player) {
            // Letter case counts for the id but not for names: "ANN" keeps Joanna, while an id
            // must match exactly.
            return player->Uid != searched && ToLower(player->Name.Get()).find(name) == name.npos;
        });
    }
    // Friends with the same status keep the service's order.
    std::ranges::stable_sort(friends, {}, [](const auto& player) { return player->OnlineStatus(); });
    return friends;
}

int FriendsTabController::GetInGameFriendsCount() const {
    // Counts in the service's full list, so a search doesn't change the number; friends who are
    // away aren't counted.
    return int(std::ranges::count(friendsService->GetFriends(), OnlineStatus::StateOnline,
                                  [](const auto& player) { return player->OnlineStatus(); }));
}

void FriendsTabController::UpdateFriendsCount() {
    _inGameText->SetText(FormatText(countsFormat, GetInGameFriendsCount(), GetTotalFriendsCount(),
                                    LocalizedTexts::PlayerStatus::Online()));
}

void FriendsTabController::VisitFields(FieldVisitor& visit) {
    TabController::VisitFields(visit);
    visit(FIELD(_inGameText));
    visit(FIELD(_friendsScrollView));
    visit(FIELD(_searchField));
    visit(FIELD(_searchButton));
    visit(FIELD(_lobbyController));
}

}  // namespace game
