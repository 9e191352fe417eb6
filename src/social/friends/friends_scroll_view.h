#pragma once

#include "social/actions/friend_action_popup_menu.h"
#include "social/friends/friend_row_view.h"
#include "ui/lists/paging_scroll_view.h"

namespace game {

// What both lists of players have in common: a tap on a row opens a menu beside the finger, and the row stays
// marked while that is open.
template <class List>
class FriendList : public List {
public:
    using typename List::RowData;

    // Sets who hears of what is done with the players of this list.
    void SetActionListener(const Ref<FriendActionListener>& listener) {
        _popupMenu->SetListener(listener);
        for (const RowData* row : this->GetViews()) row->View->SetListener(listener);
    }

    void OnCreate() override {
        List::OnCreate();
        _popupMenu->HideHandler = {this, &FriendList::UnselectSelectedRow};
    }
    void VisitFields(FieldVisitor& visit) override {
        List::VisitFields(visit);
        visit(FIELD(_popupMenu));
    }

protected:
    void UpdateRow(RowData& row) override { row.View->SetFriend(row.Model); }
    void OnRowSelected(RowData& row, const PointerEvent* event) override {
        row.View->SetSelected(true);
        if (event) _popupMenu->Show(row.Model, event->position);
    }
    void OnRowUnselected(RowData& row) override { row.View->SetSelected(false); }

    Ref<FriendActionPopupMenu> _popupMenu;

private:
    void UnselectSelectedRow() {
        if (const RowData* row = this->SelectedRow()) row->View->SetSelected(false);
    }
};

// The list of friends, who are all there.
class FriendsScrollView : public FriendList<ScrollView<FriendRowView, std::shared_ptr<OrvexFriend>>> {
protected:
    void OnRowUnselected(RowData& row) override {
        FriendList::OnRowUnselected(row);
        _popupMenu->Hide();
    }
};

// A list of players whom the back end is asked for page by page.
class FriendsPagingScrollView
    : public FriendList<PagingScrollView<FriendRowView, std::shared_ptr<OrvexFriend>>> {};

}  // namespace game
