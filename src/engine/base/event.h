#pragma once

#include <algorithm>
#include <concepts>
#include <cstdint>
#include <cstring>
#include <functional>
#include <memory>
#include <vector>

#include "engine/base/ref.h"

namespace game {

// A callable with an identity, so that a listener can be found again and removed. Two actions are equal when
// they call the same operation of the same target; a lambda is equal to its own copies only.
//
// An action bound to a component, object or asset doesn't keep its memory, and does nothing once that is
// gone.
template <class... Args>
class Action {
public:
    Action() = default;
    Action(std::nullptr_t) {}

    template <class T, class Base>
        requires std::derived_from<T, Base>
    Action(T* target, void (Base::*method)(Args...)) : target(target) {
        static_assert(sizeof(method) <= sizeof(operation));
        std::memcpy(operation, &method, sizeof(method));
        if constexpr (std::derived_from<T, RefTarget>) {
            call = std::make_shared<Call>([watch = RefWatch(target->Life()), target, method](Args... args) {
                if (watch.IsPresent()) (target->*method)(std::forward<Args>(args)...);
            });
        } else {
            call = std::make_shared<Call>(
                [target, method](Args... args) { (target->*method)(std::forward<Args>(args)...); });
        }
    }

    template <class F>
        requires(std::invocable<F&, Args...> && !std::same_as<std::remove_cvref_t<F>, Action>)
    Action(F&& function) : call(std::make_shared<Call>(std::forward<F>(function))), target(call.get()) {}

    explicit operator bool() const { return call != nullptr; }
    // Does nothing when it is empty. What it calls may replace or clear the action meanwhile.
    void operator()(Args... args) const {
        if (const std::shared_ptr<Call> kept = call) (*kept)(std::forward<Args>(args)...);
    }
    bool operator==(const Action& other) const {
        return target == other.target && std::equal(operation, operation + 2, other.operation);
    }

private:
    using Call = std::function<void(Args...)>;

    std::shared_ptr<Call> call;
    const void* target = nullptr;
    uintptr_t operation[2] = {0, 0};
};

// An event (observer pattern): listeners run in the order added, synchronously, those that were there when
// the raise began. An exception goes to the raiser and skips the rest. One thread only.
//
//     dialog->Closed.Add(this, &Menu::OnClosed);
template <class... Args>
class Event {
public:
    using Listener = Action<Args...>;

    // Adds a listener. The same one may be added twice, and is then called twice.
    void Add(Listener listener) { Writable().push_back(std::move(listener)); }
    template <class T, class Base>
    void Add(T* target, void (Base::*method)(Args...)) {
        Add(Listener(target, method));
    }

    // Removes the last equal one; none is no error.
    void Remove(const Listener& listener) {
        if (!listeners) return;
        const auto found = std::find(listeners->rbegin(), listeners->rend(), listener);
        if (found == listeners->rend()) return;
        const auto place = listeners->rend() - found - 1;
        std::vector<Listener>& all = Writable();
        all.erase(all.begin() + place);
    }
    template <class T, class Base>
    void Remove(T* target, void (Base::*method)(Args...)) {
        Remove(Listener(target, method));
    }
    void Clear() { listeners = nullptr; }

    // A copy of the listeners, in order.
    std::vector<Listener> Listeners() const { return listeners ? *listeners : std::vector<Listener>(); }
    bool IsEmpty() const { return !listeners || listeners->empty(); }

    void operator()(Args... args) const {
        if (const auto kept = listeners) {
            for (const Listener& listener : *kept) listener(args...);
        }
    }

private:
    // The list to change. A raise in progress goes on with the old one (copy on write).
    std::vector<Listener>& Writable() {
        if (!listeners) listeners = std::make_shared<std::vector<Listener>>();
        if (listeners.use_count() > 1) listeners = std::make_shared<std::vector<Listener>>(*listeners);
        return *listeners;
    }

    std::shared_ptr<std::vector<Listener>> listeners;
};

}  // namespace game
