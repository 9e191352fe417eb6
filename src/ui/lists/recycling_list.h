#pragma once

#include <algorithm>
#include <functional>
#include <memory>
#include <vector>

#include "core/world/component_extensions.h"
#include "ui/lists/copy_beside.h"
#include "ui/lists/same_model.h"
#include "ui/lists/scroll_view_row.h"
#include "ui/view.h"

namespace game {

// The part of RecyclingList that is the same for all lists.
class RecyclingListBase : public View {
public:
    int PoolSize() const { return _poolSize; }
    void VisitFields(FieldVisitor& visit) override;

private:
    // The number of views: enough for the height of the list and three rows more; a grid makes as many as it
    // needs.
    int _poolSize = 16;
};

// The common part of ScrollView and GridScrollView, a virtualised list (virtual list): shows any number of
// models in a fixed number of views. While the list scrolls, the views that leave at one end come back at the
// other; only these are drawn anew.
//
// One model can be selected. All changes but AddContent and scrolling end that.
template <class TV, class TM>
class RecyclingList : public RecyclingListBase {
public:
    // One of the views, with what it shows.
    struct RowData {
        // The model's index; -1 while there is none.
        int Index = -1;
        Ref<TV> View;
        TM Model{};
        bool Selected = false;
    };

    // Shows other models, from the first one on.
    void SetContent(std::vector<TM> models) {
        const int before = int(content.size());
        content = std::move(models);
        OnModelsReplaced(0, before, int(content.size()));
        ShowFromStart();
        ShowAnew(-1);
    }
    // Shows other models, and stays where it is if there still are some.
    void ReplaceContent(std::vector<TM> models) {
        const int before = int(content.size()), now = int(models.size()), kept = std::min(before, now);
        content = std::move(models);
        OnModelsReplaced(kept, before - kept, now - kept);
        if (firstIndex >= int(content.size())) ShowFromStart();
        ShowAnew(-1);
    }
    // Removes models from the index on, and adds the new ones at the end of the list.
    // ArgumentOutOfRangeException for an index outside.
    void ReplaceContent(const std::vector<TM>& models, int index, int count) {
        if (index < 0 || index > int(content.size()))
            throw ArgumentOutOfRangeException("index", std::to_string(index));
        count = std::clamp(count, 0, int(content.size()) - index);
        content.erase(content.begin() + index, content.begin() + index + count);
        OnModelsReplaced(index, count, 0);
        Append(models);
        // The one before may show that it was the last.
        ShowAnew(index - 1);
    }
    void AddContent(const std::vector<TM>& models) {
        Append(models);
        UpdateViews();
    }
    // Throws ArgumentOutOfRangeException for an index outside.
    virtual void InsertContent(TM model, int index) {
        if (index < 0 || index > int(content.size()))
            throw ArgumentOutOfRangeException("index", std::to_string(index));
        content.insert(content.begin() + index, std::move(model));
        OnModelsReplaced(index, 0, 1);
        ShowAnew(index - 1);
    }
    // Removes the first model that is the same; none is no error.
    virtual void DeleteContent(const TM& model) {
        const int index = IndexOf(model);
        if (index < 0) return;
        content.erase(content.begin() + index);
        OnModelsReplaced(index, 1, 0);
        ShowAnew(index - 1);
    }

    // Draws the rows of a model again, and shows this object of it from now on.
    void UpdateView(const TM& model) {
        for (TM& old : content) {
            if (SameModel(old, model)) old = model;
        }
        for (const auto& row : rows) {
            if (row->Index < 0 || !SameModel(row->Model, model)) continue;
            row->Model = model;
            Draw(*row);
        }
    }
    void UpdateView(const std::function<bool(const TM&)>& predicate) {
        for (const auto& row : rows) {
            if (row->Index >= 0 && predicate(row->Model)) Draw(*row);
        }
    }
    // Brings all views in line with the models; draws those that show another one than before.
    void UpdateViews() {
        int shown = 0;
        for (int i = 0; i < int(rows.size()); ++i) {
            RowData& row = *rows[IsReversed() ? rows.size() - 1 - i : i];
            const int index = firstIndex + i;
            const bool isUsed = index < int(content.size());
            row.View->GetObject().SetActive(isUsed);
            if (!isUsed) continue;
            ++shown;
            if (row.Index == index) continue;
            row.Index = index;
            row.Model = content[index];
            row.Selected = index == selectedIndex;
            PlaceRow(row);
            Draw(row);
        }
        OnViewsUpdated(shown);
    }

    // Selects a model as if it had been tapped. Nothing happens unless it is in sight, or nearly so.
    void SetSelectedRowIndex(int index) {
        if (RowData* row = FindRow(index)) Select(*row, nullptr);
    }
    // The selected row; null when nothing is selected, or that is out of sight.
    const RowData* SelectedRow() const { return FindRow(selectedIndex); }
    // The index of the selected model; -1 for none.
    int SelectedIndex() const { return selectedIndex; }

    const std::vector<TM>& Content() const { return content; }
    // The rows in the order in which they show the models.
    std::vector<const RowData*> GetViews() const {
        std::vector<const RowData*> views;
        for (const auto& row : rows) views.push_back(row.get());
        return views;
    }

    void VisitFields(FieldVisitor& visit) override {
        RecyclingListBase::VisitFields(visit);
        visit(FIELD(_rowTemplate));
    }

protected:
    // Draws the row's model into its view.
    virtual void UpdateRow(RowData& row) = 0;
    // Called when the row is about to show something else.
    virtual void ClearRow(RowData& row) {}
    // Shows the selection of a row. Without an event code has selected it.
    virtual void OnRowSelected(RowData& row, const PointerEvent* event) = 0;
    virtual void OnRowUnselected(RowData& row) = 0;
    // Tells the owner of a selection, and of its end.
    virtual void ReportSelected(const Ref<TV>& view, const TM& model, const PointerEvent* event) = 0;
    virtual void ReportUnselected(const TM& model) = 0;

    // --- where the views stand ---

    virtual bool IsReversed() const { return false; }
    virtual void ScrollToStart() = 0;
    // Called for a row that was moved to the first or last place of the views.
    virtual void MoveRow(RowData& row, bool toFront) {}
    virtual void PlaceRow(RowData& row) {}
    virtual void OnRowDrawn(RowData& row) {}
    // Called when models were replaced, before their views are drawn.
    virtual void OnModelsReplaced(int index, int removed, int added) {}
    virtual void OnViewsUpdated(int shownCount) = 0;

    const Ref<TV>& RowTemplate() const { return _rowTemplate; }
    // Makes the rows that are missing.
    void MakeRows(const Ref<Object>& parent, int count) {
        _rowTemplate->GetObject().SetActive(false);
        for (int i = int(rows.size()); i < count; ++i) {
            rows.push_back(std::make_unique<RowData>());
            RowData& row = *rows.back();
            row.View = CopyBeside(_rowTemplate, parent);
            Object& object = row.View->GetObject();
            object.SetName(object.Name() + std::to_string(i));
            object.FindOrAdd<ScrollViewRow>()->ClickHandler = [this, &row](const PointerEvent& event) {
                Select(row, &event);
            };
        }
    }
    int FirstIndex() const { return firstIndex; }
    void SetFirstIndex(int index) {
        const int delta = index - firstIndex;
        firstIndex = index;
        if (delta != 0) ShiftRows(delta);
    }
    // Moves the views along when the first one shows a model that is so many later than before.
    virtual void ShiftRows(int delta) {
        const int count = int(rows.size());
        if (std::abs(delta) < count) {
            // Views that stay keep their models; the others change ends.
            const bool toFront = (delta < 0) != IsReversed();
            const int moved = std::abs(delta);
            std::rotate(rows.begin(), rows.begin() + (toFront ? count - moved : moved), rows.end());
            for (int i = 0; i < moved; ++i)
                MoveRow(*rows[toFront ? moved - 1 - i : count - moved + i], toFront);
        }
        UpdateViews();
    }
    int IndexOf(const TM& model) const {
        const auto found = std::find_if(content.begin(), content.end(),
                                        [&](const TM& each) { return SameModel(each, model); });
        return found == content.end() ? -1 : int(found - content.begin());
    }
    const std::vector<std::unique_ptr<RowData>>& Rows() const { return rows; }

private:
    void Append(const std::vector<TM>& models) {
        const int end = int(content.size());
        content.insert(content.end(), models.begin(), models.end());
        OnModelsReplaced(end, 0, int(models.size()));
    }
    void Draw(RowData& row) {
        UpdateRow(row);
        OnRowDrawn(row);
    }
    void ShowFromStart() {
        firstIndex = 0;
        ScrollToStart();
    }
    // Ends the selection, and draws the models from that index on again; -1 for all.
    void ShowAnew(int index) {
        if (RowData* selected = FindRow(selectedIndex)) {
            selected->Selected = false;
            OnRowUnselected(*selected);
        }
        selectedIndex = -1;
        for (const auto& row : rows) {
            if (row->Index < index) continue;
            row->Index = -1;
            row->Model = TM{};
            row->Selected = false;
            ClearRow(*row);
        }
        UpdateViews();
    }
    RowData* FindRow(int index) const {
        if (index < 0) return nullptr;
        const auto found =
            std::find_if(rows.begin(), rows.end(), [&](const auto& row) { return row->Index == index; });
        return found == rows.end() ? nullptr : found->get();
    }
    void Select(RowData& row, const PointerEvent* event) {
        // Copies: whoever is told may change the list.
        if (RowData* old = FindRow(selectedIndex)) {
            old->Selected = false;
            OnRowUnselected(*old);
            const TM model = old->Model;
            ReportUnselected(model);
            if (row.Index < 0) return;
        }
        row.Selected = true;
        selectedIndex = row.Index;
        OnRowSelected(row, event);
        const TM model = row.Model;
        ReportSelected(row.View, model, event);
    }

    Ref<TV> _rowTemplate;

    std::vector<std::unique_ptr<RowData>> rows;
    std::vector<TM> content;
    // The index of the model in the first view.
    int firstIndex = 0;
    int selectedIndex = -1;
};

}  // namespace game
