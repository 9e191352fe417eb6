#pragma once

#include <functional>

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
    // On the ground below a random point of the box; where there is none, at the height of the top.
    Vector3 RandomPosition() const;
    Quaternion RandomRotation() const { return GetObject().Rotation(); }
    SpawnPoint RandomPoint() const { return {RandomPosition(), RandomRotation()}; }

    const Box& Bounds() const { return bounds; }
    bool IsInZone(Vector3 point) const { return bounds.Contains(point); }

    void OnCreate() override;

private:
    Box bounds;
};

// A random point in which nobody stands, each try in the zone that comes next. After some of them it is any.
SpawnPoint PickFreePoint(const std::function<const BaseZone&()>& nextZone);

}  // namespace game
