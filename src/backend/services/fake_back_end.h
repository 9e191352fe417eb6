#pragma once

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <map>
#include <string>
#include <vector>

#include "backend/rpc/log_lines.h"
#include "backend/rpc/orvex_player_api.h"
#include "backend/rpc/remote_event.h"
#include "backend/rpc/rpc_service.h"
#include "engine/base/main_queue.h"
#include "engine/base/mutex.h"

namespace game {

// A scripted back end for tests of the services. It reads the tables by which they call it, and pushes
// events.
class FakeBackEnd : public RpcClient {
public:
    // What a method does from now on, on the caller's thread. Without that it gives nothing.
    //
    //     backEnd.Answer(&PlayerRemoteService::SetPlayerName, [&](const std::string& name) { ... });
    template <class Remote, class Signature, class Method>
    void Answer(RpcMethod<Signature> Remote::* method, Method answer) {
        const auto table = std::make_shared<Remote>(nullptr);
        const Lock lock(mutex);
        answers[(table.get()->*method).Name()] = [table, method,
                                                  answer](const std::vector<BinaryValue>& params) {
            return (table.get()->*method).Answer(params, answer);
        };
    }

    // Delivers an event on this thread, like the connection's event thread. What a handler throws comes out.
    template <class Listener, class... Params>
    void Push(RemoteEvent<void(Params...)> Listener::* event, const std::type_identity_t<Params>&... params) {
        const Listener table;
        for (const std::shared_ptr<RpcEventListener>& listener : listeners) {
            if (listener->ListenerName() != table.ListenerName()) continue;
            for (const EventMethod& method : listener->EventMethods()) {
                if (method.name == (table.*event).Name()) method.decode((table.*event).Encode(params...))();
            }
        }
    }

    // The methods called since the last time, in order.
    std::vector<std::string> TakeCalls() {
        const Lock lock(mutex);
        return std::exchange(calls, {});
    }

    BinaryValue Call(std::string_view, std::string_view method, std::vector<BinaryValue> params,
                     const CancellationToken&) override {
        std::function<BinaryValue(const std::vector<BinaryValue>&)> answer;
        {
            const Lock lock(mutex);
            calls.emplace_back(method);
            const auto found = answers.find(std::string(method));
            if (found != answers.end()) answer = found->second;
        }
        return answer ? answer(params) : BinaryValue::Null();
    }
    void AddEventListener(const std::shared_ptr<RpcEventListener>& listener) override {
        listeners.push_back(listener);
    }
    void RemoveEventListener(const std::shared_ptr<RpcEventListener>& listener) override {
        std::erase(listeners, listener);
    }

private:
    Mutex mutex;
    std::vector<std::string> calls GUARDED_BY(mutex);
    std::map<std::string, std::function<BinaryValue(const std::vector<BinaryValue>&)>> answers
        GUARDED_BY(mutex);
    std::vector<std::shared_ptr<RpcEventListener>> listeners;
};

// A client with a player API whose services talk to the fake.
class ServiceTest : public testing::Test {
protected:
    ServiceTest() {
        Logger::SetStream(log);
        OrvexPlayerApi::Init("game", "1.0", Platform::Android);
    }

    // What a test has scripted may read what it holds.
    void TearDown() override { client.WaitForWorkers(); }

    template <class S, class... Args>
    Ref<S> Add(Args&&... args) {
        return OrvexPlayerApi::Instance().AddService<S>(backEnd, std::forward<Args>(args)...);
    }
    // The texts that listeners have noted, after everything that is posted has run.
    std::vector<std::string> Heard() {
        client.Queue().Run();
        return std::exchange(heard, {});
    }

    const std::shared_ptr<LogLines> log = std::make_shared<LogLines>();
    FakeBackEnd backEnd;
    Client client;
    Client::Scope scope{client};
    std::vector<std::string> heard;
};

}  // namespace game
