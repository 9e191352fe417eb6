#pragma once

#include <array>
#include <exception>
#include <functional>
#include <map>
#include <memory>
#include <string>
#include <vector>

#include "engine/base/place_list.h"
#include "engine/objects/component.h"
#include "engine/objects/loop.h"
#include "engine/objects/running_routine.h"

namespace game {

// What the loop of one client keeps between frames.
struct Loop::State {
    struct LaterCall {
        Ref<Component> component;
        float dueTime;
        std::function<void()> operation;
    };
    // A destroyed target that somebody still refers to.
    struct Gone {
        RefLife* life;
        int sceneLoad;
    };
    // For each hook that is called in every frame or step, the components that have it.
    enum HookList { FrameHooks, LateFrameHooks, PhysicsStepHooks };

    ~State();

    void Join(Component& component);
    void Leave(Component& component);
    void CallHooks(HookList list, void (Component::*hook)());
    void TellFailure(const std::string& who, const std::exception_ptr& failure);
    void Start(Component& component);
    void RunStarts();
    void RunRoutines(Wait::Kind pass);
    void RunLaterCalls();
    void RunPhase(FramePhase phase);
    void RemoveDoomed();
    void RememberGone(RefTarget& target);
    // Frees what was destroyed before the last scene load and is only held by other destroyed things.
    void ForgetGone(bool all);

    // Only components that run, by HookList.
    std::array<PlaceList<Component>, 3> hooks;
    std::vector<Ref<Component>> starting;
    std::vector<RoutineHandle> routines;
    std::vector<LaterCall> laterCalls;
    // How often each hook that runs in every frame has failed, by its line in the log.
    std::map<std::string, int> hookFailures;
    std::array<std::vector<std::function<void()>>, size_t(FramePhase::Count)> phases;
    std::vector<Ref<RefTarget>> doomed;
    // Whether Object::Remove is running.
    bool isRemoving = false;
    // Destroyed objects, kept to the end of the frame: hooks of theirs may still be running.
    std::vector<Ref<RefTarget>> justDestroyed;
    std::vector<Gone> gone;
    size_t goneLimit = 1000;
    int sceneLoads = 0;

    double now = 0;
    double unscaledNow = 0;
    float delta = 0;
    float unscaledDelta = 0;
    float scale = 1;
    float physicsDelta = 0.02f;
    float physicsRest = 0;
    int frameCount = 0;
    int pauseChange = -1;
    int focusChange = -1;
    bool quitRequested = false;
};

}  // namespace game
