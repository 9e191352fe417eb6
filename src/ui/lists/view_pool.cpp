/*
 * Copies a template a fixed number of times and hands out the copies in order, with next as the
 * position. GetView moves it on by one; ShowFirst sets every view's state at once and puts it back
 * to zero.
 */
#include "ui/lists/view_pool.h"

#include "engine/text/format_text.h"
#include "ui/lists/copy_beside.h"

namespace game {

ViewPoolBase::ViewPoolBase(const Ref<View>& viewPrefab, int size, Hook newShow, Hook newHide)
    : show(std::move(newShow)), hide(std::move(newHide)) {
    if (!viewPrefab) throw ArgumentNullException("viewPrefab");
    for (int i = 0; i < size; ++i) {
        views.push_back(CopyBeside(viewPrefab));
        hide(*views.back());
    }
    hide(*viewPrefab);
}

const Ref<View>& ViewPoolBase::GetView() {
    // With three views the fourth call finds next at 3 and throws, before anything changes.
    if (!HasFree()) {
        throw IndexOutOfRangeException(FormatText(
            "Pool size exceeded, can't return {0} element, pool size is {1}", next, GetPoolSize()));
    }
    const Ref<View>& view = views[next++];
    show(*view);
    return view;
}

void ViewPoolBase::ShowFirst(int count) {
    // Checked first, so that a failure leaves views and position as they were.
    if (count > GetPoolSize()) {
        throw IndexOutOfRangeException(FormatText(
            "Pool size exceeded, can't return {0} elements, pool size is {1}", count, GetPoolSize()));
    }
    next = 0;
    for (int i = 0; i < count; ++i) show(*views[i]);
    for (int i = count; i < GetPoolSize(); ++i) hide(*views[i]);
}

void ViewPoolBase::HideUnused() {
    for (int i = next; i < GetPoolSize(); ++i) hide(*views[i]);
}

}  // namespace game
