#pragma once

#include <array>
#include <functional>

#include "engine/maths/vector.h"

namespace game {

class SoundDevice;

// Reverb from the walls around the ears. It feels its way: a ray in each frame, one direction after the
// other.
class SoundRoom {
public:
    // Metres to the next wall that way, or so many at most.
    using Feeler = std::function<float(Vector3 from, Vector3 direction, float most)>;
    Feeler feel;

    void Update(Vector3 ears, SoundDevice& device);

private:
    // Directions: along the ground first, then up to a roof.
    static constexpr int around = 8;
    static constexpr int count = 12;
    static constexpr float most = 30;

    // The direction along the ground over which one goes up.
    static int Below(int up) { return 2 * (up - around) + 1; }
    // How much of the sky is hidden, 0 to 1.
    float Roof() const;

    std::array<float, count> distances{};
    int next = 0;
    bool isKnown = false;
};

}  // namespace game
