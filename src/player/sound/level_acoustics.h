#pragma once

namespace game {

// Lets the ears hear the level that they are in: what stands between them and a sound, and what gives it back.
class LevelAcoustics {
public:
    // For the current client, in whatever level it is from now on.
    static void Begin();
};

}  // namespace game
