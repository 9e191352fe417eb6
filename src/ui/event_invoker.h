#pragma once

#include <exception>

#include "core/log/profiler_sampler.h"
#include "engine/base/event.h"

namespace game {

// Raises events that tell who sends them. A listener that fails doesn't keep the others from hearing of it.
// Where nobody needs the sender, take a Signal.
class EventInvoker {
public:
    // Calls the listeners of this moment, in their order, on this thread. Failures are logged.
    template <class T>
    static void Invoke(const Event<const Ref<RefTarget>&, const T&>& event, const Ref<RefTarget>& sender,
                       const T& args) {
        sampler.BeginSample("EventExecution");
        for (const auto& listener : event.Listeners()) {
            sampler.BeginSample(listener);
            try {
                listener(sender, args);
            } catch (...) {
                LogFailure(std::current_exception());
            }
            sampler.EndSample();
        }
        sampler.EndSample();
    }

private:
    static constexpr ProfilerSampler sampler = ProfilerSampler::Create("EventInvoker");
    static void LogFailure(const std::exception_ptr& failure);
};

}  // namespace game
