#include "match/defuse/defuse_round_starting_state.h"

#include <functional>

#include "core/pools/random_pick.h"
#include "hud/boards/team_game_stats_view.h"
#include "hud/boards/winners_view.h"
#include "hud/game_hud.h"
#include "hud/player_controls.h"
#include "match/defuse/defuse_controller.h"
#include "matchdata/game_state_id.h"
#include "matchdata/player_properties_extensions.h"
#include "matchdata/room_properties_extensions.h"
#include "player/bomb/bomb_manager.h"
#include "player/bomb/bomb_room_properties.h"
#include "player/effects/decals_drawer.h"
#include "player/grenades/grenade_particles_emitter.h"
#include "room/room_client.h"

namespace game {

uint8_t DefuseRoundStartingState::GetId() const {
    return GameStateId::RoundStarting;
}

void DefuseRoundStartingState::Setup(GameController& gameController) {
    controller = Ref<DefuseController>(&dynamic_cast<DefuseController&>(gameController));
    teamStats = controller->GameHud()->GetView<TeamGameStatsView>();
    winners = controller->GameHud()->GetView<WinnersView>();
}

RoomTable DefuseRoundStartingState::Init() {
    RoomTable properties = TimedMatchState::Init();
    const RoomClient& client = RoomClient::Current();
    RoomPropertiesExtensions::SetRound(properties,
                                       RoomPropertiesExtensions::GetRound(*client.CurrentRoom()) + 1);
    RoomPropertiesExtensions::SetRoundStartTime(properties, client.Time());
    controller->ReCreateSceneManagers();

    std::vector<RoomPlayer> candidates =
        PlayerPropertiesExtensions::GetByTeam(client.Players(), Team::Tr, false);
    std::erase_if(candidates, std::mem_fn(&RoomPlayer::IsInactive));
    if (const RoomPlayer bomber = RandomPick::GetRandomElement(candidates))
        BombRoomProperties::SetBomberId(properties, bomber.Number());
    return properties;
}

void DefuseRoundStartingState::Enter() {
    TimedMatchState::Enter();
    BulletImpactsDecalsDrawer::Instance()->Clear();
    GrenadeDecalsDrawer::Instance()->Clear();
    bombClaimSent = false;
    const RoomPlayer player = RoomClient::Current().LocalPlayer();
    PlayerPropertiesExtensions::ResetRoundAssists(player);
    PlayerPropertiesExtensions::ResetRoundKills(player);
    teamStats->SetTimerVisible(true);
    teamStats->SetCriticalTime(true);
    winners->Hide();
    controller->RoundStarting();
    controller->RefreshTeamScores();
    PlayerControls::Instance()->RequestPartialDisable(this);
    // The clock still shows where the last round stopped. This comes last, since it fails where a master has taken
    // the time out of the room.
    teamStats->SetTime(GetTimeLeft());
}

void DefuseRoundStartingState::Update() {
    const double left = GetTimeLeft();
    teamStats->SetTime(left);
    if (left <= 5) TickClock();
    if (TimedMatchState::IsFinished()) TryClaimBomb();
}

void DefuseRoundStartingState::TryClaimBomb() {
    if (bombClaimSent || BombManager::Instance()->IsBomberInitialized() ||
        controller->GetTeam() != Team::Tr || !controller->IsPlayerAlive())
        return;
    BombManager::Instance()->SetInitBomberIsMe();
    bombClaimSent = true;
}

bool DefuseRoundStartingState::IsFinished() {
    const std::vector<RoomPlayer> players = RoomClient::Current().Players();
    return TimedMatchState::IsFinished() && PlayerPropertiesExtensions::GetCtPlayersCount(players) > 0 &&
           PlayerPropertiesExtensions::GetTrPlayersCount(players) > 0 &&
           BombManager::Instance()->IsBomberInitialized();
}

void DefuseRoundStartingState::Exit() {
    TimedMatchState::Exit();
    PlayerControls::Instance()->RequestPartialEnable(this);
    RoomClient::Current().FetchServerTime();
}

}  // namespace game
