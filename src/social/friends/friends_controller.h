#pragma once

#include "backend/services/matchmaking/orvex_matchmaking_service.h"
#include "play/play_screen.h"
#include "social/friends/blocked_tab_controller.h"
#include "social/friends/find_friends_tab_controller.h"
#include "social/friends/friends_tab_controller.h"
#include "social/friends/requests_tab_controller.h"

namespace game {

class FriendSidebarButton;

// The tabs of the friends screen.
class FriendsTabBar : public TabBar {
public:
    void SetFriendsController(const Ref<FriendsTabController>& controller) {
        Add(_friendsButton, controller);
    }
    void SetFindFriendsController(const Ref<FindFriendsTabController>& controller) {
        Add(_findFriendButton, controller);
    }
    void SetRequestController(const Ref<Social::RequestsTabController>& controller) {
        Add(_requestsButton, controller);
    }
    void SetBlockedController(const Ref<BlockedTabController>& controller) {
        Add(_blockedButton, controller);
    }
    // Names the first tab by what is to be found there.
    void SetInLobbyState(bool inLobby);

    void VisitFields(FieldVisitor& visit) override;

private:
    Ref<SimpleTabButton> _friendsButton;
    Ref<TabButton> _findFriendButton;
    Ref<TabButton> _requestsButton;
    Ref<TabButton> _blockedButton;
};

// The menu's screen for friends and all others whom the player meets: friends and lobby, a search for
// players, requests, and who is blocked.
class FriendsController : public TabController<FriendsController>, public IPlayScreen {
public:
    void OpenFriendsTab();
    void OpenRequestsTab();
    // Whether the player is in a lobby. Also for who knows of a change that no event has told, such as a new
    // connection.
    void ShowLobbyState();

    // The lobby's play button.
    Ref<PlayButton> GetPlayButton() const override;
    // The player's lobby. OutOfLobbyException without one.
    std::shared_ptr<OrvexLobby> GetLobby() const override { return lobbies->CurrentLobby(); }

    void CanClose(Action<bool> answer) override;
    // The number of new requests to be friends.
    int GetNotificationsCount() const override { return friendsService->GetFriendshipRequestCount(); }
    void Init() override;
    void OnRemoved() override;
    void VisitFields(FieldVisitor& visit) override;

protected:
    void OnOpen() override;
    void OnClose() override { _tabBar->Unselect(); }

private:
    void OnFriendshipRequestCountChanged(const FriendshipRequestCountChangedArgs&) { RaiseNewNotification(); }
    void OnLobbyJoined(const LobbyJoinedEventArgs& args);
    void OnLobbyLeft(const LobbyLeftEventArgs&) { ShowLobbyState(); }
    // A member has come or gone: the sidebar counts them. The signed-in player may be the one who is out.
    void OnNewPlayerJoined(const NewPlayerJoinedEventArgs&) { ShowLobbyState(); }
    void OnPlayerLeft(const PlayerLeftEventArgs&) { ShowLobbyState(); }
    void OnPlayerKicked(const PlayerKickedEventArgs&) { ShowLobbyState(); }
    void OnPlayerTypeChanged(const LobbyPlayerTypeChangedEventArgs&) { ShowLobbyState(); }
    void OnMaxMembersChanged(const LobbyMaxMembersChangedEventArgs&) { ShowLobbyState(); }
    void OnInvitesChanged() { _friendsController->RefreshRows(); }

    Ref<FriendsTabBar> _tabBar;
    Ref<FriendsTabController> _friendsController;
    Ref<FindFriendsTabController> _findFriendsTabController;
    Ref<Social::RequestsTabController> _requestsTabController;
    Ref<BlockedTabController> _blockedController;

    Ref<OrvexFriendsService> friendsService;
    Ref<OrvexMatchmakingService> lobbies;
    // The button in the menu's sidebar; missing where there is none.
    Ref<FriendSidebarButton> sidebarButton;
};

}  // namespace game
