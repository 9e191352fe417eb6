#pragma once

#include <vector>

#include "engine/objects/component.h"

namespace game {

class SoundClip;

// The microphone: what the player says into the default one, piece by piece.
class VoiceRecorder : public Component {
public:
    bool IsSpeaking() const;
    // Begins to record. Nothing happens without a microphone that records one channel.
    void StartSpeaking();
    void StopSpeaking();
    // The samples since the last call, never nothing while it records. After a long pause only the newest
    // piece.
    std::vector<float> GetSamples();

    void OnRemoved() override { StopSpeaking(); }

private:
    // The clip, which is recorded into round and round. Missing while nobody speaks.
    Ref<SoundClip> clip;
    int readPosition = 0;
};

}  // namespace game
