/*
 * Tests the registered services over a real local connection to a scripted peer. The sign-in tests
 * set the temporary path, call Init with the registering function, point the api at the peer and
 * only then connect. They check that loading reaches the peer, that the jobs run on their own, and
 * that a sign-in broken off at different points can be repeated.
 */
#include "backend/services/player_services.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "backend/rpc/client_service.h"
#include "backend/rpc/orvex_game_server_api.h"
#include "backend/rpc/orvex_player_api.h"
#include "backend/rpc/scripted_peer.h"
#include "backend/services/analytics/orvex_analytics.h"
#include "backend/services/marketplace/orvex_marketplace_service.h"
#include "backend/services/player/orvex_avatar_service.h"

namespace game {
namespace {

using testing::Contains;

// A real connection to a back end whose every answer is an empty value.
class PlayerServicesTest : public testing::Test {
protected:
    PlayerServicesTest() {
        // Touching the field marks it as present although it stays empty.
        peer.AnswerOthers([](const auto&, auto& response) { response.mutable_return_(); });
        peer.Answer("TestAuthRemoteService.auth", [](const auto&, auto& response) {
            schema::rpc::String ticket;
            ticket.set_value("ticket");
            response.mutable_return_()->set_one(ticket.SerializeAsString());
        });
    }
    void Direct(OrvexApi& api) {
        api.Dns = "127.0.0.1";
        api.Port = peer.Port();
        // A short interval, so that queued avatars and events go out soon.
        api.JobIntervalMilliseconds = 5;
    }
    bool IsCalled(const std::string& call) {
        // Jobs send their calls at a later time, so this waits for the call instead of looking
        // once.
        return peer.WaitUntil([&] { return std::ranges::count(peer.Calls(), call) > 0; });
    }

    // Members are destroyed in reverse order: the scope ends first, then the client, and the peer
    // goes last.
    ScriptedPeer peer;
    Client client;
    Client::Scope scope{client};
};

TEST_F(PlayerServicesTest, ASignInLoadsAllAndStartsTheirJobs) {
    OrvexPlayerApi::SetTempPath(testing::TempDir());
    OrvexPlayerApi::Init("game", "1.0", Platform::Android, AddPlayerServices);
    OrvexPlayerApi& api = OrvexPlayerApi::Instance();
    Direct(api);
    api.SignInAsync(std::make_shared<TokenCredential>("me")).Result();
    EXPECT_TRUE(api.IsConnectedAndReady());
    EXPECT_THAT(peer.Calls(), Contains("MarketplaceRemoteService.getMarketplaceSettings"));

    // This and the event below are only queued; the two calls awaited after them prove that both
    // jobs run.
    OrvexAvatarService::Instance()->LoadAvatarAsync(std::make_shared<OrvexPlayer>("1", "", "", "a"),
                                                    OrvexCacheMode::ByPass);
    OrvexAnalytics::Instance()->SendEventInc("menu", "opened", 1);
    EXPECT_TRUE(IsCalled("FriendsRemoteService.getAvatars"));
    EXPECT_TRUE(IsCalled("AnalyticsRemoteService.event"));

    OrvexMarketplaceService::Instance()->SubscribeToTrade(305).Result();
    EXPECT_THAT(peer.Received(), testing::HasSubstr("marketplace_trade_305"));

    // A session after a lost link is as good as the first.
    api.DisconnectImmediate();
    api.ReconnectAsync().Result();
    EXPECT_TRUE(api.IsConnectedAndReady());
}

TEST_F(PlayerServicesTest, ALinkCutWhileTheyLoadEndsTheSignInAndTheNextOneWorks) {
    OrvexPlayerApi::SetTempPath(testing::TempDir());
    OrvexPlayerApi::Init("game", "1.0", Platform::Android, AddPlayerServices);
    OrvexPlayerApi& api = OrvexPlayerApi::Instance();
    Direct(api);
    const auto signIn = [&] {
        const Task<> signingIn = api.SignInAsync(std::make_shared<TokenCredential>("me"));
        // The limit turns a sign-in that hangs into a failed check.
        EXPECT_TRUE(signingIn.WaitFor(20000));
        return !signingIn.IsFaulted();
    };
    ASSERT_TRUE(signIn());
    // A whole sign-in sets the number of rounds: with 12 calls, the link is cut after 1 to 11 of
    // them.
    const int calls = int(peer.Calls().size());
    for (int step = 1; step < calls; ++step) {
        api.DisconnectImmediate();
        peer.CutAfter(step);
        EXPECT_FALSE(signIn()) << step;
        EXPECT_FALSE(api.IsConnectedAndReady());
        // The cut applies only once, so this sign-in has to succeed on the same api.
        EXPECT_TRUE(signIn()) << step;
        EXPECT_TRUE(api.IsConnectedAndReady());
    }
}

TEST_F(PlayerServicesTest, AGameServerHasItsOwn) {
    OrvexGameServerApi::Init("game", "key", "1.0", AddGameServerServices);
    OrvexGameServerApi& api = OrvexGameServerApi::Instance();
    Direct(api);
    api.ConnectToServerAsync().Result();
    OrvexAnalytics::Instance()->SendEventInc("server", "started", 1);
    EXPECT_TRUE(IsCalled("AnalyticsRemoteService.event"));
}

}  // namespace
}  // namespace game
