#include "match/armsrace/arms_race_running_state.h"

#include <algorithm>

#include "match/armsrace/arms_race_controller.h"
#include "match/armsrace/arms_race_levels.h"
#include "matchdata/game_audio_manager.h"
#include "matchdata/game_state_id.h"
#include "room/room_client.h"

namespace game {

uint8_t ArmsRaceRunningState::GetId() const {
    return GameStateId::Playing;
}

void ArmsRaceRunningState::Setup(GameController& controller) {
    armsRace = &dynamic_cast<ArmsRaceController&>(controller);
}

void ArmsRaceRunningState::Enter() {
    armsRace->SpawnPlayer();
    GameAudioManager::Instance()->StopPlaying();
}

bool ArmsRaceRunningState::IsFinished() {
    const int last = int(armsRace->Weapons().size());
    return std::ranges::any_of(RoomClient::Current().Players(), [last](const RoomPlayer& player) {
        return ArmsRaceLevels::GetLevel(player) == last;
    });
}

}  // namespace game
