/*
 * Ties the tabs of the friends screen to the friends and matchmaking services. Init hands the tab
 * controllers to the tab bar, subscribes to the services' events and shows the current state;
 * OnRemoved takes the subscriptions back. Most lobby events end in ShowLobbyState, which reads the
 * lobby afresh instead of relying on the event's arguments, and brings the tab bar, the sidebar
 * button, the lobby controller and the friend rows up to date.
 */
#include "social/friends/friends_controller.h"

#include "core/texts/localized_texts.h"
#include "engine/objects/scene.h"
#include "social/friends/friend_sidebar_button.h"

namespace game {

REGISTER_CLASS(FriendsTabBar);
REGISTER_CLASS(FriendsController);

void FriendsTabBar::SetInLobbyState(bool inLobby) {
    _friendsButton->GetText()->SetText(inLobby ? "In Lobby" : LocalizedTexts::Friends::FriendsTab());
}

void FriendsTabBar::VisitFields(FieldVisitor& visit) {
    TabBar::VisitFields(visit);
    visit(FIELD(_friendsButton));
    visit(FIELD(_findFriendButton));
    visit(FIELD(_requestsButton));
    visit(FIELD(_blockedButton));
}

void FriendsController::Init() {
    TabController::Init();
    friendsService = OrvexFriendsService::Instance();
    friendsService->FriendshipRequestCountChangedEvent.AddListener(
        this, &FriendsController::OnFriendshipRequestCountChanged);
    _tabBar->SetFriendsController(_friendsController);
    _tabBar->SetFindFriendsController(_findFriendsTabController);
    _tabBar->SetRequestController(_requestsTabController);
    _tabBar->SetBlockedController(_blockedController);

    lobbies = OrvexMatchmakingService::Instance();
    lobbies->LobbyJoinedEvent.AddListener(this, &FriendsController::OnLobbyJoined);
    lobbies->LobbyLeftEvent.AddListener(this, &FriendsController::OnLobbyLeft);
    lobbies->NewPlayerJoinedEvent.AddListener(this, &FriendsController::OnNewPlayerJoined);
    lobbies->PlayerLeftEvent.AddListener(this, &FriendsController::OnPlayerLeft);
    lobbies->PlayerKickedEvent.AddListener(this, &FriendsController::OnPlayerKicked);
    lobbies->LobbyPlayerTypeChangedEvent.AddListener(this, &FriendsController::OnPlayerTypeChanged);
    lobbies->LobbyMaxMembersChangedEvent.AddListener(this, &FriendsController::OnMaxMembersChanged);
    lobbies->OutcomingInvitesChangedEvent.AddListener(this, &FriendsController::OnInvitesChanged);
    // Should the scene hold several such buttons, the first one found is kept up to date; with
    // none, sidebarButton stays null and ShowLobbyState skips it.
    const std::vector<Ref<FriendSidebarButton>> buttons = Scenes::FindComponents<FriendSidebarButton>();
    if (!buttons.empty()) sidebarButton = buttons.front();

    // Who comes back from a match is still in their lobby.
    ShowLobbyState();
    if (lobbies->IsInLobby()) _friendsController->LobbyController()->ResumeLobby();
}

void FriendsController::OnRemoved() {
    TabController::OnRemoved();
    // Both services are null until Init has run, so a controller removed before that has no
    // listeners to take back.
    if (friendsService) {
        friendsService->FriendshipRequestCountChangedEvent.RemoveListener(
            this, &FriendsController::OnFriendshipRequestCountChanged);
    }
    if (!lobbies) return;
    // Each listener that Init adds to lobbies has its line here; keep the two lists the same.
    lobbies->LobbyJoinedEvent.RemoveListener(this, &FriendsController::OnLobbyJoined);
    lobbies->LobbyLeftEvent.RemoveListener(this, &FriendsController::OnLobbyLeft);
    lobbies->NewPlayerJoinedEvent.RemoveListener(this, &FriendsController::OnNewPlayerJoined);
    lobbies->PlayerLeftEvent.RemoveListener(this, &FriendsController::OnPlayerLeft);
    lobbies->PlayerKickedEvent.RemoveListener(this, &FriendsController::OnPlayerKicked);
    lobbies->LobbyPlayerTypeChangedEvent.RemoveListener(this, &FriendsController::OnPlayerTypeChanged);
    lobbies->LobbyMaxMembersChangedEvent.RemoveListener(this, &FriendsController::OnMaxMembersChanged);
    lobbies->OutcomingInvitesChangedEvent.RemoveListener(this, &FriendsController::OnInvitesChanged);
}

void FriendsController::OnOpen() {
    ShowLobbyState();
    OpenFriendsTab();
}

void FriendsController::OpenFriendsTab() {
    _findFriendsTabController->GetObject().SetActive(false);
    _requestsTabController->GetObject().SetActive(false);
    _blockedController->GetObject().SetActive(false);
    _tabBar->SelectDefaultTab();
}

void FriendsController::OpenRequestsTab() {
    // Read before Select, since a tab that Select has just opened loads the new requests through
    // its own OnOpen and would otherwise load them twice.
    const bool isOpen = _requestsTabController->IsOpen();
    _tabBar->Select(_requestsTabController);
    // The latest one may not be listed yet.
    if (isOpen) _requestsTabController->ShowNewRequests();
}

void FriendsController::ShowLobbyState() {
    // CurrentLobby throws when there is no lobby, so IsInLobby is asked first, and null stands for
    // none from here on.
    const std::shared_ptr<OrvexLobby> lobby = lobbies->IsInLobby() ? lobbies->CurrentLobby() : nullptr;
    _tabBar->SetInLobbyState(lobby != nullptr);
    if (sidebarButton) sidebarButton->SetLobby(lobby);
    _friendsController->LobbyController()->RefreshLobbyState();
    _friendsController->RefreshRows();
}

// The friends tab is brought up first, whichever tab was open, so that the lobby controller hears
// of the join with its own tab selected.
void FriendsController::OnLobbyJoined(const LobbyJoinedEventArgs&) {
    ShowLobbyState();
    OpenFriendsTab();
    _friendsController->LobbyController()->OnLobbyJoinedEvent();
}

Ref<PlayButton> FriendsController::GetPlayButton() const {
    return _friendsController->LobbyController()->PlayButton();
}

void FriendsController::CanClose(Action<bool> answer) {
    // The selected tab takes over the answer; with none selected nothing can object, so closing is
    // allowed at once.
    if (const Ref<ITabController>& tab = _tabBar->CurrentController()) {
        tab->CanClose(std::move(answer));
    } else {
        answer(true);
    }
}

void FriendsController::VisitFields(FieldVisitor& visit) {
    TabController::VisitFields(visit);
    visit(FIELD(_tabBar));
    visit(FIELD(_friendsController));
    visit(FIELD(_findFriendsTabController));
    visit(FIELD(_requestsTabController));
    visit(FIELD(_blockedController));
}

}  // namespace game
