#pragma once

#include <vector>

#include "engine/objects/component.h"

namespace game {

// The common part of object pools for lines that come and go, such as a game log: a new line takes a hidden
// one, or the oldest.
class FeedPoolBase {
public:
    FeedPoolBase(const FeedPoolBase&) = delete;
    FeedPoolBase& operator=(const FeedPoolBase&) = delete;
    virtual ~FeedPoolBase() = default;

protected:
    struct Entry {
        Ref<Component> view;
        // The time at which the line was handed out last.
        float time = 0;
    };

    FeedPoolBase() = default;
    // Copies the template, which stays hidden. Called by the constructors of derived classes.
    void Fill(const Ref<Component>& prefab, int count);
    Entry& Take();
    // Hides the oldest line and puts it below all others.
    Entry& RecycleOldest();
    // The line that was shown first; null when the pool is empty or has lost its views with their scene.
    const Entry* OldestShown() const;

    virtual bool IsShown(const Component& view) const = 0;
    virtual void Hide(Component& view) = 0;

private:
    // The lines; those that are shown come first, the oldest before all.
    std::vector<Entry> entries;
};

}  // namespace game
