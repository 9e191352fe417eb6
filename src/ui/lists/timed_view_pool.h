#pragma once

#include "engine/base/event.h"
#include "ui/lists/feed_pool.h"

namespace game {

// The part of TimedViewPool that is the same for all views.
class TimedViewPoolBase : public FeedPoolBase {
public:
    ~TimedViewPoolBase() override;

    // Raised when the last view has disappeared.
    Event<> AllHidden;

protected:
    TimedViewPoolBase(int count, const Ref<Component>& prefab, float lifetime, const Ref<Component>& owner);
    Ref<Component> GetView();

private:
    bool IsShown(const Component& view) const override { return view.GetObject().IsActiveSelf(); }
    void Hide(Component& view) override { view.GetObject().SetActive(false); }
    Routine Expire();

    const float lifetime;
    const Ref<Component> owner;
    RoutineHandle routine;
};

// Lines that disappear a lifetime after they came, in seconds. The owner's object has to be active for that:
// take the CoroutineRunner where something may hide the lines.
//
//     pool.Get()->SetText(player + " has joined");
template <class T>
class TimedViewPool : public TimedViewPoolBase {
public:
    // The template is hidden and stays so. ArgumentNullException "prefab" or "owner" when one is missing.
    TimedViewPool(int count, const Ref<T>& prefab, float lifetime, const Ref<Component>& owner)
        : TimedViewPoolBase(count, prefab, lifetime, owner) {}

    // A hidden view, or the oldest; shown.
    Ref<T> Get() { return Ref<T>(static_cast<T*>(GetView().Kept())); }
};

}  // namespace game
