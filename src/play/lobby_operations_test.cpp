/*
 * Plays lobby operations against a fake back end with real dialogs and compares what the player is
 * told. The fixture provides a canvas, a signed-in player "me" and the matchmaking service. Its
 * Run steps the loop by hand, presses a button on dialogs that have one and collects their texts.
 * The tests script the back end's answers beforehand, and the second one also looks at the calls
 * made and the lobby that the player ends up in.
 */
#include "play/lobby_operations.h"

#include "backend/rpc/connection_error.h"
#include "backend/rpc/remote/matchmaking_remote_service.h"
#include "backend/rpc/rpc_error.h"
#include "backend/services/fake_back_end.h"
#include "backend/services/matchmaking/orvex_matchmaking_service.h"
#include "backend/services/player/orvex_player_service.h"
#include "engine/base/log.h"
#include "engine/objects/loop.h"
#include "engine/objects/scene.h"
#include "engine/widgets/canvas.h"
#include "engine/widgets/test_touch.h"
#include "ui/dialogs/dialog.h"

namespace game {
namespace {

class LobbyOperationsTest : public ServiceTest {
protected:
    LobbyOperationsTest() {
        Object::MakeWith<Canvas>("Canvas");
        Add<OrvexPlayerService>()->Player = std::make_shared<OrvexPlayer>("me", "", "", "");
        Add<OrvexMatchmakingService>();
    }
    // What the player is told in the end, "title: text"; each dialog is answered with that button.
    std::string Run(const Task<>& operation, int button = 0) {
        std::string told;
        // Ends once the operation is complete and no dialog is left. The limit of 2000 rounds,
        // about 33 seconds of game time, makes an operation that hangs fail the check below
        // instead of blocking the run.
        for (int frames = 0; frames < 2000; ++frames) {
            Loop::Step(1.0f / 60);
            for (const Ref<Dialog>& dialog : Scenes::FindComponents<Dialog>()) {
                const auto buttons = dialog->GetObject().FindAllInChildren<Button>();
                // A wait dialog has no buttons. It adds nothing to the text and is left for the
                // operation to close.
                if (buttons.empty()) continue;
                told +=
                    dialog->Title() + ": " + dialog->GetObject().FindDeep("Text")->Find<Text>()->GetText();
                buttons.at(button)->Clicked();
                // A few frames give the pressed dialog time to go, so that its text isn't
                // collected twice. The next round then looks the dialogs up afresh.
                for (int i = 0; i < 5; ++i) Loop::Step(1.0f / 60);
                break;
            }
            if (operation.IsCompleted() && Scenes::FindComponents<Dialog>().empty()) break;
        }
        EXPECT_TRUE(operation.IsCompleted() && !operation.IsFaulted());
        return told;
    }

    CapturedLog captured;
};

TEST_F(LobbyOperationsTest, ARefusalIsToldInWords) {
    const std::pair<int, const char*> refusals[] = {{5006, "Couldn't join: This lobby is full"},
                                                    {5005, "Couldn't join: You can't join this lobby"},
                                                    {5001, "Couldn't join: This lobby no longer exists"},
                                                    // The menu itself shows a lost connection.
                                                    {0, ""}};
    for (const auto& [code, told] : refusals) {
        backEnd.Answer(&MatchmakingRemoteService::JoinLobby,
                       [code = code](const std::string&) -> schema::matchmaking::Lobby {
                           // Code 0 marks the lost connection in this table. The other codes
                           // become the exceptions that TellFailure tells apart, so 5006 ends as
                           // the text about a full lobby.
                           if (code == 0) throw ConnectionFailedException();
                           std::rethrow_exception(RpcException::Make(0, code, {}));
                       });
        EXPECT_EQ(Run(LobbyOperations::JoinLobby("party")), told) << code;
    }
    // The version "0.1" isn't the running one, so JoinGame stops before it reads anything from the
    // empty game.
    EXPECT_EQ(Run(LobbyOperations::JoinGame(std::make_shared<OrvexPhotonGame>(), "0.1")),
              "Error: Your game versions don't match. Please update the game");
}

TEST_F(LobbyOperationsTest, WhoIsInALobbyIsAskedBeforeAnotherOne) {
    // Serves both JoinLobby and GetLobby: "gone" is refused, and another id gives a lobby of that
    // id with "me" as owner and sole member.
    const auto lobby = [](const std::string& id) {
        if (id == "gone") throw LobbyNotFoundRpcException();
        schema::matchmaking::Lobby lobby;
        lobby.set_id(id);
        lobby.set_ownerplayerid("me");
        lobby.add_members()->mutable_player()->set_id("me");
        return lobby;
    };
    backEnd.Answer(&MatchmakingRemoteService::JoinLobby, lobby);
    backEnd.Answer(&MatchmakingRemoteService::GetLobby, lobby);
    EXPECT_EQ(Run(LobbyOperations::JoinLobby("first")), "");
    // Drops the calls of the first join, so that the check for no calls covers only what follows
    // the question.
    backEnd.TakeCalls();
    // Button 1 is the no, while the default button 0 agrees.
    EXPECT_EQ(Run(LobbyOperations::JoinLobby("second"), 1),
              "Join another lobby: You will leave your lobby. Go on?");
    EXPECT_THAT(backEnd.TakeCalls(), testing::IsEmpty());
    EXPECT_EQ(OrvexMatchmakingService::Instance()->CurrentLobby()->Id, "first");
    // Nobody leaves their lobby for one that has gone while they were asked.
    EXPECT_THAT(Run(LobbyOperations::JoinLobby("gone")),
                testing::EndsWith("Couldn't join: This lobby no longer exists"));
    // GetLobby was refused before LeaveLobby was reached, so the first lobby is still the current
    // one.
    EXPECT_EQ(OrvexMatchmakingService::Instance()->CurrentLobby()->Id, "first");
    Run(LobbyOperations::JoinLobby("second"));
    EXPECT_EQ(OrvexMatchmakingService::Instance()->CurrentLobby()->Id, "second");
}

}  // namespace
}  // namespace game
