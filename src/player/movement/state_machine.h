#pragma once

#include <memory>
#include <vector>

namespace game::Player {

// A state of a StateMachine, and its hooks. T is the kind of number that names states. What a state knows stays
// from one visit to the next.
template <class T>
class State {
public:
    virtual ~State() = default;

    T Id{};
    // When the state began, on its own clock.
    float EnterTime = 0;
    float TimeInState() const { return Time() - EnterTime; }

    virtual void Exit() { OnExit(); }
    virtual void Enter() {
        EnterTime = Time();
        OnEnter();
    }
    virtual void PostTick() { OnPostUpdate(); }
    virtual void Tick() {
        OnUpdate();
        OnUpdateDone();
    }

protected:
    float Time() const { return GetTime(); }
    virtual float GetTime() const { return -1; }

    // The state begins: the machine's Previous is the state before.
    virtual void OnEnter() {}
    // The state ends: the machine's Current is the next one already.
    virtual void OnExit() {}
    // Called once each step, before the owner acts. It may change the state; what stands behind that call still
    // runs, and so does OnUpdateDone.
    virtual void OnUpdate() {}
    virtual void OnUpdateDone() {}
    // Called after the owner has acted. A state that was entered in this step begins with this one.
    virtual void OnPostUpdate() {}
};

// Some states, one of which is on. How a state is found, and which is the first, is up to the derived class.
template <class T>
class StateMachine {
public:
    virtual ~StateMachine() = default;

    std::vector<std::unique_ptr<State<T>>> States;
    State<T>* Current = nullptr;
    // The state before; none before the first change.
    State<T>* Previous = nullptr;

    // The state of that id, if there is one.
    virtual State<T>* GetState(T id) const { return nullptr; }
    // Leaves the present state and enters the other one. The same one is left and entered as well.
    virtual void ChangeState(T id) {}
    virtual void Tick() {
        if (Current) Current->Tick();
    }
    virtual void PostTick() {
        if (Current) Current->PostTick();
    }
};

}  // namespace game::Player
