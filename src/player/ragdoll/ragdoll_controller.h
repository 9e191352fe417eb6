#pragma once

#include <vector>

#include "core/world/team.h"
#include "player/biped_map.h"
#include "player/occlusion/occlusion_handler.h"
#include "player/ragdoll/ragdoll_settings.h"

namespace game {

class RagdollOcclusionController;
class RagdollParameters;
class RigidBody;
class SkinnedMeshLodGroup;
struct HitsMessage;

// A ragdoll, the body of a player who has died: a copy of their character whose bones have weight. It falls
// from their last pose with their speed, pushed by what killed them. Each client has its own; they may fall
// differently.
//
// It is built once and lent many times, see RagdollManager. While it is free its object is inactive.
class RagdollController : public Component, public IOcclusionHandler {
public:
    // --- for the pool ---

    // Gives the character's bones what those of the ragdoll rig have: bodies, shapes, joints, dampers.
    void PreInitialize(const Ref<game::BipedMap>& ragdollRig, const Ref<RagdollParameters>& parameters,
                       const RagdollSettings& settings);
    void OnReturnToPool();

    // --- for the manager ---

    void Initialize(Team team, int playerId);
    // Falls from the pose of another rig. The fall may be over before this returns: when nobody sees it.
    void Simulate(const game::BipedMap& source, Vector3 velocity, const HitsMessage& hits,
                  bool killedByLocalPlayer);

    // Team and number of the player whom the ragdoll stands for; None and 0 while it is free.
    Team GetTeam() const { return team; }
    int PlayerId() const { return playerId; }
    const Ref<game::BipedMap>& BipedMap() const { return bipedMap; }

    void OnPhysicsStep() override;
    void OnLateFrame() override;
    void OnOcclusionBecameVisible() override;
    void OnOcclusionPostBecameVisible() override {}
    void OnOcclusionBecameInvisible() override;

private:
    struct PendingImpulse {
        Ref<RigidBody> body;
        Vector3 impulse;
    };

    void BuildPhysics();
    // Bones that the source lacks stand as in the ragdoll rig.
    void CopyPose(const game::BipedMap& source);
    // Hands and feet may have been within a wall, where the simulation would hold them.
    void StepOutOfWalls();
    // Nobody falls through who still stands: what players move isn't part of the simulation.
    void SlideOffPlayers();
    // Whether the body stays as it lies.
    void Hold(bool still);
    // A chest that stands over its hips goes on falling, so that nobody comes to rest sitting.
    void Topple();
    void Push(const HitsMessage& hits);
    void HitBone(BoneId bone, Vector3 impulse);
    // Pushes a bone: partly at once, the rest with the next physics steps.
    void AddImpulse(BoneId bone, Vector3 impulse);
    Ref<RigidBody> FindBody(BoneId bone) const;
    bool CanReturnWhenHidden() const;
    Routine ReturnAfter(float seconds);

    Ref<game::BipedMap> ragdollRig;
    Ref<game::BipedMap> bipedMap;
    Ref<RagdollParameters> parameters;
    RagdollSettings settings;
    Ref<SkinnedMeshLodGroup> lodGroup;
    Ref<RagdollOcclusionController> occludee;
    std::vector<Ref<RigidBody>> bodies;
    // The darker ground below the body.
    Ref<Object> shade;

    Team team = Team::None;
    int playerId = 0;
    bool killedByLocalPlayer = false;
    std::vector<PendingImpulse> pendingImpulses;
    // Level; zero if nobody knows.
    Vector3 fallDirection;
    // Seconds since the fall began.
    float fallen = 0;
    // How many physics steps still push.
    int impulseStepsLeft = 0;
};

}  // namespace game
