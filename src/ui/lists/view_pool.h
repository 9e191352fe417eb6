#pragma once

#include <functional>
#include <vector>

#include "engine/base/error.h"
#include "ui/view.h"

namespace game {

class IndexOutOfRangeException : public Exception {
public:
    using Exception::Exception;
};

// The part of ViewPool that is the same for all views.
class ViewPoolBase {
public:
    // How a view is shown, or hidden.
    using Hook = std::function<void(View& view)>;

    // Starts again with the first view. No view changes its state.
    void Reset() { next = 0; }
    bool HasFree() const { return next < GetPoolSize(); }
    // Hides the views that were not handed out since the last Reset.
    void HideUnused();
    int GetPoolSize() const { return int(views.size()); }

protected:
    ViewPoolBase(const Ref<View>& viewPrefab, int size, Hook show, Hook hide);
    const Ref<View>& GetView();
    void ShowFirst(int count);

    std::vector<Ref<View>> views;

private:
    int next = 0;
    Hook show;
    Hook hide;
};

// An object pool with a fixed number of views, copied from a template beside it: a list shows as many as it
// needs, and hides the others.
//
//     pool.Reset();                                        const auto rows = pool.GetItems(count);
//     for (...) pool.Get()->SetText(...);          or      for (...) rows[i]->SetText(...);
//     pool.HideUnused();
template <class T>
class ViewPool : public ViewPoolBase {
public:
    // The template is hidden and stays so. ArgumentNullException when it is missing.
    ViewPool(const Ref<T>& viewPrefab, int size, Hook show = &ShowView, Hook hide = &HideView)
        : ViewPoolBase(viewPrefab, size, std::move(show), std::move(hide)) {}

    // The next view, shown. IndexOutOfRangeException when all are in use.
    Ref<T> Get() { return Cast(GetView()); }
    // Shows the first ones, hides the others, and starts again with the first. IndexOutOfRangeException when
    // there are not so many.
    std::vector<Ref<T>> GetItems(int count) {
        ShowFirst(count);
        items.clear();
        for (int i = 0; i < count; ++i) items.push_back(Cast(views[i]));
        return items;
    }
    void HideAll() { GetItems(0); }
    // The views that GetItems gave last.
    const std::vector<Ref<T>>& Items() const { return items; }

    static void ShowView(View& view) { view.Show(); }
    static void HideView(View& view) { view.Hide(); }

private:
    static Ref<T> Cast(const Ref<View>& view) { return Ref<T>(static_cast<T*>(view.Kept())); }

    std::vector<Ref<T>> items;
};

}  // namespace game
