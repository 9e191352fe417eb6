/*
 * Checks how launch notifications are read, and then runs the started client against a
 * ScriptedPeer in the place of the back end. The fixture sets the port and the launch text before
 * it calls Init, so each of its tests begins with a started client and a pending notification. The
 * later tests step the loop by hand to see what the dispatcher does in a single frame.
 */
#include "core/backend/backend_engine_bridge.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "backend/rpc/logger.h"
#include "backend/rpc/orvex_player_api.h"
#include "backend/rpc/scripted_peer.h"
#include "backend/rpc/tcp_socket.h"
#include "core/backend/backend_main_thread_dispatcher.h"
#include "core/backend/test_answers.h"
#include "engine/assets/device_info.h"
#include "engine/base/log.h"
#include "engine/objects/loop.h"
#include "engine/objects/object.h"

namespace game {
namespace {

TEST(OrvexNotificationTest, OnlyARealOneIsRead) {
    // A field nobody knows is ignored, and the friend's id, which is absent, stays empty.
    const auto invite = OrvexNotification::FromJson(R"({"orvexType": 3, "orvexLobbyId": "l1", "more": [1]})");
    ASSERT_TRUE(invite);
    EXPECT_TRUE(invite->IsLobbyInvite());
    EXPECT_EQ(invite->LobbyId, "l1");
    EXPECT_EQ(invite->FriendId, "");
    Client client;
    Client::Scope scope(client);
    CapturedLog log;
    // In turn: no text, broken JSON, a list, a type given as text, and a good type with an id that
    // is an object.
    for (const char* text :
         {"", "{", "[]", R"({"orvexType": "3"})", R"({"orvexType": 5, "orvexFriendId": {"a": 1}})"}) {
        EXPECT_FALSE(OrvexNotification::FromJson(text)) << text;
    }
}

class BackendEngineBridgeTest : public testing::Test {
protected:
    BackendEngineBridgeTest() {
        // Address belongs to the current client. The members, scope among them, are constructed
        // before this body runs, so this sets the port of the fixture's own client.
        BackendEngineBridge::Address->Port = peer.Port();
        DeviceInfo::Current().launchData = R"({"orvexType": 5, "orvexFriendId": "f1"})";
        BackendEngineBridge::Init();
    }

    ScriptedPeer peer;
    Client client;
    Client::Scope scope{client};
    CapturedLog log;
};

TEST_F(BackendEngineBridgeTest, StartsTheClientOnceAndGivesTheNotificationOnce) {
    EXPECT_FALSE(OrvexPlayerApi::Instance().GameId().empty());
    EXPECT_THROW(BackendEngineBridge::Init(), OrvexException);
    EXPECT_TRUE(BackendEngineBridge::HasPendingNotification());
    EXPECT_EQ(BackendEngineBridge::TakePendingNotification()->FriendId, "f1");
    EXPECT_FALSE(BackendEngineBridge::TakePendingNotification());
    // Removing the dispatcher object is enough to end the API.
    Object::DestroyNow(Object::FindByName("OrvexEngineApi"));
    EXPECT_FALSE(OrvexPlayerApi::IsInitialized());
}

TEST_F(BackendEngineBridgeTest, FailuresOfOtherThreadsComeOneInEachFrame) {
    // Waiting for the job puts both failures into the queue before the first frame, in a known
    // order.
    OrvexPlayerApi::Instance()
        .Async([] {
            Logger::Exception(std::make_exception_ptr(InvalidOperationException("first")));
            Logger::Exception(std::make_exception_ptr(SocketException("second")));
        })
        .Wait();
    EXPECT_EQ(log.Count("first"), 0);
    ASSERT_TRUE(Loop::StepUntil([&] { return log.Count("first") == 1; }));
    // The frame that brought out the first failure must have left the second in the queue.
    EXPECT_EQ(log.Count("second"), 0);
    Loop::Step(0.01f);
    EXPECT_EQ(log.Count("second"), 1);
}

TEST_F(BackendEngineBridgeTest, PausingTellsTheBackEndWithoutWaitingForIt) {
    const auto step = [&](bool paused) {
        Loop::Pause(paused);
        const auto start = std::chrono::steady_clock::now();
        Loop::Step(0.01f);
        // OnPause waits at most 300 milliseconds for its call, so 3 seconds leave ample room on a
        // slow machine.
        EXPECT_LT(std::chrono::steady_clock::now() - start, std::chrono::seconds(3));
    };
    const auto wasCalled = [&](const char* call) {
        // The call reaches the peer on its own time, so it is waited for and not looked up once.
        return peer.WaitUntil([&] { return testing::Value(peer.Calls(), testing::Contains(call)); });
    };
    // Nobody has signed in, so the API isn't connected and ready and OnPause returns before any
    // call.
    step(true);
    EXPECT_TRUE(peer.Calls().empty());
    peer.Answer("TestAuthRemoteService.auth", [](const auto&, auto& response) {
        schema::rpc::String ticket;
        ticket.set_value("ticket");
        response.mutable_return_()->set_one(ticket.SerializeAsString());
    });
    // An empty value is an empty message, an empty list or 0.
    peer.AnswerOthers([](const auto&, auto& response) { response.mutable_return_(); });
    OrvexPlayerApi::Instance().SignInAsync(std::make_shared<TokenCredential>("me")).Result();
    // The peer still notes calls but answers none, which makes the next pause use up its whole
    // waiting time.
    peer.SetSilent(true);
    step(true);
    EXPECT_TRUE(wasCalled("PlayerRemoteService.setAwayStatus"));
    step(false);
    EXPECT_TRUE(wasCalled("PlayerRemoteService.setOnlineStatus"));
    // The calls end with the connection, which is no error.
    peer.Cut();
    // Two calls were left open, one for away and one for online, and each ends with its own info
    // line.
    ASSERT_TRUE(StepUntilAnswered([&] { return log.Count("info [Orvex] ConnectionFailedException") == 2; }));
    EXPECT_EQ(log.Count("error"), 0) << log.Text();
}

}  // namespace
}  // namespace game
