#pragma once

#include "core/texts/localized_texts.h"
#include "ui/lists/recycling_list.h"
#include "ui/lists/row_column.h"
#include "ui/text_view.h"

namespace game {

// A virtual list of rows, one below the other, with any number of models. It stands on an object with a
// ScrollArea whose content has a VerticalLayout that fits its height; the row template is a child of that
// content. Rows with a layout of their own may be of any height: the template is as high as the lowest then,
// so that the pool covers the list.
//
//     class ChatScrollView : public ScrollView<ChatRowView, ChatEntryRef> {
//         void UpdateRow(RowData& row) override { row.View->SetChat(*row.Model); }
//         ...
//     };
template <class TV, class TM>
class ScrollView : public RecyclingList<TV, TM> {
public:
    using typename RecyclingList<TV, TM>::RowData;

    Action<const TM&> ItemSelectedHandler;
    Action<const TM&> ItemUnselectedHandler;
    // Shown in place of the rows when there are none; Init sets it.
    std::string EmptyText;

    // Whether the first model is the lowest and the list grows upward, as a chat does. The content's pivot
    // and anchors lie at its lower edge then.
    bool Inverse() const { return _inverse; }

    void OnCreate() override { Init(); }
    void VisitFields(FieldVisitor& visit) override {
        RecyclingList<TV, TM>::VisitFields(visit);
        visit(FIELD(_emptyView));
        visit(FIELD(_inverse));
    }

protected:
    // Makes the rows and shows the models that there are by then. A second call does nothing. Overrides call
    // their base first.
    virtual void Init() {
        if (isInitialized) return;
        column.Init(this->GetObject(), this->RowTemplate()->GetObject(), _inverse);
        column.Replace(0, 0, int(this->Content().size()));
        this->MakeRows(Ref<Object>(&column.Content()), this->PoolSize());
        column.AddSprings();
        isInitialized = true;
        EmptyText = LocalizedTexts::Common::ListIsEmpty();
        this->UpdateViews();
        column.Area()->PositionChanged.Add(this, &ScrollView::OnScroll);
    }
    virtual void UpdateEmptyView() {
        if (!_emptyView) return;
        if (this->Content().empty()) _emptyView->SetText(EmptyText);
        _emptyView->SetVisible(this->Content().empty());
    }
    virtual void OnScroll(Vector2 position) { this->SetFirstIndex(column.FirstIndex()); }

    const Ref<TextView>& EmptyView() const { return _emptyView; }
    const RowColumn& Column() const { return column; }
    // Whether the last model is among those that have a view.
    bool IsLastBound() const { return hiddenBehind == 0; }

    bool IsReversed() const override { return _inverse; }
    void ScrollToStart() override {
        if (isInitialized) column.ScrollToStart();
    }
    void OnModelsReplaced(int index, int removed, int added) override {
        if (isInitialized) column.Replace(index, removed, added);
    }
    void OnRowDrawn(RowData& row) override { column.Measure(row.Index, row.View->GetObject()); }
    void MoveRow(RowData& row, bool toFront) override { column.MoveRow(row.View->GetObject(), toFront); }
    void OnViewsUpdated(int shownCount) override {
        if (!isInitialized) return;
        hiddenBehind = std::max(int(this->Content().size()) - this->FirstIndex() - shownCount, 0);
        column.SetHidden(this->FirstIndex(), hiddenBehind);
        UpdateEmptyView();
    }
    void ReportSelected(const Ref<TV>&, const TM& model, const PointerEvent*) override {
        ItemSelectedHandler(model);
    }
    void ReportUnselected(const TM& model) override { ItemUnselectedHandler(model); }

private:
    Ref<TextView> _emptyView;
    bool _inverse = false;

    RowColumn column;
    int hiddenBehind = 0;
    bool isInitialized = false;
};

}  // namespace game
