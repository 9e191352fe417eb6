#pragma once

#include "backend/services/friends/orvex_friends_service.h"
#include "engine/widgets/input_field.h"
#include "social/friends/friends_scroll_view.h"
#include "social/lobby/lobby_controller.h"
#include "ui/tabs/tab_controller.h"

namespace game {

// The player's friends, and the lobby in which they gather.
class FriendsTabController : public TabController<FriendsTabController> {
public:
    // The friends whom the search finds, by name or by their whole id: the ones who are offline first.
    OrvexFriendsService::Friends GetFriends() const;
    int GetInGameFriendsCount() const;
    int GetTotalFriendsCount() const { return int(friendsService->GetFriends().size()); }
    // Shows the list from the top.
    void Reload() { _friendsScrollView->SetContent(GetFriends()); }
    // Shows the rows anew: what can be done with each friend depends on the lobby, too.
    void RefreshRows() { _friendsScrollView->ReplaceContent(GetFriends()); }

    const Ref<game::LobbyController>& LobbyController() const { return _lobbyController; }

    void Init() override;
    void OnRemoved() override;
    void VisitFields(FieldVisitor& visit) override;

protected:
    void OnOpen() override;
    void OnClose() override { _lobbyController->Close(); }

private:
    void OnFriendsChanged(const std::shared_ptr<OrvexFriend>&);
    void UpdateFriendsCount();

    // A text with places for the friends who are online, for all friends, and for the word "online".
    Ref<Text> _inGameText;
    Ref<FriendsScrollView> _friendsScrollView;
    Ref<InputField> _searchField;
    Ref<Button> _searchButton;
    Ref<game::LobbyController> _lobbyController;

    Ref<OrvexFriendsService> friendsService;
    std::string countsFormat;
};

}  // namespace game
