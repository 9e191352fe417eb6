/*
 * Declares a screen with three tabs, their lists, and the views for rows and cells, as examples of
 * how the list templates are used. A list class names its view and model types and overrides the
 * hooks that draw and mark a row; the tab that owns it sets it up in OnInit and, where the list is
 * paged, serves as its source.
 */
#pragma once

#include <memory>
#include <string>

#include "engine/widgets/input_field.h"
#include "ui/fields/select_field.h"
#include "ui/lists/grid_scroll_view.h"
#include "ui/lists/paging_scroll_view.h"
#include "ui/lists/paging_slide_view.h"
#include "ui/tabs/tab_controller.h"
#include "ui/ui_sample.h"

namespace game {

// The screen of the sample "ui" with all kinds of lists: thousands of friends that come page by page, a chat,
// a grid of skins, and sales to leaf through.

struct SampleFriend {
    std::string name;
    int level;
    // Messages from the newest to the oldest.
    std::vector<std::string> messages;
};
using SampleFriendRef = std::shared_ptr<SampleFriend>;

class FriendRowSample : public View {
public:
    using View::Show;
    // Without the using declaration above, this overload would hide the Show of View.
    void Show(const SampleFriend& shown);
    void VisitFields(FieldVisitor& visit) override;

    Ref<Text> _name;
    Ref<Text> _status;
    Ref<Object> _selected;
};

// The mark is switched directly when a row is selected or unselected, and set again from the state
// of the row in UpdateRow.
class FriendListSample : public PagingScrollView<FriendRowSample, SampleFriendRef> {
protected:
    void UpdateRow(RowData& row) override;
    void OnRowSelected(RowData& row, const PointerEvent*) override { row.View->_selected->SetActive(true); }
    void OnRowUnselected(RowData& row) override { row.View->_selected->SetActive(false); }
};

class ChatLineSample : public View {
public:
    void VisitFields(FieldVisitor& visit) override;
    Ref<Text> _text;
};

class ChatListSample : public ScrollView<ChatLineSample, std::string> {
protected:
    void UpdateRow(RowData& row) override { row.View->_text->SetText(row.Model); }
    void OnRowSelected(RowData&, const PointerEvent*) override {}
    void OnRowUnselected(RowData&) override {}
};

// Tab and data source in one: choosing a friend fills the chat, and requests for pages are passed
// on to Answer.
class FriendsSample : public TabController<FriendsSample>, public IPagedDataSource<SampleFriendRef> {
public:
    void LoadCount(Action<int> success, Failed failed) override;
    // Takes a moment, and fails once.
    void LoadData(int page, int size, Action<const std::vector<SampleFriendRef>&> success,
                  Failed failed) override;
    void VisitFields(FieldVisitor& visit) override;

    Ref<FriendListSample> _friends;
    Ref<ChatListSample> _chat;
    Ref<InputField> _message;

protected:
    void OnInit() override;
    // Loading starts in OnInit, so opening the tab again asks for nothing.
    void OnOpen() override {}
    void OnClose() override {}

private:
    // Static and with arguments by value, because it goes on after LoadData has returned.
    static Routine Answer(int page, int size, Action<const std::vector<SampleFriendRef>&> success,
                          Failed failed, bool fails);

    // Set by the first request for page 2 and never cleared, so that page fails once for each tab
    // object.
    bool hasFailed = false;
};

// Skins are numbers.
class SkinCellSample : public View {
public:
    using View::Show;
    // The detail is free text: the grid passes a running number, the sales a price.
    void Show(int skin, std::string detail);
    void VisitFields(FieldVisitor& visit) override;

    Ref<Image> _picture;
    Ref<Text> _name;
    Ref<Text> _detail;
    Ref<Object> _selected;
};

class SkinGridSample : public GridScrollView<SkinCellSample, int> {
protected:
    void UpdateRow(RowData& row) override;
    void OnRowSelected(RowData& row, const PointerEvent*) override { row.View->_selected->SetActive(true); }
    void OnRowUnselected(RowData& row) override { row.View->_selected->SetActive(false); }
};

class SkinsSample : public TabController<SkinsSample> {
public:
    void VisitFields(FieldVisitor& visit) override;
    Ref<SkinGridSample> _skins;

protected:
    void OnInit() override;
    void OnOpen() override {}
    void OnClose() override {}
};

// Uses the same cells as the grid, but choosing one opens a question instead of marking the cell.
class SalePagesSample : public PagingSlideView<SkinCellSample, int> {
protected:
    void ShowCell(const Ref<SkinCellSample>& cell, const int& skin) override;
    void OnCellSelected(const Ref<SkinCellSample>& cell, const int& skin, const PointerEvent&) override;
};

class SalesSample : public TabController<SalesSample>, public IAsyncPagedDataSource<int> {
public:
    // Neither coroutine uses a field of the tab after its wait, only arguments and constants.
    Task<int> LoadCount() override;
    Task<std::vector<int>> LoadData(int page, int size) override;
    void VisitFields(FieldVisitor& visit) override;
    Ref<SalePagesSample> _sales;

protected:
    void OnInit() override;
    void OnOpen() override {}
    void OnClose() override {}
};

class ListsSample : public SampleScreen {
public:
    void VisitFields(FieldVisitor& visit) override;

    // OnInit adds each button to this bar together with its tab.
    Ref<TabBar> _tabs;
    Ref<SimpleTabButton> _friendsTab;
    Ref<FriendsSample> _friends;
    Ref<SimpleTabButton> _skinsTab;
    Ref<SkinsSample> _skins;
    Ref<SimpleTabButton> _salesTab;
    Ref<SalesSample> _sales;

protected:
    void OnInit() override;
    void OnOpen() override;
};

// A field for the options of the sample.
class RateFieldSample : public SelectField<int> {
public:
    void OnCreate() override;

protected:
    void ShowValue(const Ref<Text>& text, const Ref<Image>&, const int& value) override;
};

}  // namespace game
