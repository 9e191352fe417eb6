#include "match/timed_match_state.h"

#include "matchdata/game_audio_manager.h"
#include "matchdata/game_rpc_helper.h"
#include "matchdata/room_properties_extensions.h"
#include "room/room_client.h"

namespace game {

RoomTable TimedMatchState::Init() {
    RoomTable properties;
    RoomPropertiesExtensions::SetTime(properties, RoomClient::Current().Time());
    return properties;
}

void TimedMatchState::Enter() {
    MatchState::Enter();
    hasWarnedOf10Seconds = false;
    hasWarnedOf5Seconds = false;
    lastTick = duration;
}

void TimedMatchState::Update() {
    const double left = GetTimeLeft();
    if (!hasWarnedOf5Seconds && left <= 5) {
        hasWarnedOf5Seconds = true;
        On5SecondsLeft();
    }
    if (!hasWarnedOf10Seconds && left <= 10) {
        hasWarnedOf10Seconds = true;
        On10SecondsLeft();
    }
}

bool TimedMatchState::IsFinished() {
    return GameRpcHelper::GetTimePassed() > duration;
}

double TimedMatchState::GetTimeLeft() const {
    return GameRpcHelper::GetTimeLeft(duration);
}

void TimedMatchState::TickClock() {
    Tick([] { GameAudioManager::Instance()->PlayClockTick(); });
}

void TimedMatchState::TickWarmupClock() {
    Tick([] { GameAudioManager::Instance()->PlayWarmupClockTick(); });
}

void TimedMatchState::Tick(void (*play)()) {
    const double left = GetTimeLeft();
    if (lastTick - left < 1) return;
    lastTick = left;
    play();
}

}  // namespace game
