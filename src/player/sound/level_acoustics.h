#pragma once

namespace game {

// Room acoustics (sound occlusion and reverb): lets the ears hear the level that they are in, what stands
// between them and a sound, and what gives it back.
class LevelAcoustics {
public:
    // Begins for the current client, in whatever level it is from now on.
    static void Begin();
};

}  // namespace game
