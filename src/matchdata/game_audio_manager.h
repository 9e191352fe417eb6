#pragma once

#include <string>
#include <vector>

#include "core/singleton.h"
#include "matchdata/game_sound_parameters.h"

namespace game {

class GameMode;

// The signals that the states of a match give, and the music of a match. It has no music so far: the
// operations below mark where it would change.
class GameAudioManager : public LazySingleton<GameAudioManager> {
public:
    void PlayClockTick() { PlayOnce(parameters->ClockTick()); }
    void PlayWarmupClockTick() { PlayOnce(parameters->WarmupClockTick()); }
    void PlayWarmupClockTickFinish() { PlayOnce(parameters->WarmupClockTickFinish()); }
    void PlayRewardTick() { PlayOnce(parameters->RewardItem()); }

    void StopPlaying() {}
    void ForceStopPlaying() {}
    void PlayWarmup() {}
    void PlayRoundStarting() {}
    void Play10SecondsWarning() {}
    void PlayBombPlanted() {}
    void PlayWinner() {}
    void PlayLose() {}
    void Play(const Ref<GameMode>& mode) { currentMode = mode; }

    // Loads the banks, and returns when all their sounds are there. One that can't be loaded is logged and
    // left out.
    void Load(const std::vector<std::string>& banks);
    void Unload(const std::vector<std::string>& banks);

    void OnCreate() override;

private:
    static void PlayOnce(const std::string& path);

    Ref<GameSoundParameters> parameters;
    Ref<GameMode> currentMode;
};

}  // namespace game
