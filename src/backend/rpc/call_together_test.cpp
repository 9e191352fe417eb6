/*
 * Checks that CallTogether runs its calls side by side, and that a failure comes out only after
 * the other calls have ended. Semaphores prove the first, a call that sleeps the second.
 */
#include "backend/rpc/call_together.h"

#include <gtest/gtest.h>

#include <chrono>
#include <semaphore>
#include <string>
#include <thread>

#include "engine/base/client.h"
#include "engine/base/error.h"

namespace game {
namespace {

TEST(CallTogetherTest, NoCallWaitsForTheEndOfAnother) {
    Client client;
    Client::Scope scope(client);
    const std::chrono::seconds longest(10);
    std::binary_semaphore firstRuns(0), secondRuns(0);
    const auto [number, text] = CallTogether(
        [&] {
            firstRuns.release();
            // Run one after the other, this call would wait ten seconds in vain and give 0, as the
            // second one hasn't released its semaphore yet.
            return secondRuns.try_acquire_for(longest) ? 5 : 0;
        },
        [&] {
            secondRuns.release();
            return std::string(firstRuns.try_acquire_for(longest) ? "both" : "one");
        });
    EXPECT_EQ(number, 5);
    EXPECT_EQ(text, "both");
}

TEST(CallTogetherTest, TheFirstFailureIsThrownOnceAllHaveEnded) {
    Client client;
    Client::Scope scope(client);
    const auto failing = [](const char* message) {
        return [message]() -> int { throw InvalidOperationException(message); };
    };
    bool hasEnded = false;
    const auto slow = [&] {
        std::this_thread::sleep_for(std::chrono::milliseconds(20));
        return hasEnded = true;
    };
    try {
        // The slow call outlasts the failing ones, so hasEnded is still false if the exception
        // gets out too early.
        CallTogether(failing("first"), failing("second"), slow);
        FAIL();
    } catch (const InvalidOperationException& error) {
        EXPECT_EQ(error.Message(), "first");
    }
    EXPECT_TRUE(hasEnded);
}

}  // namespace
}  // namespace game
