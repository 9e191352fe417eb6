#pragma once

#include <cstdint>
#include <span>
#include <vector>

#include "core/pools/poolable.h"
#include "core/rooms/photon_behavior.h"

namespace game {

class VoicePlayer;

// Carries the voice of one player to their teammates: its state is what they have said since the last one,
// and nothing while they are silent.
class VoiceAvatar : public PhotonBehavior, public RoomStreamer, public IPoolable {
public:
    void OnRoomStream(RoomStream& stream, const RoomMessageInfo& info) override;
    void PreInitialize() override;
    void Initialize() override { GetObject().SetActive(true); }
    void OnReturnToPool() override;

    // Turns samples from -1 to 1 into whole numbers of two bytes, the low one first. What is louder is cut
    // off.
    static std::vector<uint8_t> ToByteArray(std::span<const float> samples);
    // Turns bytes back into samples. An odd byte at the end is left out.
    static std::vector<float> ToFloatArray(std::span<const uint8_t> data);

private:
    Ref<VoicePlayer> voicePlayer;
    // The player who was heard last.
    RoomPlayer speaker;
};

}  // namespace game
