#include "backend/rpc/rpc_events.h"

#include <algorithm>

#include "backend/rpc/logger.h"
#include "engine/base/error.h"
#include "engine/base/type_name.h"

namespace game {

namespace {

std::string EndPoint(std::string_view listenerName, const std::string& eventName) {
    return "_listenerName: " + std::string(listenerName) + ", _eventName: " + eventName;
}

}  // namespace

void RpcEvents::Add(ServerEvent event) {
    const Lock lock(mutex);
    waiting.push_back(std::move(event));
    changed.WakeOne();
}

void RpcEvents::AddListener(const std::shared_ptr<RpcEventListener>& listener) {
    auto registration = std::make_shared<Registration>();
    registration->listener = listener;
    registration->listenerName = listener->ListenerName();
    registration->methods = listener->EventMethods();
    const std::vector<EventMethod>& methods = registration->methods;
    for (auto method = methods.begin(); method != methods.end(); ++method) {
        const auto same = [&](const EventMethod& other) { return other.name == method->name; };
        if (std::any_of(methods.begin(), method, same)) {
            throw InvalidOperationException("Duplicate event " +
                                            EndPoint(registration->listenerName, method->name));
        }
    }
    {
        const Lock lock(mutex);
        const auto same = [&](const auto& other) { return other->listener == listener; };
        if (std::none_of(registrations.begin(), registrations.end(), same)) {
            registrations.push_back(std::move(registration));
            return;
        }
    }
    const RpcEventListener& twice = *listener;
    Logger::Error("RpcEvents.AddListener failed " + ShortTypeName(typeid(twice)));
}

void RpcEvents::RemoveListener(const std::shared_ptr<RpcEventListener>& listener) {
    const Lock lock(mutex);
    std::erase_if(registrations,
                  [&](const auto& registration) { return registration->listener == listener; });
}

void RpcEvents::SetProcessing(bool on) {
    const Lock lock(mutex);
    processing = on;
    changed.WakeOne();
}

void RpcEvents::Run() {
    Lock lock(mutex);
    for (;;) {
        while (!stopped && (!processing || waiting.empty())) changed.Wait(lock);
        if (stopped) return;
        const ServerEvent event = std::move(waiting.front());
        waiting.pop_front();
        lock.Release();
        Deliver(event);
        lock.Take();
    }
}

void RpcEvents::Stop() {
    const Lock lock(mutex);
    stopped = true;
    changed.WakeOne();
}

void RpcEvents::Deliver(const ServerEvent& event) {
    if (Logger::LogDebug()) Logger::Debug("Process event " + event.listenerName + "." + event.eventName);
    std::vector<std::shared_ptr<const Registration>> listening;
    {
        const Lock lock(mutex);
        listening = registrations;
    }
    for (const auto& registration : listening) {
        if (registration->listenerName != event.listenerName) continue;
        for (const EventMethod& method : registration->methods) {
            if (method.name == event.eventName) Execute(method, event);
        }
    }
}

void RpcEvents::Execute(const EventMethod& method, const ServerEvent& event) {
    if (int(event.params.size()) != method.paramCount) {
        return Logger::Error("Can't process event " + EndPoint(event.listenerName, event.eventName) +
                             ", incorrect arguments size. Expect " + std::to_string(method.paramCount) +
                             ", received " + std::to_string(event.params.size()));
    }
    std::function<void()> call;
    try {
        call = method.decode(event.params);
    } catch (...) {
        return Logger::Error("Can't parse event parameter types, " +
                             DescribeFailure(std::current_exception()));
    }
    try {
        call();
    } catch (...) {
        Logger::Error("Event invocation failed, " + DescribeFailure(std::current_exception()));
    }
}

}  // namespace game
