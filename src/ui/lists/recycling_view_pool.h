#pragma once

#include "engine/base/event.h"
#include "ui/lists/feed_pool.h"
#include "ui/view.h"

namespace game {

// The part of RecyclingViewPool that is the same for all views.
class RecyclingViewPoolBase : public FeedPoolBase {
public:
    ~RecyclingViewPoolBase() override;

    // Raised when no view is shown any more.
    Action<> AllHidden;

    void HideAll();
    int GetPoolSize() const { return poolSize; }

protected:
    RecyclingViewPoolBase(const Ref<View>& viewPrefab, int count, float lifetime);
    Ref<Component> GetView();

private:
    bool IsShown(const Component& view) const override;
    void Hide(Component& view) override;
    Routine Expire();

    const int poolSize;
    const float lifetime;
    RoutineHandle routine;
};

// Lines that disappear some time after they came, one after the other: between one and two lifetimes, in
// seconds. The caller fills and shows what it gets:
//
//     const Ref<TradeLogView> line = pool.Get();
//     line->LogNewSale(request);
template <class T>
class RecyclingViewPool : public RecyclingViewPoolBase {
public:
    // The template is hidden and stays so. ArgumentNullException when it is missing.
    RecyclingViewPool(const Ref<T>& viewPrefab, int count, float lifetime)
        : RecyclingViewPoolBase(viewPrefab, count, lifetime) {}

    // A hidden view, or the oldest.
    Ref<T> Get() { return Ref<T>(static_cast<T*>(GetView().Kept())); }
};

}  // namespace game
