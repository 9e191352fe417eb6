/*
 * Casts rays against the bullet layer to place a camera around a point it looks at. One function
 * shortens a given way, the other picks a direction; used together, the second's result still
 * needs the first, since the emptiest way may be blocked.
 */
#include "player/camera/free_view.h"

#include "engine/maths/quaternion.h"
#include "engine/physics/physics.h"

namespace game {

// Metres before a wall, and around a camera within which a player hides everything else.
static constexpr float roomOfCamera = 0.3f, roomOfPlayer = 0.6f;

static std::optional<RayHit> FindWall(Vector3 from, Vector3 direction, float length) {
    // Looks a little past the end, so that a wall just behind the wanted place counts too.
    return Physics::CastRay(from, direction, length + roomOfCamera, Layers::MaskOf(Layers::Bullet));
}

Vector3 FreeView::StopBeforeWall(Vector3 seen, Vector3 wanted) {
    const Vector3 direction = (wanted - seen).Normalized();
    const std::optional<RayHit> wall = FindWall(seen, direction, Vector3::Distance(seen, wanted));
    // With a wall 0.9 ahead, the camera stops at 0.6.
    return wall ? wall->point - direction * roomOfCamera : wanted;
}

Vector3 FreeView::FindWay(Vector3 seen, Vector3 direction, float length) {
    Vector3 emptiest = direction;
    float most = 0;
    // Ordered by growing turn, so the first free way is also the nearest to the wanted one.
    for (const float turn : {0, 30, -30, 60, -60, 90, -90, 130, -130, 180}) {
        const Vector3 way = Quaternion::Euler(0, turn, 0) * direction;
        const std::optional<RayHit> wall = FindWall(seen, way, length);
        if (!wall &&
            Physics::OverlapSphere(seen + way * length, roomOfPlayer, Layers::MaskOf(Layers::PlayerHitbox))
                .empty())
            return way;
        // A player at the end counts as a wall 0.6 before it: for a length of 2 that is 1.4,
        // better than a wall at 1. Equal ways keep the smaller turn.
        const float free = wall ? wall->distance : length - roomOfPlayer;
        if (free > most) {
            most = free;
            emptiest = way;
        }
    }
    return emptiest;
}

}  // namespace game
