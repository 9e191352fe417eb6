#pragma once

#include <functional>
#include <memory>
#include <span>
#include <vector>

#include "engine/assets/asset.h"

namespace game {

class SoundBuffer;
class SoundDevice;

// Samples in memory, -1 to 1: made by code, recorded, or worked out from a recipe.
class SoundClip : public Asset {
public:
    // The length counts samples of one channel.
    static Ref<SoundClip> Make(std::string name, int length, int channels, int rate);

    int Length() const { return length; }
    int Channels() const { return channels; }
    // Samples per second.
    int Rate() const { return rate; }
    // The duration, which is known before the samples are worked out.
    virtual float Seconds() const { return rate > 0 ? float(length) / float(rate) : 0; }

    // Reads samples from an offset on, as many as fit into the span. A read past the end goes on at the
    // start.
    void Read(std::span<float> into, int offset) const;
    // Nothing is written past the end.
    void Write(std::span<const float> from, int offset);

    // Returns when all samples are there.
    virtual void Finish() {}
    // Work that makes Finish quick, to be run beforehand on any thread; none when there is nothing to do.
    virtual std::function<void()> Preparation() { return nullptr; }
    // Whether another thread is just working it out: Finish would wait for that.
    virtual bool IsBeingMade() const { return false; }
    bool IsOn(const SoundDevice& device) const;
    // Brings the samples to the device as they are now. A device that nobody hears only gets their length.
    std::shared_ptr<SoundBuffer> Upload(const std::shared_ptr<SoundDevice>& device);

protected:
    // Called when the samples are on the device: a clip that can make them again may drop them.
    virtual void OnUploaded() {}
    virtual void MakeAgain() {}
    // Frees the samples. The length stays.
    void DropSamples() { samples = {}; }
    void Take(std::vector<float> value, int ofChannels, int atRate);

private:
    int length = 0;
    int channels = 1;
    int rate = 0;
    std::vector<float> samples;
    std::shared_ptr<SoundBuffer> buffer;
};

}  // namespace game
