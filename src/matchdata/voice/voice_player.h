#pragma once

#include <span>

#include "engine/objects/component.h"

namespace game {

class SoundClip;
class SoundSource;

// Plays voice as it comes in (jitter buffer). It begins when there are enough samples to get over the next
// pauses, and skips the older ones when too many have come, so that nobody is heard later than needed.
class VoicePlayer : public Component {
public:
    // Called once.
    void PreInitilize();
    // Adds samples. Nothing for no samples, and for more than its clip holds.
    void Play(std::span<const float> samples);
    void OnReturnToPool() { ResetPlayback(); }

    void OnFrame() override { CheckUnderrun(); }

private:
    // Writes the samples and returns the place behind them.
    int WriteToClip(std::span<const float> samples, int position);
    // Stops when all that had come has been played.
    void CheckUnderrun();
    void ResetPlayback();

    Ref<SoundSource> source;
    // The clip, which is played round and round. What was received ends at the write position, with silence
    // behind it.
    Ref<SoundClip> clip;
    int writePosition = 0;
};

}  // namespace game
