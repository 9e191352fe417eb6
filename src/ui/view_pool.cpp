#include "ui/view_pool.h"

#include "engine/text/format_text.h"

namespace game {

namespace {

// The component of a copy that stands where the given one stands on its own object.
Ref<View> Counterpart(const View& view, const Object& copy) {
    const Object& object = view.GetObject();
    for (int i = 0; i < object.ComponentCount(); ++i) {
        if (object.ComponentAt(i).Kept() == &view)
            return Ref<View>(dynamic_cast<View*>(copy.ComponentAt(i).Kept()));
    }
    return nullptr;
}

}  // namespace

ViewPoolBase::ViewPoolBase(const Ref<View>& viewPrefab, int size, Hook newShow, Hook newHide)
    : show(std::move(newShow)), hide(std::move(newHide)) {
    if (!viewPrefab) throw ArgumentNullException("viewPrefab");
    const Object& prefab = viewPrefab->GetObject();
    for (int i = 0; i < size; ++i) {
        views.push_back(Counterpart(*viewPrefab, *prefab.Clone(prefab.Parent())));
        hide(*views.back());
    }
    hide(*viewPrefab);
}

const Ref<View>& ViewPoolBase::GetView() {
    if (!HasFree()) {
        throw IndexOutOfRangeException(FormatText(
            "Pool size exceeded, can't return {0} element, pool size is {1}", next, GetPoolSize()));
    }
    const Ref<View>& view = views[next++];
    show(*view);
    return view;
}

void ViewPoolBase::ShowFirst(int count) {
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
