#include "match/match_state.h"

#include "matchdata/game_audio_manager.h"

namespace game {

void MatchState::OnEnter() {
    GameAudioManager::Instance()->StopPlaying();
}
void MatchState::OnExit() {
    GameAudioManager::Instance()->StopPlaying();
}

}  // namespace game
