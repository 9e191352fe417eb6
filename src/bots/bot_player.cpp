#include "bots/bot_player.h"

#include <cstdlib>

#include "bots/brain.h"
#include "engine/base/client.h"
#include "engine/base/log.h"
#include "engine/objects/loop.h"
#include "engine/platform/frame_pace.h"
#include "engine/text/identifier.h"
#include "match/game_controller.h"
#include "match/game_manager.h"
#include "matchdata/game_state_id.h"
#include "matchdata/player_properties_extensions.h"
#include "matchdata/room_properties_extensions.h"
#include "net/photon_matchmaker.h"
#include "net/server_registry.h"

namespace game {

static constexpr int framesPerSecond = 30;

BotPlayer::BotPlayer(std::string server, const std::string& room, PlayerAttributes attributes)
    : server(std::move(server)), attributes(std::move(attributes)), room(room), thread([this] { Run(); }) {}

BotPlayer::~BotPlayer() {
    Leave();
    thread.join();
}

void BotPlayer::Run() {
    Client client;
    const Client::Scope scope(client);
    RoomClient::Current().RunInLoop();
    Object::MakeWith<Brain>("Brain")->GetObject().SurviveSceneLoads();
    FramePace::SetTargetRate(framesPerSecond);
    const Task<> entering = Enter();
    FramePace pace;
    while (!hasLeft) {
        Loop::Step(pace.Next());
        if (entering.IsFaulted()) break;
        if (entering.IsCompleted()) Look();
    }
    Loop::Quit();
    hasLeft = true;
}

Task<> BotPlayer::Enter() {
    const auto use = [this](const std::string& region) {
        ServerRegistry::SetServers({std::make_shared<PhotonServer>(region, region, server, server)});
    };
    use("any");
    JoinGameOptions options(room);
    options.UserId = std::string(idPrefix) + MakeIdentifier();
    options.NickName = attributes.Nickname;
    co_await PhotonMatchmaker::Join("any", options);
    // The next match is looked for in the region of this one.
    use(RoomPropertiesExtensions::GetRegion(*RoomClient::Current().CurrentRoom()));
    GameManager::InitGame(attributes, [this](bool, const std::string&) { hasLeft = true; });
}

void BotPlayer::Look() {
    const std::shared_ptr<Room> current = RoomClient::Current().CurrentRoom();
    const Ref<GameController>& match = GameController::Instance();
    if (isLeaving && GameManager::InGame()) return GameManager::Instance()->ExitGame();
    isPlaying = current && match && match->GetCurrentState();
    if (!isPlaying) return;
    room = current->Name();
    const int lead = PlayerPropertiesExtensions::GetCtPlayersCount(current->Players()) -
                     PlayerPropertiesExtensions::GetTrPlayersCount(current->Players());
    isInLargerTeam = match->GetTeam() == Team::Ct ? lead > 0 : lead < 0;
    if (isInLargerTeam && std::abs(lead) > 1 && match->GetTeam() != Team::None) MakeRoom(*match);
}

// People may all choose one team. The last one of it whom the computer plays goes over, once that costs no
// life.
void BotPlayer::MakeRoom(GameController& match) {
    using Get = PlayerPropertiesExtensions;
    const RoomPlayer self = RoomClient::Current().LocalPlayer();
    const bool isFree = match.GetCurrentStateId() < GameStateId::GameStarting || !match.IsPlayerAlive();
    if (!isFree) return;
    for (const RoomPlayer& mate : Get::GetByTeam(RoomClient::Current().Players(), match.GetTeam(), true)) {
        if (Get::IsBot(mate) && mate.Number() > self.Number()) return;
    }
    // Who still lives begins there at once, and hasn't died.
    match.DestroyPlayer();
    match.ChangeTeamTo(TeamUtils::GetOpposite(match.GetTeam()));
}

}  // namespace game
