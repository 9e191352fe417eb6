#include "matchdata/voice/voice_recorder.h"

#include "engine/sound/microphone.h"
#include "engine/sound/sound_clip.h"
#include "matchdata/voice/ring_index.h"
#include "matchdata/voice/voice_manager.h"

namespace game {

REGISTER_CLASS(VoiceRecorder);

static constexpr int clipSamples = VoiceManager::SourceLengthSecs * VoiceManager::Frequency;

bool VoiceRecorder::IsSpeaking() const {
    return clip && Microphone::IsRecording();
}

void VoiceRecorder::StartSpeaking() {
    if (IsSpeaking()) return;
    clip = Microphone::Start(VoiceManager::SourceLengthSecs, VoiceManager::Frequency);
    if (clip && clip->Channels() > 1) StopSpeaking();
}

void VoiceRecorder::StopSpeaking() {
    if (!IsSpeaking()) return;
    Microphone::Stop();
    clip = nullptr;
}

std::vector<float> VoiceRecorder::GetSamples() {
    if (!IsSpeaking()) return {};
    const int end = Microphone::Position();
    int count = RingIndex::Distance(readPosition, end, clipSamples);
    if (count > VoiceManager::BufferSize) {
        count = VoiceManager::PacketSize;
        readPosition = RingIndex::StepBack(end, count, clipSamples);
    }
    std::vector<float> samples(size_t(count), 0.0f);
    clip->Read(samples, readPosition);
    readPosition = RingIndex::Advance(readPosition, count, clipSamples);
    return samples;
}

}  // namespace game
