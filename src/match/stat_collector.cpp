#include "match/stat_collector.h"

#include <algorithm>

#include "backend/rpc/orvex_player_api.h"
#include "backend/services/inventory/orvex_inventory_service.h"
#include "backend/services/matchmaking/orvex_matchmaking_service.h"
#include "backend/services/stats/orvex_player_stats_service.h"
#include "core/log/tagged_logger.h"
#include "match/game_controller.h"
#include "match/game_manager.h"
#include "match/player_stats_collector.h"
#include "match/weapon_stat_track_collector.h"
#include "matchdata/room_properties_extensions.h"
#include "room/room_client.h"

namespace game {

REGISTER_CLASS(StatCollector);

// Seconds after a failed attempt.
static constexpr int reconnectPause = 15;
// The window closes no later than that. An answer takes some milliseconds as a rule.
static constexpr int quitMilliseconds = 300;

// What can't be stored stays pending, also for the next session. The main thread has no part in it, since it may end
// before.
static Task<> Store() {
    return OrvexPlayerApi::Instance().Async([] {
        if (!OrvexPlayerApi::Instance().IsConnectedAndReady()) return;
        OrvexPlayerStatsService::Instance()->StoreStats().Result();
        OrvexInventoryService::Instance()->UpdateChangedProperties().Result();
    });
}

static Routine WaitFor(Task<> task) {
    co_yield Wait::For(task);
}

// The back end takes whoever loses the line out of their lobby, and asks them back at once. Nobody can answer that in a
// match, and without the lobby they would go on alone.
static Task<> ReturnToLobby(std::string id) {
    const Ref<OrvexMatchmakingService> lobbies = OrvexMatchmakingService::Instance();
    const OrvexMatchmakingService::Invites invites = lobbies->LobbyInvitesIncoming();
    if (std::ranges::none_of(invites, [&id](const auto& invite) { return invite->LobbyId == id; })) co_return;
    try {
        co_await lobbies->JoinLobby(id);
    } catch (const std::exception& failure) {
        LoggerOf<StatCollector>().Info(DescribeFailure(failure));
    }
}

void StatCollector::OnCreate() {
    if (!OrvexPlayerApi::IsInitialized()) return;
    const Ref<OrvexMatchmakingService> lobbies = OrvexMatchmakingService::Instance();
    if (lobbies && lobbies->IsInLobby()) lobbyId = lobbies->CurrentLobby()->Id;
    AddCollectors();
    OrvexPlayerApi& api = OrvexPlayerApi::Instance();
    api.ConnectionFailedEvent.AddListener({this, &StatCollector::OnConnectionFailed});
    if (!api.IsConnectedAndReady()) OnConnectionFailed();
    // The level's reward is given at the results, and not everybody stays until their end.
    GameController::Instance()->GameFinishedEvent.AddListener(
        [this](const GameFinishedEventArgs&) { StartRoutine(WaitFor(Store())); });
    // After the collectors, which count the match itself then.
    GameController::Instance()->GameExitEvent.AddListener([this](const GameExitEventArgs&) { OnGameExit(); });
}

void StatCollector::OnRemoved() {
    if (OrvexPlayerApi::IsInitialized())
        OrvexPlayerApi::Instance().ConnectionFailedEvent.RemoveListener(
            {this, &StatCollector::OnConnectionFailed});
}

void StatCollector::AddCollectors() {
    const std::shared_ptr<Room> room = RoomClient::Current().CurrentRoom();
    if (room && RoomPropertiesExtensions::GetGameType(*room) == GameType::Public)
        GetObject().Add<PlayerStatsCollector>();
    GetObject().Add<WeaponStatTrackCollector>();
}

void StatCollector::OnConnectionFailed() {
    // One at a time goes on until there is a connection.
    if (!reconnectRoutine) reconnectRoutine = StartRoutine(ReconnectRoutine());
}

// Whether there is a connection again.
static Task<bool> Reconnect() {
    OrvexPlayerApi& api = OrvexPlayerApi::Instance();
    const Task<> attempt = api.ReconnectAsync();
    try {
        co_await attempt;
    } catch (const std::exception&) {
        // The next attempt comes soon.
        co_return false;
    }
    co_return api.IsConnectedAndReady();
}

Routine StatCollector::ReconnectRoutine() {
    OrvexPlayerApi& api = OrvexPlayerApi::Instance();
    for (;;) {
        LoggerOf<StatCollector>().Info("Trying reconnect to Orvex");
        const Task<bool> attempt = Reconnect();
        while (!attempt.IsCompleted()) co_yield Wait::Seconds(1);
        if (attempt.Result()) break;
        // Nobody plays twice at a time. The menu says who has taken the place.
        if (api.IsReplaced()) GameManager::Instance()->ExitGame();
        LoggerOf<StatCollector>().Info("Reconnect to the Orvex after " + std::to_string(reconnectPause) +
                                       " seconds");
        co_yield Wait::Seconds(reconnectPause);
    }
    LoggerOf<StatCollector>().Info("Reconnected successfully");
    if (!lobbyId.empty()) ReturnToLobby(lobbyId);
    reconnectRoutine = nullptr;
}

void StatCollector::OnGameExit() {
    StopAllRoutines();
    stored = Store();
    // The player leaves once it is stored, or when that takes too long.
    GameManager::Instance()->AddGameExitHandler(WaitFor(stored));
}

// Who closes the window leaves the match as well.
void StatCollector::OnQuit() {
    if (!OrvexPlayerApi::IsInitialized()) return;
    GameController::Instance()->OnExitGame();
    if (stored) stored.WaitFor(quitMilliseconds);
}

}  // namespace game
