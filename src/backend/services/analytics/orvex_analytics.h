#pragma once

#include <cstdint>
#include <deque>
#include <functional>
#include <memory>
#include <string>

#include "backend/rpc/service.h"
#include "engine/base/mutex.h"

namespace game {

class AnalyticsRemoteService;
class RpcClient;

struct AnalyticEvent {
    std::string Category;
    std::string Event;
    int32_t Value = 0;
    // Whether the value is added to a counter; if not, it stands for itself.
    bool Increment = false;
};

// Tells the back end what players do. Events wait here, also between sessions, and leave a few at a time.
class OrvexAnalytics : public OrvexService<OrvexAnalytics> {
public:
    // A request carries one more at most.
    static constexpr int MaxEventsPerRequest = 20;

    OrvexAnalytics(RpcClient& client, std::function<bool()> isConnected);
    ~OrvexAnalytics() override;

    // Events may be sent from any thread; that never waits for the network.
    void SendEventInc(const std::string& category, const std::string& event, int32_t count);
    void SendEventValue(const std::string& category, const std::string& event, int32_t value);
    int32_t QueuedEvents() const;

    // The job: sends one batch. One that fails is lost.
    void ProcessQueue();

    void Load() override {}

private:
    void Add(AnalyticEvent event);

    const std::unique_ptr<AnalyticsRemoteService> remote;
    const std::function<bool()> isConnected;
    mutable Mutex mutex;
    std::deque<AnalyticEvent> queue GUARDED_BY(mutex);
};

}  // namespace game
