#pragma once

#include <deque>
#include <map>
#include <memory>
#include <vector>

#include "engine/base/client.h"
#include "engine/maths/vector.h"
#include "engine/objects/component.h"

namespace game {

class Camera;
class MarkerPresenter;
class MarkerTrigger;
class MarkerView;
class RectPlacement;
class SphereCollider;

// Draws the markers over players and dropped weapons, behind everything else that a match shows.
//
//     co_yield MarkerControls::CreateInstance(canvas);
//     MarkerControls::Instance()->Initialize(std::move(presenters), camera);
//     ...
//     if (MarkerControls::IsInitialized()) MarkerControls::Instance()->RegisterObjectTrigger(trigger);
//
// Every class of triggers has a fixed number of views. Who finds none free waits for one.
class MarkerControls : public Component {
public:
    // The controls of the match; missing while there are none.
    static const Ref<MarkerControls>& Instance() { return *instance; }
    // Makes the controls. Fails with "MarkerControls already exists!" when there are some.
    static Routine CreateInstance(Ref<Object> canvas);
    // Whether there are controls whose Initialize has ended well.
    static bool IsInitialized();

    // Called once. Each view in the marker area needs a presenter; without one the markers stay off.
    void Initialize(std::vector<std::shared_ptr<MarkerPresenter>> presenters, const Ref<Camera>& camera);

    // Adds a trigger. All operations below fail with "MarkerControls not initialized" before Initialize.
    void RegisterObjectTrigger(const Ref<MarkerTrigger>& trigger);
    // Removes a trigger, also one that isn't registered.
    void RemoveTrigger(const Ref<MarkerTrigger>& trigger);

    // The triggers that have a marker now, in the order in which they got it.
    struct Active {
        Ref<MarkerTrigger> trigger;
        Ref<MarkerView> view;
    };
    const std::vector<Active>& ActiveTriggers() const { return active; }

    // A sphere that nobody can be marked through, such as smoke. It comes inactive, for the caller to place.
    Ref<SphereCollider> CreateIgnoreMarkersCollider();

    void OnCreate() override;
    void OnRemoved() override;
    void OnLateFrame() override;
    void VisitFields(FieldVisitor& visit) override;

private:
    // What serves one class of triggers.
    struct Kind {
        std::shared_ptr<MarkerPresenter> presenter;
        std::deque<Ref<MarkerView>> freeViews;
    };

    static void EnsureInitialized();
    std::vector<Active>::iterator FindActive(const MarkerTrigger& trigger);
    void AssignView(const Ref<MarkerTrigger>& trigger);
    void ReleaseView(const MarkerTrigger& trigger);
    Vector3 GetMarkerPosition(MarkerTrigger& trigger) const;

    Ref<RectPlacement> _markerArea;
    std::vector<Ref<MarkerTrigger>> _objectTriggers;
    std::map<const ClassInfo*, Kind> kinds;
    std::vector<Active> active;
    Ref<Camera> markerCamera;
    bool initialized = false;

    static inline ClientLocal<Ref<MarkerControls>> instance;
};

}  // namespace game
