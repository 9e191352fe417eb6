#include "match/flags/capture_the_flag_running_state.h"

#include "hud/boards/team_game_stats_view.h"
#include "match/flags/flag_manager.h"

namespace game {

RoomTable CaptureTheFlagRunningState::Init() {
    RoomTable properties = PlayingState::Init();
    FlagManager::Instance()->InitSpawn();
    return properties;
}

void CaptureTheFlagRunningState::Exit() {
    PlayingState::Exit();
    FlagManager::Instance()->SoundEmitter().Stop();
}

void CaptureTheFlagRunningState::On10SecondsLeft() {
    if (TeamGameStatsView()->IsVisible()) TeamGameStatsView()->SetCriticalTime(true);
}

}  // namespace game
