/*
 * Gathers events in a queue and hands them to the back end in batches. SendEventInc and
 * SendEventValue differ only in the Increment flag and append through Add; each ProcessQueue call
 * takes one batch from the front, so the oldest events leave first. The mutex guards the queue
 * alone.
 */
#include "backend/services/analytics/orvex_analytics.h"

#include "backend/rpc/connection_error.h"
#include "backend/rpc/logger.h"
#include "backend/rpc/remote/analytics_remote_service.h"

namespace game {

OrvexAnalytics::OrvexAnalytics(RpcClient& client, std::function<bool()> isConnected)
    : remote(std::make_unique<AnalyticsRemoteService>(&client)), isConnected(std::move(isConnected)) {}

OrvexAnalytics::~OrvexAnalytics() = default;

void OrvexAnalytics::SendEventInc(const std::string& category, const std::string& event, int32_t count) {
    Add({category, event, count, true});
}

void OrvexAnalytics::SendEventValue(const std::string& category, const std::string& event, int32_t value) {
    Add({category, event, value, false});
}

void OrvexAnalytics::Add(AnalyticEvent event) {
    const Lock lock(mutex);
    queue.push_back(std::move(event));
}

int32_t OrvexAnalytics::QueuedEvents() const {
    const Lock lock(mutex);
    return int32_t(queue.size());
}

void OrvexAnalytics::ProcessQueue() {
    // Checked before anything is taken out, so events stay queued while there is no connection.
    if (!isConnected()) return;
    std::vector<schema::analytics::UserEvent> batch;
    {
        // Held only while the batch is moved out; the request below runs without it.
        const Lock lock(mutex);
        // The size is checked before the append: at 20 one more still goes in, so a full batch has
        // 21.
        while (!queue.empty() && batch.size() <= MaxEventsPerRequest) {
            schema::analytics::UserEvent& event = batch.emplace_back();
            event.set_category(queue.front().Category);
            event.set_event(queue.front().Event);
            event.set_value(queue.front().Value);
            event.set_increment(queue.front().Increment);
            queue.pop_front();
        }
    }
    if (batch.empty()) return;
    // The batch has left the queue by now and isn't put back. Failures end in the debug log, so
    // the next call can go on.
    try {
        remote->Event(batch);
        if (Logger::LogDebug()) {
            Logger::Debug(std::to_string(batch.size()) + " events were successfully sent!");
        }
    } catch (const ConnectionFailedException&) {
        Logger::Debug("Orvex isn't connected. Send via RPC failed.");
    } catch (const std::exception& failure) {
        Logger::Debug(failure.what());
    }
}

}  // namespace game
