#pragma once

#include <algorithm>

#include "backend/services/friends/orvex_friends_service.h"
#include "core/log/tagged_logger.h"
#include "social/friends/friends_scroll_view.h"
#include "ui/tabs/tab_controller.h"

namespace game {

// The common part of tabs that list players whom the back end is asked for page by page. What is done with
// one of them changes their row, and leaves it in the list.
template <class T>
class PlayerListTab : public TabController<T>,
                      public IPagedDataSource<std::shared_ptr<OrvexFriend>>,
                      public FriendActionListener {
public:
    using Friends = OrvexFriendsService::Friends;

    void Init() override {
        TabController<T>::Init();
        _scrollView->Init(Ref<IPagedDataSource<std::shared_ptr<OrvexFriend>>>(this), PageSize());
        _scrollView->SetActionListener(Ref<FriendActionListener>(this));
        const Ref<OrvexFriendsService> friends = OrvexFriendsService::Instance();
        friends->FriendAddedEvent.AddListener(this, &PlayerListTab::OnFriendAdded);
        friends->RevokeFriendshipEvent.AddListener(this, &PlayerListTab::OnRequestTakenBack);
    }
    void OnRemoved() override {
        TabController<T>::OnRemoved();
        const Ref<OrvexFriendsService> friends = OrvexFriendsService::Instance();
        if (!friends) return;
        friends->FriendAddedEvent.RemoveListener(this, &PlayerListTab::OnFriendAdded);
        friends->RevokeFriendshipEvent.RemoveListener(this, &PlayerListTab::OnRequestTakenBack);
    }
    void LoadCount(Action<int> success, Failed) override { success(0); }
    void LoadData(int page, int size, Action<const Friends&> success, Failed failed) override {
        Answer(Request(page, size), success, failed);
    }
    void OnFriendActionExecuted(FriendActionId, const std::shared_ptr<OrvexFriend>& player) override {
        _scrollView->UpdateView(player);
    }
    void VisitFields(FieldVisitor& visit) override {
        TabController<T>::VisitFields(visit);
        visit(FIELD(_scrollView));
    }

protected:
    void OnClose() override {}
    virtual int PageSize() const { return 20; }
    virtual Task<Friends> Request(int page, int size) = 0;

    Ref<FriendsPagingScrollView> _scrollView;

private:
    // Somebody has accepted the player's request: what can be done with them is something else now.
    void OnFriendAdded(const std::shared_ptr<OrvexFriend>& player) { _scrollView->UpdateView(player); }
    // What they have taken back can't be accepted any more.
    void OnRequestTakenBack(const std::string& playerId) {
        const Friends& listed = _scrollView->Content();
        const auto player = std::ranges::find(listed, playerId, [](const auto& each) { return each->Id; });
        if (player == listed.end()) return;
        (*player)->Relationship = RelationshipStatus::None;
        _scrollView->UpdateView(*player);
    }

    static Task<> Answer(Task<Friends> request, Action<const Friends&> success, Failed failed) {
        try {
            success(co_await request);
        } catch (...) {
            LoggerOf<T>().Error(std::current_exception());
            failed(std::current_exception());
        }
    }
};

}  // namespace game
