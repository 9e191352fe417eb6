#pragma once

#include "core/log/tagged_logger.h"
#include "engine/widgets/control.h"
#include "ui/lists/data_sources.h"
#include "ui/lists/scroll_view.h"

namespace game {

// A scroll list that loads its models page by page, the next one when the player comes to the end of what is
// there.
//
//     list->Init(Ref<IPagedDataSource<Message>>(this));
//     list->Reload();
template <class TV, class TM>
class PagingScrollView : public ScrollView<TV, TM> {
public:
    using typename ScrollView<TV, TM>::RowData;

    // While it is false nothing is loaded.
    bool IsLoadEnabled = true;
    bool FullyLoaded() const { return fullyLoaded; }

    // A page is as large as the pool of rows unless told otherwise.
    virtual void Init(const Ref<IPagedDataSource<TM>>& newSource) { Init(newSource, this->PoolSize()); }
    virtual void Init(const Ref<IPagedDataSource<TM>>& newSource, int newPageSize) {
        source = newSource;
        pageSize = newPageSize;
        Init();
    }
    // Loads the list anew. What was asked for before and comes later doesn't count.
    virtual void Reload() {
        ++request;
        page = 0;
        fullyLoaded = loading = loadFailed = false;
        ResetStateViews();
        this->SetContent({});
        Load();
    }

    void VisitFields(FieldVisitor& visit) override {
        ScrollView<TV, TM>::VisitFields(visit);
        visit(FIELD(_progressIndicator));
        visit(FIELD(_errorView));
        visit(FIELD(_retryButton));
    }

protected:
    void Init() override {
        if (isBound) return;
        isBound = true;
        ScrollView<TV, TM>::Init();
        HideStateView(_progressIndicator);
        _retryButton->Clicked.Add(this, &PagingScrollView::Load);
    }
    virtual void ResetStateViews() {
        HideStateView(_errorView);
        HideStateView(_progressIndicator);
    }
    void OnScroll(Vector2 position) override {
        ScrollView<TV, TM>::OnScroll(position);
        const ScrollArea& area = *this->Column().Area();
        const float hidden = this->Inverse() ? area.HeightAbove() : area.HeightBelow();
        // Short pages end before any row has to change.
        if (!loading && !loadFailed && this->IsLastBound() && hidden < RectPlacement::Of(*this).Height())
            Load();
    }
    const Ref<IPagedDataSource<TM>>& DataSource() const { return source; }

private:
    void Load() {
        if (!IsLoadEnabled || fullyLoaded) return;
        HideStateView(_errorView);
        ShowProgress();
        loading = true;
        loadFailed = false;
        const int asked = ++request;
        const Ref<PagingScrollView> self(this);
        const auto succeed = [self, asked](const std::vector<TM>& models) {
            if (self && self->request == asked) self->OnLoaded(models);
        };
        const auto fail = [self, asked](std::exception_ptr failure) {
            if (self && self->request == asked) self->OnFailed(failure);
        };
        try {
            source->LoadData(page, pageSize, succeed, fail);
        } catch (...) {
            fail(std::current_exception());
        }
    }

    void OnLoaded(const std::vector<TM>& models) {
        loading = false;
        try {
            HideStateView(_progressIndicator);
            fullyLoaded = int(models.size()) != pageSize;
            // Models may have been taken out meanwhile.
            this->ReplaceContent(models, std::min(pageSize * page, int(this->Content().size())), pageSize);
            if (!fullyLoaded) ++page;
        } catch (...) {
            TaggedLogger::Create("PagingScrollView").Error(std::current_exception());
        }
    }

    void OnFailed(const std::exception_ptr& failure) {
        loading = false;
        loadFailed = true;
        HideStateView(_progressIndicator);
        try {
            std::rethrow_exception(failure);
        } catch (const CanceledException&) {
        } catch (...) {
            _errorView->SetActive(true);
            MoveToEnd(*_errorView, true);
        }
    }

    void ShowProgress() {
        if (this->EmptyView()) this->EmptyView()->GetObject().SetActive(false);
        MoveToEnd(*_progressIndicator, true);
        _progressIndicator->SetActive(true);
    }
    void HideStateView(const Ref<Object>& view) {
        view->SetActive(false);
        MoveToEnd(*view, false);
    }
    // Puts a view at the end at which the list grows, or at the other one.
    void MoveToEnd(Object& view, bool growing) {
        if (growing != this->Inverse()) {
            view.SetAsLastSibling();
        } else {
            view.SetAsFirstSibling();
        }
    }

    // The progress indicator and the error stand among the rows.
    Ref<Object> _progressIndicator;
    Ref<Object> _errorView;
    Ref<Button> _retryButton;

    Ref<IPagedDataSource<TM>> source;
    // The next page to load.
    int page = 0;
    int pageSize = 0;
    // The last request; answers to others don't count.
    int request = 0;
    bool loading = false;
    bool loadFailed = false;
    bool fullyLoaded = false;
    bool isBound = false;
};

}  // namespace game
