#include "core/world/base_zone.h"

#include "engine/maths/random.h"
#include "engine/physics/physics.h"

namespace game {

static constexpr float groundRayLength = 100;
// Keeps what is put there from sinking in.
static constexpr float groundLift = 0.03f;

void BaseZone::OnCreate() {
    bounds = {GetObject().Position(), GetObject().LocalScale() * 0.5f};
}

Vector3 BaseZone::RandomPosition() const {
    const Vector3 size = GetObject().LocalScale();
    const float x = Random::Value() - 0.5f;
    const float z = Random::Value() - 0.5f;
    const Vector3 top = GetObject().Position() + size * Vector3{x, 0.5f, z};
    const std::optional<RayHit> ground =
        Physics::CastRay(top, -Vector3::Up, groundRayLength, Layers::MaskOf(Layers::Default));
    return ground ? ground->point + Vector3::Up * groundLift : top;
}

}  // namespace game
