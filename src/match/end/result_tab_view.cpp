#include "match/end/result_tab_view.h"

#include <algorithm>

namespace game {

REGISTER_CLASS(ResultTabView);

void ResultTabView::OnCreate() {
    for (const Ref<Object>& child : GetObject().Children()) {
        const Ref<View> view = child->Find<View>();
        if (!view) continue;
        views.push_back(view);
        child->SetActive(false);
    }
}

const Ref<View>& ResultTabView::GetView(const ClassInfo& info) const {
    const auto found = std::find_if(views.rbegin(), views.rend(), [&](const Ref<View>& view) {
        return *view.Kept()->Class().type == *info.type;
    });
    if (found == views.rend()) throw KeyNotFoundException("View " + info.shortName + " not found");
    return *found;
}

}  // namespace game
