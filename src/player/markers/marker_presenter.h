#pragma once

#include "player/markers/marker_trigger.h"
#include "player/markers/marker_view.h"

namespace game {

// Decides what the markers of one kind show.
class MarkerPresenter {
public:
    virtual ~MarkerPresenter() = default;
    virtual const ClassInfo& ViewType() const = 0;
    virtual const ClassInfo& TriggerType() const = 0;
    // Called in every frame, for each trigger that has a view. Both are of the presenter's kinds.
    virtual void Present(MarkerView& view, MarkerTrigger& trigger, Vector3 point) = 0;
};

// The base of presenters for one class of views and one of triggers.
template <class View, class Trigger>
class MarkerPresenterOf : public MarkerPresenter {
public:
    const ClassInfo& ViewType() const final { return ClassInfo::Of<View>(); }
    const ClassInfo& TriggerType() const final { return ClassInfo::Of<Trigger>(); }
    void Present(MarkerView& view, MarkerTrigger& trigger, Vector3 point) final {
        Present(static_cast<View&>(view), static_cast<Trigger&>(trigger), point);
    }
    virtual void Present(View& view, Trigger& trigger, Vector3 point) = 0;
};

}  // namespace game
