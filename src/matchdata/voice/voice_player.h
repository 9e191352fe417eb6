#pragma once

#include <span>

#include "engine/objects/component.h"

namespace game {

class SoundClip;
class SoundSource;

// Plays samples as they come in. It begins when there are enough to get over the next pauses, and skips the
// older ones when too many have come, so that nobody is heard later than needed.
class VoicePlayer : public Component {
public:
    // Once.
    void PreInitilize();
    // Nothing for no samples, and for more than its clip holds.
    void Play(std::span<const float> samples);
    void OnReturnToPool() { ResetPlayback(); }

    void OnFrame() override { CheckUnderrun(); }

private:
    // Gives the place behind them.
    int WriteToClip(std::span<const float> samples, int position);
    // All that had come has been played.
    void CheckUnderrun();
    void ResetPlayback();

    Ref<SoundSource> source;
    // Played round and round. What was received ends at the write position, with silence behind it.
    Ref<SoundClip> clip;
    int writePosition = 0;
};

}  // namespace game
