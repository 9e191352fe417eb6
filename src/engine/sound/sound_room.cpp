#include "engine/sound/sound_room.h"

#include <algorithm>
#include <cmath>

#include "engine/sound/sound_device.h"

namespace game {

void SoundRoom::Update(Vector3 ears, SoundDevice& device) {
    if (!feel) return;
    // Eight along the ground, four up to a roof.
    do {
        const float angle = float(next) * 0.7853982f;
        const Vector3 way = next < 8 ? Vector3(std::sin(angle), 0.15f, std::cos(angle))
                                     : Vector3(std::sin(angle) * 0.4f, 1, std::cos(angle) * 0.4f);
        distances[size_t(next)] = feel(ears, way.Normalized(), most);
        next = (next + 1) % count;
        // All at once at first.
    } while (!isKnown && next != 0);
    if (next % 4 != 0 && isKnown) return;
    isKnown = true;
    // Half of the walls are nearer: a room stays one with its door open.
    std::array<float, 8> around;
    std::copy_n(distances.begin(), around.size(), around.begin());
    std::ranges::nth_element(around, around.begin() + 3);
    float roof = 0;
    for (int i = 8; i < count; ++i) roof += distances[size_t(i)] < most ? 0.25f : 0;
    device.SetRoom(around[3], roof);
}

}  // namespace game
