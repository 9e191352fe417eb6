#include "player/sound/level_acoustics.h"

#include <algorithm>
#include <array>

#include "engine/physics/physics.h"
#include "engine/sound/sound.h"

namespace game {

namespace {

// What stops bullets stops sound.
std::optional<RayHit> FindWall(Vector3 from, Vector3 way, float length) {
    return Physics::CastRay(from, way, length, Layers::MaskOf(Layers::Bullet));
}

// To a little above and before the sound, which may lie on the ground or in a wall. Those of players begin at
// their feet: who is seen over a crate isn't behind a wall.
bool IsBehindWall(Vector3 sound, Vector3 ears) {
    return std::ranges::all_of(std::array{0.5f, 1.4f}, [&](float above) {
        const Vector3 way = sound + Vector3::Up * above - ears;
        return FindWall(ears, way, way.Length() - 0.5f).has_value();
    });
}

float FeelWall(Vector3 ears, Vector3 direction, float most) {
    const std::optional<RayHit> wall = FindWall(ears, direction, most);
    return wall ? wall->distance : most;
}

}  // namespace

void LevelAcoustics::Begin() {
    Sound::SetWalls(&IsBehindWall);
    Sound::SetRoom(&FeelWall);
}

}  // namespace game
