/*
 * Keeps lines in the order in which they were handed out and makes no new ones after Fill. Take
 * gives the first hidden line, or the oldest when all are shown, stamps it with the time and
 * leaves showing it to the caller.
 */
#include "ui/lists/feed_pool.h"

#include <algorithm>

#include "engine/objects/loop.h"
#include "ui/lists/copy_beside.h"

namespace game {

void FeedPoolBase::Fill(const Ref<Component>& prefab, int count) {
    // Without a line there would be nothing to hand out.
    for (int i = 0; i < std::max(count, 1); ++i) {
        entries.push_back({CopyBeside(prefab)});
        Hide(*entries.back().view);
    }
    Hide(*prefab);
}

FeedPoolBase::Entry& FeedPoolBase::Take() {
    const auto hidden = std::find_if(entries.begin(), entries.end(),
                                     [this](const Entry& entry) { return !IsShown(*entry.view); });
    Entry& taken = hidden != entries.end() ? *hidden : RecycleOldest();
    taken.time = Time::Now();
    return taken;
}

FeedPoolBase::Entry& FeedPoolBase::RecycleOldest() {
    // With a, b and c shown the order becomes b, c, a, so the next oldest leads.
    std::rotate(entries.begin(), entries.begin() + 1, entries.end());
    Entry& oldest = entries.back();
    Hide(*oldest.view);
    oldest.view->GetObject().SetAsLastSibling();
    return oldest;
}

const FeedPoolBase::Entry* FeedPoolBase::OldestShown() const {
    const Entry& first = entries.front();
    return first.view && IsShown(*first.view) ? &first : nullptr;
}

}  // namespace game
