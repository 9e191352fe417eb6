#include "ui/view_container.h"

#include <algorithm>

namespace game {

REGISTER_CLASS(ViewContainer);

Routine ViewContainer::Init() {
    isInitialized = true;
    FindViews(true);
    co_yield nullptr;
    FindViews(false);
}

void ViewContainer::FindViews(bool activate) {
    const std::vector<Ref<Object>> children = GetObject().Children();
    for (const Ref<Object>& child : children) {
        if (!child) continue;
        const Ref<View> view = child->Find<View>();
        if (!view) continue;
        std::erase_if(views, [&](const Ref<View>& other) {
            return *other.Kept()->Class().type == *view->Class().type;
        });
        views.push_back(view);
        child->SetActive(activate);
    }
}

void ViewContainer::EnsureInitialized() const {
    if (!isInitialized) throw InvalidOperationException("Not initialized yet");
}

const Ref<View>& ViewContainer::GetView(const ClassInfo& info) const {
    EnsureInitialized();
    for (const Ref<View>& view : views) {
        if (*view.Kept()->Class().type == *info.type) return view;
    }
    throw KeyNotFoundException("View " + info.shortName + " not found");
}

}  // namespace game
