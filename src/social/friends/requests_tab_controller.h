#pragma once

#include "social/friends/player_list_tab.h"

namespace game::Social {

// Friend requests: new ones, those that the player has ignored, and their own. Its tab counts the new ones.
class RequestsTabController : public PlayerListTab<RequestsTabController> {
public:
    void ShowNewRequests() { Show(newRequests); }
    void ShowIgnoredRequests() { Show(ignoredRequests); }
    void ShowOutgoingRequests() { Show(outgoingRequests); }

    int GetNotificationsCount() const override;
    Action<> WayBack() override;
    void Init() override;
    void OnRemoved() override;
    void VisitFields(FieldVisitor& visit) override;

protected:
    void OnOpen() override { ShowNewRequests(); }
    Task<Friends> Request(int page, int size) override;

private:
    // A button above the list that chooses what it shows.
    struct Filter {
        RelationshipStatus relationship;
        Ref<Button> button = {};
        Ref<Text> caption = {};
    };
    struct FilterColours {
        Colour button;
        Colour caption;
    };
    static FilterColours ColoursOf(const Filter& filter);
    static void Paint(const Filter& filter, const FilterColours& colours);
    void Show(const Filter& filter);
    void OnFriendshipRequestCountChanged(const FriendshipRequestCountChangedArgs&);
    void OnNewRequest(const std::shared_ptr<OrvexFriend>& player);

    // The template shows the first one as chosen, and the second one as not.
    Filter newRequests{RelationshipStatus::RequestInitiator};
    Filter ignoredRequests{RelationshipStatus::Ignored};
    Filter outgoingRequests{RelationshipStatus::RequestRecipient};
    FilterColours selected;
    FilterColours unselected;

    Ref<OrvexFriendsService> friendsService;
    RelationshipStatus shown = RelationshipStatus::RequestInitiator;
};

}  // namespace game::Social
