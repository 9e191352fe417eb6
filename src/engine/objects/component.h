#pragma once

#include <string_view>
#include <vector>

#include "engine/base/error.h"
#include "engine/objects/fields.h"
#include "engine/objects/object.h"
#include "engine/objects/routine.h"

namespace game {

// A part of an object: what it shows, does or holds. Made only by Object::Add, cloning and loading.
//
// Hooks are public virtuals, all on the main thread. What a hook throws is logged and ends that call only.
class Component : public RefTarget {
public:
    Component();
    ~Component() override;

    // --- hooks ---

    // Called once, when the object is active for the first time: inside the call that adds, activates, clones
    // or loads it.
    virtual void OnCreate() {}
    // Called each time the component starts, or stops, being enabled on an active object.
    virtual void OnEnabled() {}
    virtual void OnDisabled() {}
    // Called once, before the component's first frame.
    virtual void OnStart() {}
    // Called in each frame, while enabled on an active object. The first call comes in the frame after the
    // activation.
    virtual void OnFrame() {}
    // Called in each frame, after all animation.
    virtual void OnLateFrame() {}
    virtual void OnPhysicsStep() {}
    // The object's world placement, or its place among its siblings, has changed. Called once until somebody
    // reads the placement again.
    virtual void OnMoved() {}
    // Code has added the component to an object. OnAdded and OnParentChanged run on inactive objects too, and
    // before the creation hooks.
    virtual void OnAdded() {}
    // The object was put below another parent, or was made there by cloning. A kept world placement is given
    // back after.
    virtual void OnParentChanged() {}
    virtual void OnPause(bool paused) {}
    virtual void OnFocus(bool focused) {}
    // The application ends; everything still exists.
    virtual void OnQuit() {}
    // The object is destroyed or its scene unloads. Also for a component that was never active.
    virtual void OnRemoved() {}
    // Stored fields were loaded or edited.
    virtual void OnValidate() {}

    // Lists the stored fields; overrides call their base first.
    virtual void VisitFields(FieldVisitor& visit) {}
    // Runs an operation that data calls by name (animation events). False when there is no such operation.
    virtual bool Invoke(std::string_view operation) { return false; }

    // --- where it is ---

    // The component's object; stays readable after the destruction.
    Object& GetObject() const {
        if (!object.Kept()) [[unlikely]]
            ThrowMissing(nullptr, typeid(Object));
        return *object.Kept();
    }
    const ClassInfo& Class() const { return *info; }
    // "name (Full.Type)", as the object's texts have it.
    std::string Describe() const override;

    bool IsEnabled() const { return enabled; }
    void SetEnabled(bool value);
    // Enabled on an active object.
    bool IsRunning() const { return running; }

    // The first component of this class on the same object.
    template <class T>
    Ref<T> Find() const {
        return GetObject().Find<T>();
    }

    // --- work over time ---

    // Runs the first step at once and the others in later frames, until it ends, is stopped, or the object is
    // deactivated or destroyed. None when it ended in the first step, and (with an error line) on an inactive
    // object.
    RoutineHandle StartRoutine(Routine routine);
    void StopRoutine(const RoutineHandle& routine);
    void StopAllRoutines();

    // Calls an operation later, with the derived class's override. Deactivation doesn't cancel it.
    template <class T>
    void CallLater(float seconds, void (T::*operation)()) {
        CallLater(seconds,
                  std::function<void()>([self = static_cast<T*>(this), operation] { (self->*operation)(); }));
    }

private:
    friend class Object;
    friend class Loop;
    friend class Cloner;
    friend class RunningRoutine;

    void CallLater(float seconds, std::function<void()> operation);
    // Creates, enables and disables it as its object's activity and its own flag ask for.
    void UpdateRunning();
    // Calls a hook; what it throws is logged.
    template <class... Args>
    void Guard(void (Component::*hook)(Args...), Args... args);

    Ref<Object> object;
    const ClassInfo* info = nullptr;
    bool enabled = true;
    bool created = false;
    bool started = false;
    bool running = false;
    // The routine that was started last; each knows the one before.
    RunningRoutine* lastRoutine = nullptr;
    // The component's places in the loop's lists, by HookList; -1 while it is in none.
    int places[3] = {-1, -1, -1};
};

}  // namespace game
