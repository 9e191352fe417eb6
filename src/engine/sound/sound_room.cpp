#include "engine/sound/sound_room.h"

#include <algorithm>
#include <cmath>

#include "engine/sound/sound_device.h"

namespace game {

static constexpr float eighthTurn = 0.7853982f;
// Metres to the side for each metre up, on the way to a roof.
static constexpr float aside = 0.7f;

void SoundRoom::Update(Vector3 ears, SoundDevice& device) {
    if (!feel || !device.Room()) return;
    do {
        const bool goesUp = next >= around;
        const float angle = eighthTurn * float(goesUp ? Below(next) : next);
        const float out = goesUp ? aside : 1;
        const Vector3 way(out * std::sin(angle), goesUp ? 1 : 0.15f, out * std::cos(angle));
        distances[size_t(next)] = feel(ears, way.Normalized(), most);
        next = (next + 1) % count;
        // All at once at first.
    } while (!isKnown && next != 0);
    if (next % 4 != 0 && isKnown) return;
    isKnown = true;
    // Half of the walls are nearer: a room stays one with its door open.
    std::array<float, around> walls;
    std::copy_n(distances.begin(), around, walls.begin());
    std::ranges::nth_element(walls, walls.begin() + around / 2 - 1);
    device.SetRoom(walls[around / 2 - 1], Roof());
}

float SoundRoom::Roof() const {
    int covered = 0;
    for (int i = around; i < count; ++i) {
        const float distance = distances[size_t(i)];
        // What is met as far away as the wall below it is that wall.
        const float wall = distances[size_t(Below(i))];
        covered += distance < most && distance * aside / std::hypot(aside, 1.0f) < wall * 0.9f;
    }
    return float(covered) / float(count - around);
}

}  // namespace game
