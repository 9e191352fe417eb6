/*
 * Follows 45 events through OrvexAnalytics and a fake back end that can refuse: none leave without
 * a connection, then come a batch of 21, a lost one of 21 and the last 3.
 */
#include "backend/services/analytics/orvex_analytics.h"

#include "backend/rpc/connection_error.h"
#include "backend/rpc/remote/analytics_remote_service.h"
#include "backend/services/fake_back_end.h"

namespace game {
namespace {

using testing::IsEmpty;
using AnalyticsTest = ServiceTest;

TEST_F(AnalyticsTest, EventsLeaveInBatchesWhileConnected) {
    std::vector<schema::analytics::UserEvent> sent;
    bool refuse = false;
    backEnd.Answer(&AnalyticsRemoteService::Event,
                   [&](const std::vector<schema::analytics::UserEvent>& events) {
                       if (refuse) throw ConnectionFailedException();
                       sent = events;
                   });
    bool isConnected = false;
    const Ref<OrvexAnalytics> analytics = Add<OrvexAnalytics>([&] { return isConnected; });
    // The count equals the event's place in the queue, so the values tell which events a batch
    // held.
    for (int i = 0; i < 44; i++) analytics->SendEventInc("match", "kill", i);
    analytics->SendEventValue("match", "kill", 44);
    analytics->ProcessQueue();
    EXPECT_EQ(analytics->QueuedEvents(), 45);

    isConnected = true;
    analytics->ProcessQueue();
    EXPECT_EQ(sent.size(), 21u);
    EXPECT_EQ(sent[20].value(), 20);
    EXPECT_TRUE(sent[20].increment());
    // A batch that fails is lost; the next one isn't.
    refuse = true;
    // Takes events 21 to 41 out of the queue and loses them.
    analytics->ProcessQueue();
    refuse = false;
    analytics->ProcessQueue();
    // 45 less two batches of 21 leaves 42, 43 and 44; the last came from SendEventValue and so
    // isn't an increment.
    ASSERT_EQ(sent.size(), 3u);
    EXPECT_EQ(sent[2].value(), 44);
    EXPECT_FALSE(sent[2].increment());
    // Forgets the calls so far, so that the check below sees only what an empty queue causes: no
    // request.
    backEnd.TakeCalls();
    analytics->ProcessQueue();
    EXPECT_THAT(backEnd.TakeCalls(), IsEmpty());
}

}  // namespace
}  // namespace game
