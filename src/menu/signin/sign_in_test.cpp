#include <gmock/gmock.h>

#include "backend/rpc/remote/game_settings_remote_service.h"
#include "backend/rpc/remote/player_stats_remote_service.h"
#include "backend/rpc/scripted_peer.h"
#include "core/ads/video_ads_manager.h"
#include "engine/assets/local_store.h"
#include "engine/platform/web_page.h"
#include "menu/menu_test.h"
#include "menu/signin/google_sign_in.h"
#include "menu/signin/orvex_manager.h"

namespace game {
namespace {

// A device with Google accounts, of which the player has one in turn.
class ScriptedGoogle : public GoogleSignIn {
public:
    Task<std::string> RequestServerAuthCode(const std::string&) override {
        const TaskSource<std::string> answer;
        const std::string code = codes.at(asked++);
        if (code == "leaves") {
            answer.SetCanceled();
        } else if (code == "fails") {
            answer.SetFailure(Exception("NETWORK_ERROR"));
        } else {
            answer.SetResult(code);
        }
        return answer.GetTask();
    }
    void SignOut() override { ++signedOut; }

    std::vector<std::string> codes;
    size_t asked = 0;
    int signedOut = 0;
};

// The menu, with a back end that does what the test says.
class SignInTest : public testing::Test {
protected:
    SignInTest() {
        *GoogleSignIn::Current = google;
        peer.AnswerOthers([](const auto&, auto& response) { response.mutable_return_(); });
        // Without a region to play in the menu doesn't open.
        peer.Answer("GameSettingsRemoteService.getGameSettings", [](const auto&, auto& response) {
            schema::game_settings::GameSetting regions;
            regions.set_key("regions");
            regions.set_value(
                R"({"Servers":[{"Dns":"a","Ip":"a","Location":"fra","DisplayName":"F","Enabled":true}]})");
            response.mutable_return_()->add_array(regions.SerializeAsString());
        });
        peer.Answer("PlayerStatsRemoteService.getStats", [](const auto&, auto& response) {
            schema::player_stats::Stats stats;
            for (const char* name : {"level_id", "level_xp"}) stats.add_stat()->set_name(name);
            response.mutable_return_()->set_one(stats.SerializeAsString());
        });
        VideoAdsManager::SetSetGdprConsent(true);
    }
    // Refuses the next sign-in with this code; 0 lets the player in.
    void AnswerSignIn(const char* call, int code) {
        peer.Answer(call, [code](const auto&, auto& response) {
            if (code != 0) {
                response.mutable_exception()->set_code(code);
                for (const auto& [key, value] :
                     {std::pair{"reason", "aimbot"}, {"banCode", "7"}, {"uid", "42"}}) {
                    auto* param = response.mutable_exception()->add_params();
                    param->set_key(key);
                    param->set_value(value);
                }
                return;
            }
            schema::rpc::String ticket;
            ticket.set_value("ticket");
            response.mutable_return_()->set_one(ticket.SerializeAsString());
        });
    }

    ScriptedPeer peer;
    MenuPlayer player{peer.Port()};
    std::shared_ptr<ScriptedGoogle> google = std::make_shared<ScriptedGoogle>();
};

TEST_F(SignInTest, EachRefusalIsToldAndLeadsOn) {
    struct Case {
        int code;
        const char* dialog;
        // Whether the player chooses their account again, and whether the failure is one for the log.
        bool choosesAnew;
        bool isUnhandled;
    };
    const Case cases[] = {
        {2203, "Connection failed: Google sign-in isn't working right now. Please try again later", true,
         false},
        {2201, "Connection failed: Google sign-in isn't working right now. Please try again later", true,
         true},
        {2202, "Connection failed: Google sign-in isn't working right now. Please try again later", true,
         true},
        {9999, "Error: Your account is banned \nreason: aimbot, banCode: 7 \nid: 42", false, false},
        {2104,
         "Error: Servers with another token run on this computer. Close them, or start the game with their "
         "--token",
         true, true},
        {2105, "Error: Can't connect. Please try again", true, true},
    };
    player.Start(SceneNames::MainScene);
    bool chooses = true;
    player.log.Clear();
    AnswerSignIn("TestAuthRemoteService.auth", cases[0].code);
    for (const Case& c : cases) {
        SCOPED_TRACE(c.code);
        if (chooses) player.Press("Token");
        EXPECT_TRUE(player.WaitUntil([] { return bool(MenuPlayer::DialogButton()); }));
        EXPECT_EQ(player.log.Count("Unhandled"), c.isUnhandled ? 1 : 0) << player.log.Text();
        // Pressing the dialog may sign in again at once.
        player.log.Clear();
        if (&c + 1 != std::end(cases)) AnswerSignIn("TestAuthRemoteService.auth", (&c + 1)->code);
        EXPECT_THAT(player.PressDialog(), testing::StartsWith(c.dialog));
        chooses = c.choosesAnew;
        EXPECT_EQ(AccountManager::GetLastSignInAccount(),
                  chooses ? CredentialType::None : CredentialType::Token);
    }

    // An old version leads to the page with the new one, and no further.
    std::vector<std::string> pages;
    *WebPage::Opener = [&](const std::string& address) { pages.push_back(address); };
    AnswerSignIn("TestAuthRemoteService.auth", 2000);
    player.Press("Token");
    const size_t calls = peer.Calls().size();
    EXPECT_EQ(player.PressDialog(), "Attention: A new version is out. Please update to keep playing");
    EXPECT_EQ(pages, std::vector<std::string>{"https://game.example/update"});
    EXPECT_FALSE(player.IsShown("AccountSelect"));
    EXPECT_LE(peer.Calls().size(), calls + 1);
}

TEST_F(SignInTest, AGoogleAccountIsRememberedOnceItWorks) {
    google->codes = {"leaves", "fails", "", "code"};
    AnswerSignIn("GoogleAuthRemoteService.protoAuth", 0);
    // From a device with other kinds of accounts.
    LocalStore::SetText("CredentialPovider", "Facebook");
    player.Start(SceneNames::MainScene);
    for (const char* dialog : {"Google: Sign-in was cancelled", "Google: NETWORK_ERROR",
                               "Google: AuthCode is invalid (empty or null)"}) {
        player.Press("Google");
        EXPECT_EQ(player.PressDialog(), dialog);
        EXPECT_EQ(AccountManager::GetLastSignInAccount(), CredentialType::None);
    }
    player.Press("Google");
    EXPECT_TRUE(player.WaitUntil([&] { return !player.IsShown("Splash"); }));
    EXPECT_EQ(LocalStore::GetText("CredentialPovider"), "Google");
    EXPECT_EQ(OrvexManager::Instance()->GetAccountId(), CredentialType::Google);

    // After a match the scene is a new one: the player is still signed in, and can sign out.
    player.Start(SceneNames::MainScene);
    EXPECT_TRUE(player.WaitUntil([&] { return player.IsShown("Splash"); }));
    EXPECT_TRUE(player.WaitUntil([&] { return !player.IsShown("Splash"); }));
    EXPECT_EQ(google->asked, 4u);
    OrvexManager::Instance()->SignOut();
    EXPECT_TRUE(player.WaitUntil([&] { return player.IsShown("AccountSelect"); }));
    EXPECT_EQ(google->signedOut, 1);
    EXPECT_EQ(AccountManager::GetLastSignInAccount(), CredentialType::None);
    EXPECT_TRUE(OrvexManager::Instance()->SignOut().IsFaulted());
}

}  // namespace
}  // namespace game
