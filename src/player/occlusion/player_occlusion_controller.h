#pragma once

#include "player/occlusion/object_occludee.h"

namespace game {

class CharacterMover;
class PlayerController;

// The occludee of a player: the capsule that moves, with points spread over the body.
class PlayerOcclusionController : public ObjectOccludee {
public:
    // Also registers the player, for as long as their object lives.
    void PreInitialize() override;
    Box GetBounds() override;
    const Ref<game::PlayerController>& PlayerController() const { return playerController; }

    void VisitFields(FieldVisitor& visit) override;

protected:
    // The offsets stand in the upright plane that faces the viewer; the first ones lean towards them, the
    // last ones away, or the other way round when the viewer is higher.
    void AddHitPoints(Vector3 viewerPosition, std::vector<Vector3>& points) override;

private:
    // The points in metres across the line of sight, and above the ground. Six or more, from the head down.
    std::vector<Vector2> _hitPoints;
    Ref<CharacterMover> characterCollider;
    Ref<game::PlayerController> playerController;
};

}  // namespace game
