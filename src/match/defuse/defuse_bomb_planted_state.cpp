#include "match/defuse/defuse_bomb_planted_state.h"

#include "matchdata/game_audio_manager.h"
#include "matchdata/game_rpc_helper.h"
#include "matchdata/game_state_id.h"
#include "matchdata/player_properties_extensions.h"
#include "player/bomb/bomb_manager.h"
#include "room/room_client.h"
#include "settings/audio_volume_manager.h"

namespace game {

// Seconds after the plant. Who comes in later hears no music.
static constexpr double MusicDelay = 3;

uint8_t DefuseBombPlantedState::GetId() const {
    return GameStateId::BombPlanted;
}

void DefuseBombPlantedState::Enter() {
    GameRpcHelper::Instance()->ClearRpc();
    if (AudioVolumeManager::Instance()->Settings()->MusicOfPlantedBomb &&
        RoomClient::Current().Time() - BombManager::Instance()->PlantServerTime() <= MusicDelay)
        GameAudioManager::Instance()->PlayBombPlanted();
}

bool DefuseBombPlantedState::IsFinished() {
    const BombManager& bomb = *BombManager::Instance();
    if (!bomb.IsDone()) {
        return PlayerPropertiesExtensions::IsAllDead(RoomClient::Current().Players(), Team::Ct) &&
               GameRpcHelper::Instance()->ServerCallback();
    }
    return !bomb.IsDefused() || RoomClient::Current().Time() - bomb.DefuseTime() >= defusedPause;
}

void DefuseBombPlantedState::Exit() {
    RoomClient::Current().FetchServerTime();
}

}  // namespace game
