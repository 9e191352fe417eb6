#pragma once

#include <vector>

#include "engine/maths/maths.h"
#include "engine/maths/quaternion.h"
#include "engine/objects/component.h"
#include "engine/objects/object.h"

namespace game {

struct SpawnPoint {
    Vector3 position;
    Quaternion rotation;
};

// An axis-aligned box in the world: spawn zones, bomb sites, buy zones. It is taken from the object's
// position and scale when the component is created, and stays there. The object's rotation doesn't turn it:
// that is where somebody looks who begins in it.
class BaseZone : public Component {
public:
    // A place on the ground below a random point of the box; where there is none, at the height of the top.
    Vector3 RandomPosition() const;
    Quaternion RandomRotation() const { return GetObject().Rotation(); }
    SpawnPoint RandomPoint() const { return {RandomPosition(), RandomRotation()}; }

    const Box& Bounds() const { return bounds; }
    bool IsInZone(Vector3 point) const { return bounds.Contains(point); }

    void OnCreate() override;

private:
    Box bounds;
};

// A random point of one of the zones, in which nobody stands if there is such a one. Several players may come
// in at once, before they know of each other: each of so many has zones of their own, by their rank from 0
// on.
SpawnPoint PickSpawnPoint(const std::vector<Ref<BaseZone>>& zones, int rank, int players);

}  // namespace game
