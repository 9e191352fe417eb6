#include <gtest/gtest.h>

#include <latch>
#include <thread>

#include "engine/base/event.h"
#include "engine/base/log.h"
#include "engine/base/main_queue.h"
#include "engine/base/task.h"
#include "engine/base/type_name.h"

namespace game {
namespace {

struct Door : RefTarget {
    int opened = 0;
    void Open() { ++opened; }
    void Destroy() { MarkMissing(); }
    Task<int> OpenLater(Task<int> key) {
        const int turns = co_await key;
        opened += turns;
        co_return opened;
    }
};

TEST(RefTest, ReadsAsMissingButKeepsTheMemory) {
    Ref<Door> door = MakeRef<Door>();
    Ref<Door> other = door;
    door->Open();
    door->Destroy();
    EXPECT_FALSE(other);
    EXPECT_EQ(other, nullptr);
    EXPECT_EQ(other.Kept()->opened, 1);
    try {
        other->Open();
        FAIL();
    } catch (const NullReferenceException& error) {
        EXPECT_EQ(error.Message(), "Door has been destroyed");
    }
    EXPECT_THROW(Ref<Door>()->Open(), NullReferenceException);
}

TEST(EventTest, RemovesByTargetAndOperationAndSkipsWhatIsGone) {
    Event<> event;
    Ref<Door> door = MakeRef<Door>();
    Ref<Door> broken = MakeRef<Door>();
    event.Add(door.Get(), &Door::Open);
    event.Add(door.Get(), &Door::Open);
    event.Add(broken.Get(), &Door::Open);
    event.Remove(door.Get(), &Door::Open);
    broken->Destroy();
    event();
    EXPECT_EQ(door->opened, 1);
    EXPECT_EQ(broken.Kept()->opened, 0);
}

TEST(ClientTest, EachClientHasItsOwnVariables) {
    static constinit ClientLocal<int> counter;
    Client first, second;
    {
        Client::Scope scope(first);
        ++*counter;
        std::thread other([&] {
            Client::Scope scope(first);
            ++*counter;
        });
        other.join();
        Task<int> task = Task<int>::Run([] { return ++*counter; });
        EXPECT_EQ(task.Result(), 3);
    }
    Client::Scope scope(second);
    EXPECT_EQ(*counter, 0);
}

TEST(ClientTest, WorkThatWaitsNeverKeepsOtherWorkFromStarting) {
    Client client;
    Client::Scope scope(client);
    std::latch all(40);
    std::vector<Task<>> tasks;
    for (int i = 0; i < 40; ++i) tasks.push_back(Task<>::Run([&] { all.arrive_and_wait(); }));
    for (const Task<>& task : tasks) EXPECT_TRUE(task.WaitFor(20000));
}

TEST(ClientTest, WorkThatIsStartedWhileTheClientEndsIsDone) {
    std::latch ending(1);
    std::atomic<int> done = 0;
    {
        Client client;
        Client::Scope scope(client);
        client.AtEnd([&] { ending.count_down(); });
        client.RunWorker([&] {
            ending.wait();
            for (int i = 0; i < 40; ++i) client.RunWorker([&] { ++done; });
        });
    }
    EXPECT_EQ(done, 40);
}

TEST(TaskTest, GoesOnOnTheMainThreadAfterEarlierPosts) {
    Client client;
    Client::Scope scope(client);
    TaskSource<int> key;
    Ref<Door> door = MakeRef<Door>();
    Task<int> opening = door->OpenLater(key.GetTask());
    RefWatch watch(door->Life());
    door = nullptr;
    EXPECT_TRUE(watch.IsPresent()) << "the running task keeps its component";

    std::vector<int> order;
    client.Queue().Post([&] { order.push_back(opening.IsCompleted() ? 1 : 0); });
    std::thread([&] { key.SetResult(2); }).join();
    EXPECT_FALSE(opening.IsCompleted());
    client.Queue().Run();
    EXPECT_EQ(order, std::vector<int>{0});
    EXPECT_EQ(opening.Result(), 2);
    EXPECT_FALSE(watch.IsPresent());
    EXPECT_FALSE(key.SetResult(3));
}

Task<> NoteAfter(Task<> work, std::vector<int>& order) {
    co_await work;
    order.push_back(2);
}

TEST(TaskTest, WhatAWorkerPostsComesBeforeWhoeverAwaitsIt) {
    Client client;
    Client::Scope scope(client);
    std::vector<int> order;
    const Task<> work = Task<>::Run([&] { client.Queue().Post([&] { order.push_back(1); }); });
    work.Wait();
    Task<> first = NoteAfter(work, order);
    EXPECT_EQ(order, std::vector<int>());
    client.Queue().Run();
    EXPECT_EQ(order, (std::vector<int>{1, 2}));
    // From then on it is like any finished task.
    Task<> second = NoteAfter(work, order);
    EXPECT_TRUE(second.IsCompleted());
}

Task<> FailAfter(Task<int> wait) {
    co_await wait;
    throw InvalidOperationException("stuck");
}

TEST(TaskTest, FailuresReachTheWaiterOrTheLog) {
    Client client;
    Client::Scope scope(client);
    CapturedLog log;
    TaskSource<int> source;
    {
        Task<> handled = FailAfter(source.GetTask());
        FailAfter(source.GetTask());
        source.SetResult(1);
        client.Queue().Run();
        EXPECT_THROW(handled.Result(), InvalidOperationException);
    }
    EXPECT_EQ(log.Text(), "error [Task] Unhandled InvalidOperationException: stuck\n");
}

struct Courier : RefTarget {
    Task<> Deliver() {
        throw InvalidOperationException("lost");
        co_return;
    }
};
TEST(TaskTest, AFailureSaysWhoseItIs) {
    Client client;
    Client::Scope scope(client);
    CapturedLog log;
    MakeRef<Courier>()->Deliver();
    EXPECT_EQ(log.Text(), "error [Courier] Unhandled InvalidOperationException: lost\n");
}

TEST(TaskTest, AClientThatEndsFreesWhatStillWaits) {
    TaskSource<int> never;
    std::string log;
    {
        Client client;
        Client::Scope scope(client);
        Log::SetListener([&](LogLevel, std::string_view, std::string_view text) { log += text; });
        FailAfter(never.GetTask());
        // Whoever waits for this doesn't hear of it any more.
        TaskSource<int> late;
        FailAfter(late.GetTask());
        late.SetFailure(InvalidOperationException("late"));
    }
    never.SetResult(1);
    EXPECT_EQ(log, "");
}

TEST(TypeNameTest, LeavesOutTheRootNamespace) {
    EXPECT_EQ(ShortTypeName<Ref<InvalidOperationException>>(), "Ref<InvalidOperationException>");
    EXPECT_EQ(FullTypeName<Client::Scope>(), "Client.Scope");
    EXPECT_EQ(ShortTypeName<Client::Scope>(), "Scope");
}

}  // namespace
}  // namespace game
