#include "match/spectator_controller.h"

#include <gtest/gtest.h>

#include "core/routine_await_bridge.h"
#include "engine/base/task.h"
#include "engine/render/camera.h"
#include "engine/widgets/canvas.h"
#include "hud/player_controls.h"
#include "player/camera/kill_camera.h"
#include "player/ragdoll/ragdoll_manager.h"
#include "player/test_players.h"

namespace game {
namespace {

// Ann watches. Bob, cat and dan are on her side, eve isn't.
class SpectatorControllerTest : public testing::Test {
protected:
    SpectatorControllerTest() {
        players.Add("ann", Team::Ct, {0, 0, 0});
        players.Add("eve", Team::Tr, {0, 0, 9});
        for (const char* name : {"bob", "cat", "dan"})
            players.Add(name, Team::Ct, {float(name[0] - 'a'), 0, 0});
        players.inputs.erase("ann");
        const Task<> made = players.As("ann", [&] {
            return MakeControls(Ref<Object>(&Object::MakeWith<Canvas>("Canvas")->GetObject()));
        });
        players.room.Until([&] { return made.IsCompleted(); });
        made.Wait();
        players.As("ann", [&] {
            RagdollManager::Instance()->Init({"Ct", {"Blue", "Grey"}}, {"Tr", {"Sand", "Olive"}}, 3, {});
            const Ref<Camera> main = Camera::Main();
            main->GetObject().Add<KillCamera>();
            spectator = Object::MakeWith<SpectatorController>("Spectator");
            EXPECT_THROW(spectator->ToSpectatorMode(), Exception);
            spectator->Init(Assets::Load<Object>("Camera/FpsCamera")->Clone()->Find<Camera>(), main);
            spectator->OnSpectateMode = [this](bool on) { story += on ? "on " : "off "; };
            spectator->OnSpectateTo = [this](const RoomPlayer& player) { story += player.Nickname() + " "; };
            spectator->OnSpectateFinished = [this] { story += "nobody "; };
        });
    }
    static Task<> MakeControls(Ref<Object> canvas) { co_await PlayerControls::CreateInstance(canvas); }

    template <class F>
    std::string After(F&& work) {
        players.As("ann", std::forward<F>(work));
        players.Run(0.3f);
        return std::exchange(story, {});
    }
    TestPlayers players;
    Ref<SpectatorController> spectator;
    std::string story;
};

TEST_F(SpectatorControllerTest, WatchesLivingTeammatesInTurn) {
    EXPECT_EQ(After([&] { spectator->ToSpectatorMode(); }), "on bob ");
    players.As("ann", [&] {
        EXPECT_EQ(players.Find("bob")->ViewMode(), ViewMode::FPS);
        EXPECT_EQ(PlayerControls::Instance()->GetPlayerController(), players.Find("bob"));
    });
    EXPECT_EQ(After([&] { spectator->ToSpectateNext(); }), "cat ");
    EXPECT_EQ(After([&] {
                  spectator->ToSpectateNext();
                  spectator->ToSpectateNext();
                  spectator->ToSpectatePrevious();
              }),
              "dan bob dan ");
    players.As("ann", [&] { EXPECT_EQ(players.Find("bob")->ViewMode(), ViewMode::TPS); });
    EXPECT_EQ(After([&] { spectator->ToSpectate(players.Find("dan")->Player()); }), "")
        << "it is him already";
    EXPECT_EQ(After([&] { spectator->ToSpectate(players.Find("bob")->Player()); }), "bob ");
    EXPECT_EQ(After([&] { spectator->CancelSpectatorMode(); }), "off ");
    EXPECT_EQ(After([&] { spectator->CancelSpectatorMode(); }), "");
    players.As("ann", [&] { EXPECT_FALSE(PlayerControls::Instance()->GetPlayerController()); });
}

TEST_F(SpectatorControllerTest, GoesOnWhenWhoIsWatchedDiesOrLeaves) {
    const auto after = [&](auto&& event) {
        event();
        players.Run(3);
        return std::exchange(story, {});
    };
    EXPECT_EQ(After([&] {
                  spectator->ToSpectatorMode();
                  spectator->ToSpectateNext();
              }),
              "on bob cat ");
    // Her place in the list is dan's now, so that it goes on behind them.
    EXPECT_EQ(after([&] { players.Kill("eve", "cat"); }), "bob ");
    players.As("ann", [&] {
        for (const RoomPlayer& player : RoomClient::Current().Players()) {
            if (player.Nickname() == "cat") EXPECT_THROW(spectator->ToSpectate(player), Exception);
        }
    });
    EXPECT_EQ(after([&] { players.As("bob", [] { RoomClient::Current().LeaveRoom(false); }); }), "dan ");
    EXPECT_EQ(after([&] { players.Kill("eve", "dan"); }), "off nobody ");
    EXPECT_EQ(After([&] { spectator->ToSpectatorMode(); }), "on off nobody ");
}

TEST_F(SpectatorControllerTest, StaysWithWhoWasChosenWhileSomebodyFell) {
    After([&] { spectator->ToSpectatorMode(); });
    players.Kill("eve", "bob");
    players.Run(0.5f);
    EXPECT_EQ(std::exchange(story, {}), "");
    players.As("ann", [&] { spectator->ToSpectate(players.Find("cat")->Player()); });
    players.Run(0.1f);
    players.As("ann", [&] {
        const Object& eyes = *players.Find("cat")->MainCameraHolder();
        EXPECT_LT(Quaternion::Angle(Camera::Main()->GetObject().Rotation(), eyes.Rotation()), 1);
    });
    players.Run(3);
    EXPECT_EQ(story, "cat ");
}

}  // namespace
}  // namespace game
