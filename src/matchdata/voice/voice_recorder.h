#pragma once

#include <vector>

#include "engine/objects/component.h"

namespace game {

class SoundClip;

// What the player says into the default microphone, piece by piece.
class VoiceRecorder : public Component {
public:
    bool IsSpeaking() const;
    // Nothing happens without a microphone that records one channel.
    void StartSpeaking();
    void StopSpeaking();
    // What has been recorded since the last time, never nothing while it records. After a long pause only the
    // newest piece.
    std::vector<float> GetSamples();

    void OnRemoved() override { StopSpeaking(); }

private:
    // Recorded into round and round. Missing while nobody speaks.
    Ref<SoundClip> clip;
    int readPosition = 0;
};

}  // namespace game
