/*
 * Shows pooled views and hides each again when its lifetime is over. One routine on the owner
 * serves them all: GetView starts it when none runs, and it hides the oldest view or waits for it
 * until none is left.
 */
#include "ui/lists/timed_view_pool.h"

#include "engine/objects/loop.h"
#include "engine/objects/running_routine.h"

namespace game {

TimedViewPoolBase::TimedViewPoolBase(int count, const Ref<Component>& prefab, float lifetime,
                                     const Ref<Component>& owner)
    : lifetime(lifetime), owner(owner) {
    if (!prefab) throw ArgumentNullException("prefab");
    if (!owner) throw ArgumentNullException("owner");
    Fill(prefab, count);
}

TimedViewPoolBase::~TimedViewPoolBase() {
    // The routine works on this pool's members after each wait, so it must not outlive the pool.
    if (routine) routine->Stop();
}

Ref<Component> TimedViewPoolBase::GetView() {
    const Ref<Component> view = Take().view;
    view->GetObject().SetActive(true);
    // The routine ends with the last line, or because the owner was switched off meanwhile.
    if (!routine || routine->IsEnded()) routine = owner->StartRoutine(Expire());
    return view;
}

Routine TimedViewPoolBase::Expire() {
    while (const Entry* oldest = OldestShown()) {
        // With a lifetime of 3, a view taken at 10 has 2 left at 11.
        const float left = oldest->time + lifetime - Time::Now();
        if (left < 0) {
            RecycleOldest();
        } else {
            co_yield Wait::Seconds(left);
        }
    }
    AllHidden();
}

}  // namespace game
