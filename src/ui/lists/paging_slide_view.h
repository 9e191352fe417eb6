#pragma once

#include "core/log/tagged_logger.h"
#include "ui/lists/data_sources.h"
#include "ui/lists/slide_view.h"

namespace game {

// A slide view that loads its models by itself: the whole list at once, or each page when the player comes to
// it.
template <class TV, class TM>
class PagingSlideView : public SlideView<TV, TM> {
public:
    void Init(const Ref<IAsyncPagedDataSource<TM>>& source) {
        pagedSource = source;
        Init();
    }
    // Takes a source of whole lists. It counts before a source of pages.
    void Init(const Ref<IAsyncDataSource<TM>>& source) {
        listSource = source;
        Init();
    }
    void Init() override {
        if (isBound) return;
        isBound = true;
        SlideView<TV, TM>::Init();
        _retryButton->Clicked.Add(this, &PagingSlideView::Reload);
    }
    // Loads the list anew. What was asked for before and comes later doesn't count.
    void Reload() {
        ++request;
        loading = false;
        totalCount = 0;
        this->SetContent({});
        Load();
    }

    void RefreshPage() override {
        ShowOnly(Ref<Object>(&this->GetLayoutGroup()->GetObject()));
        SlideView<TV, TM>::RefreshPage();
    }
    void VisitFields(FieldVisitor& visit) override {
        SlideView<TV, TM>::VisitFields(visit);
        visit(FIELD(_progressIndicator));
        visit(FIELD(_errorView));
        visit(FIELD(_retryButton));
    }

protected:
    // Only neighbouring pages can be reached.
    void SetPage(int) override {}
    void RefreshPagination() override {
        SlideView<TV, TM>::RefreshPagination(listSource ? this->ContentSize() : totalCount);
    }
    bool HasNextPage() const override {
        return !loading && this->HasModelsBehindPage(listSource ? this->ContentSize() : totalCount);
    }
    bool HasPreviousPage() const override { return !loading && SlideView<TV, TM>::HasPreviousPage(); }
    void NextPage() override {
        if (!HasNextPage()) throw Exception("Next page not available");
        if (listSource || this->HasModelsBehindPage(this->ContentSize()))
            return SlideView<TV, TM>::NextPage();
        this->SetPageIndex(this->PageIndex() + 1);
        Load();
        RefreshPagination();
    }

private:
    // The task ends well: the view shows what went wrong.
    Task<> Load() {
        if (loading) throw Exception("Already loading state");
        loading = true;
        const int asked = ++request;
        this->UpdateButtons();
        ShowOnly(_progressIndicator);
        std::vector<TM> models;
        int count = totalCount;
        try {
            if (listSource) {
                models = co_await listSource->LoadData();
            } else {
                if (count == 0) count = co_await pagedSource->LoadCount();
                if (this->IsMissing() || request != asked) co_return;
                models = co_await pagedSource->LoadData(this->PageIndex(), this->PageCellCount());
            }
        } catch (...) {
            if (!this->IsMissing() && request == asked) OnFailed(std::current_exception());
            co_return;
        }
        if (this->IsMissing() || request != asked) co_return;
        loading = false;
        totalCount = count;
        if (listSource) {
            this->SetContent(std::move(models));
        } else {
            this->AppendContent(models);
            RefreshPage();
        }
    }

    void OnFailed(const std::exception_ptr& failure) {
        loading = false;
        // All lists that load page by page have this tag.
        TaggedLogger::Create("PagingScrollView").Error(DescribeFailure(failure));
        // The page that didn't come can be turned to again.
        if (this->PageCellCount() > 0) {
            this->SetPageIndex(
                std::min(this->PageIndex(), std::max(this->ContentSize() - 1, 0) / this->PageCellCount()));
        }
        this->UpdateButtons();
        HideStateViews();
        try {
            std::rethrow_exception(failure);
        } catch (const CanceledException&) {
        } catch (...) {
            _errorView->SetActive(true);
        }
    }

    void HideStateViews() {
        if (this->EmptyView()) this->EmptyView()->GetObject().SetActive(false);
        _progressIndicator->SetActive(false);
        _errorView->SetActive(false);
        this->GetLayoutGroup()->GetObject().SetActive(false);
    }
    void ShowOnly(const Ref<Object>& shown) {
        HideStateViews();
        shown->SetActive(true);
    }

    // What is shown in place of the cells.
    Ref<Object> _progressIndicator;
    Ref<Object> _errorView;
    Ref<Button> _retryButton;

    Ref<IAsyncPagedDataSource<TM>> pagedSource;
    Ref<IAsyncDataSource<TM>> listSource;
    // The number of models that the source of pages has; 0 until it has told.
    int totalCount = 0;
    // The last request; answers to others don't count.
    int request = 0;
    bool loading = false;
    bool isBound = false;
};

}  // namespace game
