#include "core/world/base_zone.h"

#include <algorithm>

#include "engine/maths/random.h"
#include "engine/physics/character_mover.h"
#include "engine/physics/physics.h"

namespace game {

static constexpr float groundRayLength = 100;
// Keeps what is put there from sinking in.
static constexpr float groundLift = 0.03f;
// Metres, of players: from their feet, and around them.
static constexpr float bodyMiddle = 0.9f;
static constexpr float bodyRadius = 0.5f;
static constexpr int mostTries = 8;

static bool IsPlayer(const Ref<Collider>& collider) {
    return dynamic_cast<const CharacterMover*>(collider.OrNull());
}

void BaseZone::OnCreate() {
    bounds = {GetObject().Position(), GetObject().LocalScale() * 0.5f};
}

Vector3 BaseZone::RandomPosition() const {
    const Vector3 size = GetObject().LocalScale();
    const float x = Random::Value() - 0.5f;
    const float z = Random::Value() - 0.5f;
    const Vector3 top = GetObject().Position() + size * Vector3{x, 0.5f, z};
    const auto look = [](Vector3 from) {
        return Physics::CastRay(from, -Vector3::Up, groundRayLength, Layers::MaskOf(Layers::Default));
    };
    std::optional<RayHit> ground = look(top);
    // Nobody is put on a player's head. A ray that begins inside of somebody doesn't meet them.
    while (ground && IsPlayer(ground->collider)) ground = look(ground->point - Vector3::Up * groundLift);
    return ground ? ground->point + Vector3::Up * groundLift : top;
}

static bool IsTaken(Vector3 place) {
    const std::vector<Ref<Collider>> there =
        Physics::OverlapSphere(place + Vector3::Up * bodyMiddle, bodyRadius, Layers::MaskOf(Layers::Default));
    return std::ranges::any_of(there, &IsPlayer);
}

SpawnPoint PickSpawnPoint(const std::vector<Ref<BaseZone>>& zones, int rank, int players) {
    const int share = std::clamp(players, 1, int(zones.size()));
    const int first = rank % share;
    const int count = (int(zones.size()) - first + share - 1) / share;
    SpawnPoint point;
    for (int tries = 0; tries < mostTries; ++tries) {
        point = zones[first + Random::Range(0, count) * share]->RandomPoint();
        if (!IsTaken(point.position)) break;
    }
    return point;
}

}  // namespace game
