#include "ui/lists/recycling_view_pool.h"

#include "core/coroutine_runner.h"
#include "engine/objects/loop.h"
#include "engine/objects/running_routine.h"

namespace game {

RecyclingViewPoolBase::RecyclingViewPoolBase(const Ref<View>& viewPrefab, int count, float lifetime)
    : poolSize(count), lifetime(lifetime) {
    if (!viewPrefab) throw ArgumentNullException("viewPrefab");
    Fill(viewPrefab, count);
}

RecyclingViewPoolBase::~RecyclingViewPoolBase() {
    if (routine) routine->Stop();
}

bool RecyclingViewPoolBase::IsShown(const Component& view) const {
    return static_cast<const View&>(view).IsVisible();
}
void RecyclingViewPoolBase::Hide(Component& view) {
    static_cast<View&>(view).Hide();
}

Ref<Component> RecyclingViewPoolBase::GetView() {
    const Ref<Component> view = Take().view;
    // A scene load ends routines.
    if (!routine || routine->IsEnded()) routine = CoroutineRunner::Instance()->StartRoutine(Expire());
    return view;
}

void RecyclingViewPoolBase::HideAll() {
    while (OldestShown()) RecycleOldest();
    AllHidden();
    if (routine) routine->Stop();
    routine = nullptr;
}

Routine RecyclingViewPoolBase::Expire() {
    // The routine begins with a line that is about to be shown.
    co_yield Wait::Seconds(lifetime);
    while (true) {
        const Entry* oldest = OldestShown();
        if (oldest && Time::Now() - oldest->time >= lifetime) RecycleOldest();
        if (!OldestShown()) break;
        co_yield Wait::Seconds(lifetime);
    }
    AllHidden();
}

}  // namespace game
