#include "ui/lists/timed_view_pool.h"

#include "core/coroutine_runner.h"
#include "engine/objects/loop.h"
#include "engine/objects/running_routine.h"

namespace game {

TimedViewPoolBase::TimedViewPoolBase(int count, const Ref<Component>& prefab, float lifetime)
    : lifetime(lifetime) {
    if (!prefab) throw ArgumentNullException("prefab");
    Fill(prefab, count);
}

TimedViewPoolBase::~TimedViewPoolBase() {
    if (routine) routine->Stop();
}

Ref<Component> TimedViewPoolBase::GetView() {
    const Ref<Component> view = Take().view;
    view->GetObject().SetActive(true);
    // The routine ends with the last line, or with its scene.
    if (!routine || routine->IsEnded()) routine = CoroutineRunner::Instance()->StartRoutine(Expire());
    return view;
}

Routine TimedViewPoolBase::Expire() {
    while (const Entry* oldest = OldestShown()) {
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
