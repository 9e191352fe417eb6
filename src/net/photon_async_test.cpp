#include "net/photon_async.h"

#include <gtest/gtest.h>

#include "net/async_operation.h"
#include "net/test_search.h"

namespace game {
namespace {

template <class E>
const E* FailureAs(const std::exception_ptr& failure) {
    try {
        if (failure) std::rethrow_exception(failure);
    } catch (const E& exception) {
        return &exception;
    } catch (...) {
    }
    return nullptr;
}

class PhotonAsyncTest : public testing::Test {
protected:
    template <class F>
    Task<> Start(Guest& guest, F operation) {
        return guest.Do([&](RoomClient&) { return operation(); });
    }
    Task<> Connect(Guest& guest) {
        return Start(guest, [] { return PhotonAsync::Connect("local:hub", 5055, "", "1.0"); });
    }
    bool IsQueueRunning(Guest& guest) {
        return guest.Do([](RoomClient& client) { return client.IsQueueRunning(); });
    }

    TestRegion region;
};

TEST_F(PhotonAsyncTest, OneRoundFromConnectToDisconnect) {
    Guest& alice = region.Add("alice");
    Guest& bob = region.Add("bob");
    ASSERT_TRUE(region.Succeeds(Connect(alice)));
    ASSERT_TRUE(region.Succeeds(Connect(bob)));
    ASSERT_TRUE(region.Succeeds(Start(alice, [&] { return PhotonAsync::CreateRoom("A", {}, {}, {}); })));
    EXPECT_TRUE(IsQueueRunning(alice));

    // A room that was joined keeps its messages until somebody wants them.
    ASSERT_TRUE(region.Succeeds(Start(bob, [] { return PhotonAsync::JoinRandomRoom({}, false); })));
    EXPECT_FALSE(IsQueueRunning(bob));
    bob.Do([](RoomClient& client) { client.SetQueueRunning(true); });
    ASSERT_TRUE(region.Succeeds(Start(bob, [] { return PhotonAsync::LeaveRoom(); })));
    ASSERT_TRUE(region.Succeeds(Start(bob, [] { return PhotonAsync::JoinRoom("A", {}, true); })));
    EXPECT_TRUE(IsQueueRunning(bob));

    // The end is heard of although the queue stands still.
    bob.Do([](RoomClient& client) { client.SetQueueRunning(false); });
    ASSERT_TRUE(region.Succeeds(Start(bob, [] { return PhotonAsync::Disconnect(); })));
    EXPECT_TRUE(Start(bob, [] { return PhotonAsync::Disconnect(); }).IsCompleted());
    EXPECT_TRUE(Start(bob, [] { return PhotonAsync::LeaveRoom(); }).IsCompleted());

    // No operation outlives its end.
    region.Frame();
    for (const char* name : {"AsyncConnect", "AsyncDisconnect", "AsyncJoinRoom", "AsyncLeaveRoom"})
        EXPECT_FALSE(bob.Do([&](RoomClient&) { return Object::FindByName(name); })) << name;
}

TEST_F(PhotonAsyncTest, RefusedRequestsHaveFailedAlready) {
    Guest& alice = region.Add("alice");
    const struct {
        const char* operation;
        Task<> (*start)();
    } cases[] = {
        {"CreateRoom", [] { return PhotonAsync::CreateRoom("A", {}, {}, {}); }},
        {"JoinRandomRoom", [] { return PhotonAsync::JoinRandomRoom({}, false); }},
        {"JoinRoom", [] { return PhotonAsync::JoinRoom("A", {}, false); }},
        {"Connect", [] { return PhotonAsync::Connect("local:hub", 5055, "", "1.0"); }},
        {"ConnectUsingSettings", [] { return PhotonAsync::ConnectUsingSettings("1.0"); }},
    };
    for (const auto& [operation, start] : cases) {
        if (std::string(operation) == "Connect") ASSERT_TRUE(region.Succeeds(Connect(alice)));
        const Task<> task = Start(alice, start);
        const auto* failure = FailureAs<PeerStateException>(task.Failure());
        ASSERT_TRUE(failure) << operation;
        EXPECT_STREQ(failure->Operation(), operation);
        EXPECT_EQ(failure->PeerState(), std::string(operation).starts_with("Connect")
                                            ? RoomPeerState::Connected
                                            : RoomPeerState::Disconnected);
        EXPECT_TRUE(IsQueueRunning(alice));
    }
    const Task<> rejoin = Start(alice, [] { return PhotonAsync::ReconnectAndRejoin(false); });
    EXPECT_TRUE(FailureAs<RejoinRefusedException>(rejoin.Failure()));
}

TEST_F(PhotonAsyncTest, TheServicesRefusalsKeepTheirCode) {
    Guest& alice = region.AddConnected("alice");
    Guest& bob = region.AddConnected("bob");
    ASSERT_TRUE(region.Succeeds(Start(alice, [] { return PhotonAsync::CreateRoom("A", {}, {}, {}); })));

    const Task<> create = Start(bob, [] { return PhotonAsync::CreateRoom("A", {}, {}, {}); });
    EXPECT_FALSE(region.Succeeds(create));
    EXPECT_EQ(FailureAs<CreateRoomFailedException>(create.Failure())->ReturnCode(),
              int16_t(RoomCode::NameExists));
    EXPECT_EQ(region.FailureOf(Start(bob, [] { return PhotonAsync::JoinRoom("B", {}, false); })),
              "JoinRoomFailedException: 32758 (There is no such room)");
    EXPECT_EQ(
        region.FailureOf(Start(bob, [] { return PhotonAsync::JoinRandomRoom({.maxPlayers = 7}, false); })),
        "JoinRoomFailedException: 32760 (No room matches)");
    EXPECT_TRUE(IsQueueRunning(bob));

    const Task<> lost =
        Start(region.Add("carol"), [] { return PhotonAsync::Connect("local:none", 5055, "", "1.0"); });
    EXPECT_FALSE(region.Succeeds(lost));
    const auto* failure = FailureAs<PhotonConnectionFailedException>(lost.Failure());
    EXPECT_EQ(failure->Cause(), DisconnectCause::Unreachable);
    EXPECT_EQ(failure->ServerAddress(), "local:none:5055");
}

TEST_F(PhotonAsyncTest, ALostPlayerComesBackAsHimself) {
    region.options.playerTimeToLive = 25000;
    Guest& alice = region.AddInRoom("alice");
    Guest& bob = region.AddInRoom("bob");
    const int number = bob.Do([](RoomClient& client) { return client.LocalPlayer().Number(); });
    region.network.Cut("bob");
    ASSERT_TRUE(region.Until([&] { return bob.Has("Disconnected"); }));
    region.network.Restore("bob");
    ASSERT_TRUE(region.Succeeds(Start(bob, [] { return PhotonAsync::ReconnectAndRejoin(false); })));
    EXPECT_EQ(bob.Do([](RoomClient& client) { return client.LocalPlayer().Number(); }), number);
    EXPECT_FALSE(IsQueueRunning(bob));
    EXPECT_FALSE(alice.Has("PlayerLeft"));
}

TEST_F(PhotonAsyncTest, OfTwoOutcomesAtOnceTheLaterCounts) {
    Guest& alice = region.Add("alice");
    using Callbacks = std::vector<std::pair<RoomCallback, RoomArguments>>;
    const std::pair<RoomCallback, RoomArguments> success{RoomCallback::ConnectedToMaster, {}};
    const std::pair<RoomCallback, RoomArguments> failure{RoomCallback::FailedToConnect,
                                                         {DisconnectCause::TimedOut}};
    for (const Callbacks& callbacks : {Callbacks{success, failure}, Callbacks{failure, success}}) {
        region.network.Close("hub");
        const Task<> task = Connect(alice);
        alice.Do([&](RoomClient& client) {
            for (const auto& [callback, arguments] : callbacks) client.RaiseCallback(callback, arguments);
        });
        EXPECT_FALSE(task.IsCompleted());
        EXPECT_EQ(region.Succeeds(task), callbacks.back().first == success.first);
        ASSERT_TRUE(region.Succeeds(Start(alice, [] { return PhotonAsync::Disconnect(); })));
    }
}

TEST(OperationCompletion, AFailureAlwaysHasAnException) {
    EXPECT_TRUE(OperationCompletion().Succeeded());
    EXPECT_THROW(OperationCompletion{std::exception_ptr()}, ArgumentNullException);
}

}  // namespace
}  // namespace game
