#include "match/playing_state.h"

#include "match/game_controller.h"
#include "matchdata/game_audio_manager.h"
#include "matchdata/game_state_id.h"
#include "room/room_client.h"

namespace game {

// Seconds before the end.
static constexpr double closingTime = 120;

uint8_t PlayingState::GetId() const {
    return GameStateId::Playing;
}

void PlayingState::Setup(GameController& controller) {
    gameController = &controller;
}

void PlayingState::Enter() {
    TimedMatchState::Enter();
    gameController->SpawnPlayer();
}

void PlayingState::Update() {
    TimedMatchState::Update();
    const double left = GetTimeLeft();
    const RoomClient& client = RoomClient::Current();
    if (left < closingTime && !isRoomHidden && client.IsMaster()) {
        client.CurrentRoom()->SetVisible(false);
        isRoomHidden = true;
    }
}

void PlayingState::On10SecondsLeft() {
    GameAudioManager::Instance()->Play10SecondsWarning();
}

void PlayingState::Exit() {
    RoomClient::Current().FetchServerTime();
}

}  // namespace game
