#include <fstream>
#include <sstream>

#include "backend/rpc/client_service.h"
#include "backend/rpc/remote/account_link_remote_service.h"
#include "backend/rpc/remote/custom_auth_remote_service.h"
#include "backend/rpc/remote/google_auth_remote_service.h"
#include "backend/rpc/remote/inventory_remote_service.h"
#include "backend/rpc/remote/storage_remote_service.h"
#include "backend/rpc/rpc_error.h"
#include "backend/services/player/orvex_player_service.h"
#include "backend/services/settings/orvex_settings_service.h"
#include "backend/services/stats/orvex_player_stats_service.h"
#include "backend/services/storage/orvex_storage_service.h"
#include "engine/base/log.h"
#include "localbackend/test_players.h"

namespace game {
namespace {

std::string IdOf(TestPlayer& player) {
    return player.Ask([] { return std::string(OrvexPlayerService::Instance()->Player.Get()->Id); });
}

TEST(LocalAccounts, EveryProofIsAPlayerOfItsOwn) {
    const BackgroundBackEnd backEnd(TestBackEnd());
    const std::vector<uint8_t> bytes{1, 2, 3};
    const std::vector<std::function<std::shared_ptr<ICredential>()>> proofs{
        [] { return std::make_shared<TokenCredential>("secret"); },
        [] { return std::make_shared<TokenCredential>("secret.alice"); },
        [] { return std::make_shared<GoogleCredential>("x"); },
        [] { return std::make_shared<FacebookCredential>("x"); },
        [&] { return std::make_shared<GameCenterCredential>("x", "x", "x", bytes, 5, bytes, "Steve"); },
    };
    std::set<std::string> ids;
    for (const auto& proof : proofs) {
        std::string first;
        {
            TestPlayer player(backEnd.Port(), proof());
            first = IdOf(player);
        }
        TestPlayer again(backEnd.Port(), proof());
        EXPECT_EQ(IdOf(again), first);
        ids.insert(first);
    }
    EXPECT_EQ(ids.size(), proofs.size());
}

TEST(LocalAccounts, ANameDoesNotTellTheWholeToken) {
    const BackgroundBackEnd backEnd(TestBackEnd());
    TestPlayer bob(backEnd.Port(), "bob.x7k2"), other(backEnd.Port(), "bob");
    EXPECT_EQ(bob.Ask([] { return std::string(OrvexPlayerService::Instance()->Player.Get()->Name); }), "bob");
    EXPECT_NE(IdOf(bob), IdOf(other));
}

// Newcomers play among themselves for the first hours.
TEST(LocalAccounts, TheTimeThatSomebodyWasThereCounts) {
    const BackgroundBackEnd backEnd(TestBackEnd());
    {
        TestPlayer bob(backEnd.Port(), "bob");
        std::this_thread::sleep_for(std::chrono::milliseconds(1100));
    }
    TestPlayer bob(backEnd.Port(), "bob");
    EXPECT_GE(bob.Ask([] { return OrvexPlayerService::Instance()->Player.Get()->TimeInGame; }), 1);
}

TEST(LocalAccounts, ATicketLinksAnotherAccountToAPlayer) {
    Client client;
    Client::Scope scope(client);
    const BackgroundBackEnd backEnd(TestBackEnd());
    const auto google = [] { return std::make_shared<GoogleCredential>("x"); };
    TestPlayer alice(backEnd.Port(), "alice"), bob(backEnd.Port(), "bob");
    const std::string id = IdOf(alice);
    AccountLinkRemoteService links(&alice.Connection());
    const std::string ticket = links.CreateLinkTicket();
    EXPECT_THROW(links.LinkAccount(ticket), InvalidArgumentRpcException);
    // Bob has an account of the same type.
    EXPECT_THROW(AccountLinkRemoteService(&bob.Connection()).LinkAccount(ticket),
                 TooManyAccountsLinkedRpcException);
    {
        TestPlayer other(backEnd.Port(), google());
        EXPECT_NE(IdOf(other), id);
        AccountLinkRemoteService others(&other.Connection());
        EXPECT_EQ(others.GetPlayerByTicket(ticket).name(), "alice");
        EXPECT_THROW(others.LinkAccount("ticket"), LinkTicketNotFoundRpcException);
        others.LinkAccount(ticket);
        EXPECT_THROW(others.LinkAccount(ticket), LinkTicketNotFoundRpcException);
    }
    EXPECT_THROW(AccountLinkRemoteService(&bob.Connection()).UnlinkAccount(id, schema::player::GOOGLE_PLAY),
                 NotEnoughPermissionRpcException);

    TestPlayer again(backEnd.Port(), google());
    EXPECT_EQ(IdOf(again), id);
    AccountLinkRemoteService own(&again.Connection());
    EXPECT_THROW(own.UnlinkAccount(id, schema::player::GOOGLE_PLAY), CantUnlinkCurrentAccountRpcException);
    EXPECT_THROW(own.UnlinkAccount(id, schema::player::FACEBOOK), AccountNotFoundRpcException);
    own.UnlinkAccount(id, schema::player::TEST);
    TestPlayer fresh(backEnd.Port(), "alice");
    EXPECT_NE(IdOf(fresh), id);
}

TEST(LocalAccounts, WrongTokensAndStrangersGetNothing) {
    const BackgroundBackEnd backEnd(TestBackEnd());
    for (const char* token : {"", "secre", "Secret.alice", "other"}) {
        EXPECT_THROW(TestPlayer(backEnd.Port(), std::make_shared<TokenCredential>(token)),
                     AuthenticationFailedRpcException)
            << token;
    }
    BackEndSettings settings = TestBackEnd();
    settings.testToken = "";
    settings.takesOutsideAccounts = false;
    const BackgroundBackEnd closed(settings);
    const std::shared_ptr<ICredential> credentials[] = {std::make_shared<TokenCredential>(""),
                                                        std::make_shared<GoogleCredential>("x"),
                                                        std::make_shared<FacebookCredential>("x")};
    for (const auto& credential : credentials)
        EXPECT_THROW(TestPlayer(closed.Port(), credential), AuthenticationFailedRpcException);

    Client client;
    Client::Scope scope(client);
    ClientService stranger;
    stranger.Connect("127.0.0.1", backEnd.Port());
    EXPECT_THROW(StorageRemoteService(&stranger).ReadAllFiles(), UnauthorizedException);
    // Everybody has no code.
    EXPECT_THROW(GoogleAuthRemoteService(&stranger).ProtoAuth({}), AuthenticationFailedRpcException);
    EXPECT_THROW(CustomAuthRemoteService(&stranger).Auth("alice", "", "1.0", "shooter", 1),
                 AuthenticationFailedRpcException);
}

}  // namespace
}  // namespace game
