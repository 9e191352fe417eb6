#pragma once

#include "engine/base/ref.h"

namespace game {

class SoundClip;

// The default microphone.
class Microphone {
public:
    // Records into a clip of that length, round and round. Missing when there is no microphone or it is refused.
    static Ref<SoundClip> Start(int seconds, int rate);
    static void Stop();
    static bool IsRecording();
    // Where the next sample goes.
    static int Position();
};

}  // namespace game
