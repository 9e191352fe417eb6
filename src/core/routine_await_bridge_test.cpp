/*
 * Awaits routines of known length from tasks and steps the loop by hand to see in which frame each
 * task goes on. Other cases cover a failing routine, a result that is read too early, and a client
 * that ends first.
 */
#include "core/routine_await_bridge.h"

#include <gtest/gtest.h>

#include "engine/base/client.h"
#include "engine/base/error.h"
#include "engine/base/log.h"
#include "engine/base/task.h"
#include "engine/objects/loop.h"
#include "engine/objects/scene.h"

namespace game {
namespace {

// Waits the given number of frames, then throws if it was given a failure text.
Routine Frames(int count, std::string failure = "") {
    for (int i = 0; i < count; ++i) co_yield nullptr;
    if (!failure.empty()) throw FormatException(failure);
}

Task<int> After(Routine routine, int result) {
    // The move is needed: the await operator takes only an rvalue, as the routine is handed over
    // to the host.
    co_await std::move(routine);
    co_return result;
}

class RoutineAwaitBridgeTest : public testing::Test {
protected:
    Client client;
    Client::Scope scope{client};
    CapturedLog log;
};

TEST_F(RoutineAwaitBridgeTest, TheTaskGoesOnInTheFrameThatEndsTheRoutine) {
    const Task<int> atOnce = After(Frames(0), 1);
    const Task<int> slow = After(Frames(3), 2);
    const Task<int> quick = After(Frames(2), 3);
    // Without a frame to wait for, the task ends before the first step.
    EXPECT_EQ(atOnce.Result(), 1);
    Scenes::SetReader([](const std::string&) { return true; });
    // The routines have to survive this scene load, which they do because their host does.
    Scenes::Load("next");
    Loop::Step(0.01f);
    EXPECT_FALSE(quick.IsCompleted());
    Loop::Step(0.01f);
    // The first yield was reached when the task began, so a routine of 2 frames ends in the second
    // step and one of 3 in the third.
    EXPECT_EQ(quick.Result(), 3);
    EXPECT_FALSE(slow.IsCompleted());
    Loop::Step(0.01f);
    EXPECT_EQ(slow.Result(), 2);
}

TEST_F(RoutineAwaitBridgeTest, AFailureIsThrownAtTheAwait) {
    const Task<int> task = After(Frames(1, "no dialog"), 1);
    Loop::Step(0.01f);
    ASSERT_TRUE(task.IsCompleted());
    EXPECT_THROW(task.Result(), FormatException);
    // The failure belongs to the task alone; the host's routine ends normally and nothing is
    // logged.
    EXPECT_EQ(log.Text(), "");
}

TEST_F(RoutineAwaitBridgeTest, TheResultCantBeReadEarly) {
    const RoutineAwaiter awaiter = RoutineAwaitBridge::GetAwaiter(Frames(1));
    EXPECT_THROW(awaiter.GetResult(), InvalidOperationException);
    Loop::Step(0.01f);
    awaiter.GetResult();
}

TEST_F(RoutineAwaitBridgeTest, AClientMayEndWhileATaskWaits) {
    // The routine is still waiting when the fixture destroys the client, and that must pass
    // without trouble.
    After(Frames(1000), 1);
    Loop::Step(0.01f);
}

}  // namespace
}  // namespace game
