#include <gtest/gtest.h>

#include "engine/assets/local_store.h"
#include "engine/widgets/test_touch.h"
#include "hud/chat/game_chat_hud.h"
#include "hud/game_hud.h"
#include "hud/pause/pause_hud.h"
#include "hud/pause/pause_view.h"
#include "hud/player_controls.h"
#include "match/test_match.h"
#include "ui/dialogs/dialog.h"

namespace game {
namespace {

// Answers the question whether to leave.
void ConfirmExit() {
    const Ref<Dialog> dialog = Object::FindByName("Dialogs")->FindInChildren<Dialog>();
    ASSERT_TRUE(dialog);
    Tap(dialog->GetObject().FindAllInChildren<Button>().front());
}

// Nobody is ever kept in a match: through the pause menu, and while the next one is looked for.

TEST(WayOut, LeadsThroughThePauseMenu) {
    TestMatch match(GameModeNames::DeathMatch, {});
    // They know how to play.
    match.prepare["ann"] = [] { LocalStore::SetInt("tutorial", 1); };
    match.Enter("ann");
    match.ChangeTeam("ann", Team::Ct);
    ASSERT_TRUE(match.Until([&] { return match.IsAlive("ann"); }));
    match.As("ann", [] {
        const Ref<PauseHud>& pause = PauseHud::Instance();
        const Ref<GameChatHud>& chat = GameChatHud::Instance();
        PressKey(Key::M);
        EXPECT_TRUE(chat->IsOpen());
        PressKey(Key::Escape);
        EXPECT_FALSE(chat->IsOpen());
        EXPECT_FALSE(pause->IsOpen());
        PressKey(Key::Escape);
        EXPECT_TRUE(pause->IsOpen());
        const Ref<PauseView> header = GameHud::Instance()->GetView<PauseView>();
        EXPECT_TRUE(header->GetObject().IsActive());
        PressKey(Key::Escape);
        EXPECT_FALSE(pause->IsOpen());
        EXPECT_FALSE(header->IsVisible());
        PressKey(Key::Escape);
        EXPECT_TRUE(pause->IsOpen());
        Tap(*pause->GetObject().FindDeep("Leave"));
        EXPECT_FALSE(pause->IsOpen());
        ConfirmExit();
    });
    ASSERT_TRUE(match.Until([&] { return match.exits.contains("ann"); }));
    EXPECT_EQ(match.exits["ann"].error, "");
    EXPECT_FALSE(match.exits["ann"].isFinished);
}

TEST(WayOut, IsOpenWhileTheNextMatchIsLookedFor) {
    TestMatch match(GameModeNames::DeathMatch, {{"_warmupDuration", 1},
                                                {"_startingDuration", 1},
                                                {"_deathMatchDuration", 1},
                                                {"_winnersDuration", 1},
                                                {"_levelUpDuration", 1},
                                                {"_rewardDuration", 1},
                                                {"_nextLevelVotingDuration", 1},
                                                {"_waitForNextGameTime", 3},
                                                {"_maxSessionId", 0}});
    match.Enter("ann");
    match.Enter("bob");
    match.ChangeTeam("ann", Team::Ct);
    match.ChangeTeam("bob", Team::Tr);
    ASSERT_TRUE(match.Until([&] { return match.AllIn(GameStateId::WaitForNextGame); }));
    const auto leave = [&](const char* name) {
        match.As(name, [] {
            PressKey(Key::Escape);
            ConfirmExit();
        });
        ASSERT_TRUE(match.Until([&] { return match.exits.contains(name); })) << name;
        // The results were there before.
        EXPECT_TRUE(match.exits[name].isFinished);
    };
    leave("bob");
    // Nobody else is there to play with.
    ASSERT_TRUE(match.Until([&] { return match.As("ann", [] { return PhotonMatchmaker::IsSearching(); }); }));
    leave("ann");
    match.Run(3000);
    match.As("ann", [] { EXPECT_EQ(RoomClient::Current().PeerState(), RoomPeerState::Disconnected); });
}

}  // namespace
}  // namespace game
