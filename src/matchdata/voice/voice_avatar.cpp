#include "matchdata/voice/voice_avatar.h"

#include <algorithm>
#include <cmath>

#include "matchdata/voice/voice_manager.h"
#include "matchdata/voice/voice_player.h"

namespace game {

REGISTER_CLASS(VoiceAvatar);

static constexpr float scale = 32768;

void VoiceAvatar::PreInitialize() {
    GetObject().SetActive(false);
    voicePlayer = GetObject().Add<VoicePlayer>();
    voicePlayer->PreInitilize();
}

void VoiceAvatar::OnReturnToPool() {
    voicePlayer->OnReturnToPool();
    GetObject().SetActive(false);
    // The speaker may have been cut off in the middle of a word, by a change of teams.
    if (speaker && VoiceManager::IsInitialized()) VoiceManager::Instance()->OnPlayerStoppedSpeaking(speaker);
    speaker = nullptr;
}

void VoiceAvatar::OnRoomStream(RoomStream& stream, const RoomMessageInfo& info) {
    VoiceManager& manager = *VoiceManager::Instance();
    if (stream.IsWriting()) return stream.WriteBytes(ToByteArray(manager.GetSamples()));
    const std::span<const uint8_t> data = stream.ReadBytes();
    if (manager.IsPlayerMuted(info.sender)) return;
    speaker = info.sender;
    const std::vector<float> samples = ToFloatArray(data);
    voicePlayer->Play(samples);
    if (samples.empty()) {
        manager.OnPlayerStoppedSpeaking(speaker);
    } else {
        manager.OnPlayerStartedSpeaking(speaker);
    }
}

std::vector<uint8_t> VoiceAvatar::ToByteArray(std::span<const float> samples) {
    std::vector<uint8_t> data;
    data.reserve(samples.size() * 2);
    for (const float sample : samples) {
        const float whole = std::isnan(sample) ? 0 : std::clamp(sample * scale, -scale, scale - 1);
        const auto bits = uint16_t(int16_t(whole));
        data.push_back(uint8_t(bits));
        data.push_back(uint8_t(bits >> 8));
    }
    return data;
}

std::vector<float> VoiceAvatar::ToFloatArray(std::span<const uint8_t> data) {
    std::vector<float> samples(data.size() / 2);
    for (size_t i = 0; i < samples.size(); ++i)
        samples[i] = float(int16_t(uint16_t(data[2 * i] | data[2 * i + 1] << 8))) / scale;
    return samples;
}

}  // namespace game
