#pragma once

#include <functional>
#include <span>

#include "engine/base/ref.h"

namespace game {

class SoundClip;

// The default microphone.
class Microphone {
public:
    // Records one channel into a new clip of that length, round and round. Missing when there is no
    // microphone or its use is refused.
    static Ref<SoundClip> Start(int seconds, int rate);
    static void Stop();
    static bool IsRecording();
    // Where in the clip the next sample goes.
    static int Position();

    // Takes the place of the device, for tests: fills in samples and gives their number, less than asked for
    // when there are no more yet.
    using Input = std::function<int(std::span<float> samples)>;
    static void SetInput(Input input);
};

}  // namespace game
