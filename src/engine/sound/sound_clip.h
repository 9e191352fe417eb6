#pragma once

#include <mutex>
#include <span>
#include <vector>

#include "engine/assets/asset.h"

namespace game {

// Samples in memory, -1 to 1. Made by code, recorded, or read from a .wav file.
class SoundClip : public Asset {
public:
    // The length counts samples of one channel.
    static Ref<SoundClip> Make(std::string name, int length, int channels, int rate);

    int Length() const { return length; }
    int Channels() const { return channels; }
    // Samples per second.
    int Rate() const { return rate; }

    // From an offset on, as many as fit into the span. A read past the end goes on at the start.
    void Read(std::span<float> samples, int offset) const;
    // Nothing is written past the end.
    void Write(std::span<const float> samples, int offset);

private:
    int length = 0;
    int channels = 1;
    int rate = 0;
    // The microphone writes and the mixer reads on threads of their own.
    mutable std::mutex mutex;
    std::vector<float> samples;
};

}  // namespace game
