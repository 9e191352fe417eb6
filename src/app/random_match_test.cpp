#include <cstdlib>
#include <iostream>
#include <list>
#include <random>

#include "engine/graphics/screen.h"
#include "engine/platform/web_page.h"
#include "engine/widgets/canvas.h"
#include "localbackend/local_back_end.h"
#include "match/game_controller.h"
#include "match/game_manager.h"
#include "match/mode_settings.h"
#include "menu/menu_test.h"
#include "net/photon_matchmaker.h"
#include "net/server_registry.h"
#include "room/local_network.h"
#include "room/room_client.h"
#include "room/room_hub.h"

namespace game {
namespace {

// Somebody who presses whatever they see in a match, among others who do anything. SEED=123 presses the same
// things again.
class RandomMatch : public testing::Test {
protected:
    struct Other {
        std::string name;
        Client game;
        Ref<GameMode> mode;
    };

    RandomMatch() {
        const char* wanted = std::getenv("SEED");
        const unsigned seed = wanted ? unsigned(std::atoi(wanted)) : std::random_device()();
        std::cout << "SEED=" << seed << std::endl;
        random.seed(seed);
        *WebPage::Opener = [](const std::string&) {};
        Screen::SetSize(2400, 1080);
        network.Open("hub", hub);
        Prepare("alice");
        Loop::Add(FramePhase::Input, [this] {
            network.Advance(17);
            for (Other& other : others) {
                Client::Scope scope(other.game);
                Loop::Step(1.0f / 60);
            }
        });
    }
    ~RandomMatch() override {
        for (Other& other : others) {
            Client::Scope scope(other.game);
            Loop::Quit();
        }
    }

    int Below(int count) { return std::uniform_int_distribution(0, count - 1)(random); }
    void Prepare(const std::string& name) {
        RoomClient::Current().SetLocalNetwork(&network, name);
        RoomClient::Current().RunInLoop();
    }
    // The current client's way into the match; the first one makes its room.
    static Task<> Enter(std::string name, Ref<GameMode> mode, std::string room) {
        ServerRegistry::SetServers({std::make_shared<PhotonServer>("fra", "Test", "local:hub", "local:hub")});
        ModeSettings::Change(*mode, {{"_warmupDuration", 3}, {"_startingDuration", 2}});
        // What comes after a match, and the next one, is seen as well.
        if (mode->Name() != GameModeNames::Defuse) {
            ModeSettings::Change(*mode, {{"_deathMatchDuration", 12},
                                         {"_winnersDuration", 2},
                                         {"_statisticsDuration", 2},
                                         {"_levelUpDuration", 2},
                                         {"_rewardDuration", 2},
                                         {"_nextLevelVotingDuration", 3},
                                         {"_waitForNextGameTime", 2}});
        }
        if (room.empty()) {
            CreateGameOptions options(mode);
            options.NickName = options.UserId = name;
            co_await PhotonMatchmaker::Create("fra", options);
        } else {
            JoinGameOptions options(room);
            options.NickName = options.UserId = name;
            co_await PhotonMatchmaker::Join("fra", options);
        }
        GameManager::InitGame({.Nickname = name, .IsBot = !room.empty()},
                              [](bool, const std::string&) { Scenes::Load(SceneNames::MainScene); });
    }
    void AddOther(const std::string& mode, const std::string& room) {
        Other& other = others.emplace_back("BOT_" + std::to_string(others.size()));
        Client::Scope scope(other.game);
        Prepare(other.name);
        other.mode = GameModeUtils::Load(mode);
        Enter(other.name, other.mode, room);
    }
    void PressSomething() {
        for (int attempt = 0; attempt < 60; ++attempt) {
            const Vector2 point{float(Below(Screen::Width())), float(Below(Screen::Height()))};
            const Ref<Graphic> hit = Canvas::HitTest(point);
            Ref<Object> target = hit ? Ref<Object>(&hit->GetObject()) : nullptr;
            while (target && !target->Find<PointerClickHandler>()) target = target->Parent();
            if (!target) continue;
            story += target->Name() + ", ";
            TapAt(point);
            if (Input::WantsText()) TypeText("7");
            return;
        }
    }
    void PressSomeKey() {
        const std::string keys[] = {"escape", "b", "m", "tab", "v", "r", "g", "1", "2", "4", "e", "space"};
        const std::string& key = keys[Below(int(std::size(keys)))];
        story += "^" + key + ", ";
        PressKey(Input::KeyByName(key));
    }

    std::mt19937 random;
    std::string story;
    LocalNetwork network;
    RoomHub hub{{}};
    BackgroundBackEnd backEnd{{.port = 0, .content = "assets/BackEnd", .testToken = "secret"}};
    MenuPlayer player{backEnd.Port()};
    std::list<Other> others;
};

TEST_F(RandomMatch, FailsNothing) {
    player.Start(SceneNames::MainScene);
    player.WaitForMenu();
    const std::string modes[] = {"DeathMatch", "Defuse", "ArmsRace", "CaptureTheFlag"};
    const std::string name = modes[Below(4)];
    const Ref<GameMode> mode = GameModeUtils::Load(name);
    Enter("alice", mode, "");
    ASSERT_TRUE(player.WaitUntil([] { return RoomClient::Current().IsInRoom(); }));
    for (int i = 0; i < 3; ++i) AddOther(name, RoomClient::Current().CurrentRoom()->Name());
    ASSERT_TRUE(player.WaitUntil([] {
        return GameController::Instance() && GameController::Instance()->GetCurrentState();
    })) << player.log.Text();
    for (int i = 0; i < 400 && GameManager::InGame() && !HasFailure(); ++i) {
        if (Below(3) == 0) {
            PressSomeKey();
        } else {
            PressSomething();
        }
        for (int frames = Below(10); frames > 0; --frames) Loop::Step(1.0f / 60);
        EXPECT_EQ(player.log.Count("error"), 0) << player.log.Text();
    }
    if (HasFailure() || std::getenv("SEED")) std::cout << name << ", pressed: " << story << std::endl;
}

}  // namespace
}  // namespace game
