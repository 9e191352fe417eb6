#include "matchdata/voice/voice_player.h"

#include <array>

#include "engine/sound/sound_clip.h"
#include "engine/sound/sound_source.h"
#include "matchdata/voice/ring_index.h"
#include "matchdata/voice/voice_manager.h"

namespace game {

REGISTER_CLASS(VoicePlayer);

static constexpr int clipLength = 8000;
static constexpr std::array<float, VoiceManager::PacketSize> silence{};

void VoicePlayer::PreInitilize() {
    clip = SoundClip::Make("Voice", clipLength, 1, VoiceManager::Frequency);
    source = GetObject().Add<SoundSource>();
    source->SetClip(clip);
    source->SetLooping(true);
    source->SetSpatialBlend(0);
    source->SetPlaysAtStart(false);
}

void VoicePlayer::Play(std::span<const float> samples) {
    if (samples.empty() || samples.size() > clipLength) return;
    try {
        CheckUnderrun();
        writePosition = WriteToClip(samples, writePosition);
        WriteToClip(silence, writePosition);
        if (!source->IsPlaying()) {
            if (writePosition > VoiceManager::BufferSize) source->Play();
        } else if (RingIndex::Distance(source->Position(), writePosition, clipLength) >
                   VoiceManager::BufferSize) {
            source->SetPosition(RingIndex::StepBack(writePosition, VoiceManager::BufferSize, clipLength));
        }
    } catch (...) {
        ResetPlayback();
        throw;
    }
}

int VoicePlayer::WriteToClip(std::span<const float> samples, int position) {
    const size_t beforeEnd = std::min(samples.size(), size_t(clipLength - position));
    clip->Write(samples.first(beforeEnd), position);
    clip->Write(samples.subspan(beforeEnd), 0);
    return (position + int(samples.size())) % clipLength;
}

void VoicePlayer::CheckUnderrun() {
    if (!source->IsPlaying() || source->Position() <= writePosition) return;
    // While it is behind, it never has more than that before it.
    if (RingIndex::Distance(source->Position(), writePosition, clipLength) > VoiceManager::BufferSize)
        ResetPlayback();
}

void VoicePlayer::ResetPlayback() {
    source->Stop();
    source->SetPosition(0);
    writePosition = 0;
}

}  // namespace game
