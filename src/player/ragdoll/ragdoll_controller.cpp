/*
 * Lets a pooled body fall in place of a killed player. PreInitialize builds the bodies and joints
 * once by copying a prepared rig; after that each use goes through Initialize, Simulate and
 * finally OnReturnToPool. Simulate takes over the pose and speed of the player and spreads the
 * hits over the bones, and OnPhysicsStep then keeps tipping the body over until it lies still. The
 * body goes back to RagdollManager after a delay or, in some cases, as soon as it is out of sight.
 * Initialize has to come before Simulate, because the id decides both the direction of the fall
 * and whether the body may return early.
 */
#include "player/ragdoll/ragdoll_controller.h"

#include <algorithm>
#include <cmath>
#include <optional>
#include <utility>

#include "core/world/component_extensions.h"
#include "core/world/skinned_mesh_lod_group.h"
#include "engine/objects/loop.h"
#include "engine/physics/box_collider.h"
#include "engine/physics/capsule_collider.h"
#include "engine/physics/character_joint.h"
#include "engine/physics/character_mover.h"
#include "engine/physics/physics.h"
#include "engine/physics/rigid_body.h"
#include "player/animation/physics_damper.h"
#include "player/hits/hits_message.h"
#include "player/ragdoll/ragdoll_manager.h"
#include "player/ragdoll/ragdoll_occlusion_controller.h"
#include "player/ragdoll/ragdoll_parameters.h"
#include "room/room_client.h"

namespace game {

namespace {

using Bone = Ref<Object> BipedMap::*;

// The bones that have weight, each behind the one that it hangs on.
struct Limb {
    Bone bone;
    // Null for the hip, which therefore gets no joint and moves freely.
    Bone parent;
};
// The order matters: BuildPhysics looks up the parent's rigid body while it goes through the list,
// and a limb listed before its parent would be left without a joint. The hip has to stay first, as
// OnPhysicsStep asks bodies[0] whether the body is held.
constexpr Limb limbs[] = {
    {&BipedMap::Hip, nullptr},
    {&BipedMap::Spine1, &BipedMap::Hip},
    {&BipedMap::Spine2, &BipedMap::Spine1},
    {&BipedMap::Head, &BipedMap::Spine2},
    {&BipedMap::LeftUpperarm, &BipedMap::Spine2},
    {&BipedMap::LeftForearm, &BipedMap::LeftUpperarm},
    {&BipedMap::LeftHand, &BipedMap::LeftForearm},
    {&BipedMap::RightUpperarm, &BipedMap::Spine2},
    {&BipedMap::RightForearm, &BipedMap::RightUpperarm},
    {&BipedMap::RightHand, &BipedMap::RightForearm},
    {&BipedMap::LeftThigh, &BipedMap::Hip},
    {&BipedMap::LeftCalf, &BipedMap::LeftThigh},
    {&BipedMap::LeftFoot, &BipedMap::LeftCalf},
    {&BipedMap::RightThigh, &BipedMap::Hip},
    {&BipedMap::RightCalf, &BipedMap::RightThigh},
    {&BipedMap::RightFoot, &BipedMap::RightCalf},
};
// The bones between limbs, which only keep their pose.
constexpr Bone betweenLimbs[] = {&BipedMap::Neck, &BipedMap::LeftShoulder, &BipedMap::RightShoulder};

// A kill pushes at least this much, and a push takes so many physics steps.
constexpr float minTotalImpulse = 50;
// No weapon pushes as hard.
constexpr float maxImpulse = 5000;
constexpr int impulseSteps = 3;

// Takes a capsule if there is one, else a box. A collider of another kind is not copied.
void CopyCollider(const Object& from, Object& to) {
    if (const Ref<CapsuleCollider> capsule = from.Find<CapsuleCollider>()) {
        const Ref<CapsuleCollider> own = to.Add<CapsuleCollider>();
        own->SetCentre(capsule->Centre());
        own->SetDirection(capsule->Direction());
        own->SetRadius(capsule->Radius());
        own->SetHeight(capsule->Height());
        own->SetMaterial(capsule->Material());
    } else if (const Ref<BoxCollider> box = from.Find<BoxCollider>()) {
        const Ref<BoxCollider> own = to.Add<BoxCollider>();
        own->SetCentre(box->Centre());
        own->SetSize(box->Size());
        own->SetMaterial(box->Material());
    }
}

// Pairs children by index, so both hierarchies need the same order below this bone; surplus
// children on either side are left alone. Only rotations are taken, which keeps the lengths of
// this model's own bones.
void CopyRotationsBelow(const Object& from, const Object& to) {
    const int count = std::min(from.ChildCount(), to.ChildCount());
    for (int i = 0; i < count; ++i) {
        to.Child(i)->SetLocalRotation(from.Child(i)->LocalRotation());
        CopyRotationsBelow(*from.Child(i), *to.Child(i));
    }
}

// Necks and shoulders have no weight of their own.
BoneId MapHitBone(BoneId bone) {
    // BuildPhysics gives these bones no rigid body, so AddImpulse would drop a push on them.
    if (bone == BoneId::Neck) return BoneId::Head;
    if (bone == BoneId::LeftShoulder || bone == BoneId::RightShoulder) return BoneId::Spine2;
    return bone;
}

}  // namespace

// Meant for once in the life of the object, since BuildPhysics adds components and fills the list
// of bodies. The rig must be set before that, because CopyPose falls back on it.
void RagdollController::PreInitialize(const Ref<game::BipedMap>& rig, const Ref<RagdollParameters>& values,
                                      const RagdollSettings& returning) {
    ragdollRig = rig;
    parameters = values;
    settings = returning;
    bipedMap = GetRequiredComponent<game::BipedMap>(*this);
    lodGroup = GetRequiredComponent<SkinnedMeshLodGroup>(*this);
    occludee = GetObject().Add<RagdollOcclusionController>();
    occludee->PreInitialize();
    BuildPhysics();
    // A model may lack this child; OnLateFrame then does nothing.
    shade = GetObject().FindChild("Shade");
}

// Gives each limb the layer, mass, drag, collider, damper and joint of the same bone in the rig.
// The rig must have a rigid body on each limb, and a joint on each but the hip.
void RagdollController::BuildPhysics() {
    // Joints count their limits from the pose in which they are made.
    CopyPose(*ragdollRig);
    for (const Limb& limb : limbs) {
        const Object& from = *((*ragdollRig).*limb.bone);
        Object& to = *((*bipedMap).*limb.bone);
        to.SetLayer(from.Layer());
        const Ref<RigidBody> given = GetRequiredComponent<RigidBody>(from);
        const Ref<RigidBody> body = to.Add<RigidBody>();
        body->SetMass(given->Mass());
        body->SetDrag(given->Drag());
        body->SetAngularDrag(given->AngularDrag());
        bodies.push_back(body);
        CopyCollider(from, to);

        // The parent is looked up on this model, not on the rig, so that joints and dampers tie
        // the body to itself.
        const Ref<RigidBody> parent =
            limb.parent ? ((*bipedMap).*limb.parent)->Find<RigidBody>() : Ref<RigidBody>();
        if (const Ref<PhysicsDamper> damper = from.Find<PhysicsDamper>()) {
            const Ref<PhysicsDamper> own = to.Add<PhysicsDamper>();
            own->DamperCurve = damper->DamperCurve;
            own->Mult = damper->Mult;
            own->ParentRigidbody = parent;
        }
        if (!parent) continue;
        const Ref<CharacterJoint> joint = to.Add<CharacterJoint>();
        joint->SetSettings(GetRequiredComponent<CharacterJoint>(from)->Settings());
        joint->Connect(parent);
    }
    // Whatever hangs below the hands has no physics and is not touched by CopyPose, so it gets the
    // rig's pose here and keeps it.
    for (const Bone hand : {&BipedMap::LeftHand, &BipedMap::RightHand})
        CopyRotationsBelow(*((*ragdollRig).*hand), *((*bipedMap).*hand));
}

// Poses this model like the source. A bone that the source lacks takes its rotation from the rig
// instead.
void RagdollController::CopyPose(const game::BipedMap& source) {
    const auto boneOf = [&](Bone bone) -> const Object& {
        return *(source.*bone ? source.*bone : (*ragdollRig).*bone);
    };
    // The root is placed first: moving it after the hip has been set in world space would carry
    // the hip away.
    GetObject().SetPosition(source.GetObject().Position());
    GetObject().SetRotation(source.GetObject().Rotation());
    for (const Bone bone : betweenLimbs) ((*bipedMap).*bone)->SetLocalRotation(boneOf(bone).LocalRotation());
    for (const Limb& limb : limbs)
        ((*bipedMap).*limb.bone)->SetLocalRotation(boneOf(limb.bone).LocalRotation());
    bipedMap->Neck->SetLocalPosition(boneOf(&BipedMap::Neck).LocalPosition());
    if (source.Hip) {
        // Replaces the local rotation set in the loop, so the hip ends exactly where the source
        // has it, whatever lies between root and hip.
        bipedMap->Hip->SetPosition(source.Hip->Position());
        bipedMap->Hip->SetRotation(source.Hip->Rotation());
    } else {
        bipedMap->Hip->SetLocalPosition(ragdollRig->Hip->LocalPosition());
    }
}

// Looks for walls along lines from the hip and the chest to head, hands and feet, and shifts the
// whole body by its hip. Positions are read anew for each line, so a later one already counts the
// earlier shifts.
void RagdollController::StepOutOfWalls() {
    const game::BipedMap& map = *bipedMap;
    const std::pair<const Ref<Object>&, const Ref<Object>&> ways[] = {
        {map.Hip, map.Spine2},       {map.Spine2, map.Head},  {map.Spine2, map.LeftHand},
        {map.Spine2, map.RightHand}, {map.Hip, map.LeftFoot}, {map.Hip, map.RightFoot}};
    constexpr float thickness = 0.08f;
    for (const auto& [from, to] : ways) {
        const std::optional<RayHit> wall =
            Physics::CastLine(from->Position(), to->Position(), Layers::MaskOf(Layers::Default));
        // What one can stand on holds nobody.
        if (!wall || wall->normal.y > 0.5f || dynamic_cast<CharacterMover*>(wall->collider.Get())) continue;
        // How deep the end of the line is behind the wall, plus a margin. With a wall at x = 1
        // facing -x and a hand at 1.3, the depth is 0.3 + 0.08, and the hand ends at 0.92.
        const float depth = Vector3::Dot(wall->point - to->Position(), wall->normal) + thickness;
        map.Hip->SetPosition(map.Hip->Position() + wall->normal * depth);
    }
}

// Treats each player nearby as an upright cylinder and gives limbs inside it an outward speed.
// Velocities are changed rather than positions, which leaves the joints to pull the rest along.
void RagdollController::SlideOffPlayers() {
    for (const Ref<Collider>& collider : Physics::OverlapSphere(bipedMap->Spine1->Position(), 0.9f)) {
        auto* const player = dynamic_cast<CharacterMover*>(collider.Get());
        if (!player) continue;
        const Box space = player->Bounds();
        const float reach = player->Radius() + 0.06f;
        for (const Ref<RigidBody>& body : bodies) {
            Vector3 away = body->GetObject().Position() - space.centre;
            // Players walk over who lies.
            constexpr float knee = 0.4f;
            // Heights count from the middle of the player. With a half height of 0.9, limbs
            // between -0.5 and 0.9 are pushed out.
            if (away.y > space.halfSize.y || away.y < knee - space.halfSize.y) continue;
            away.y = 0;
            const float distance = away.Length();
            // Near the axis there is no direction to push in, and dividing by the distance would
            // blow up.
            if (distance >= reach || distance < 1e-3f) continue;
            const Vector3 out = away / distance;
            // As fast as it takes to be out in a moment.
            const float missing = (reach - distance) * 8 - Vector3::Dot(body->Velocity(), out);
            // Only tops up the speed. With a reach of 0.4 and a distance of 0.15 the goal is 0.25
            // * 8 = 2; a limb already going out at 0.5 gets 1.5 more, and one going at 3 is left
            // as it is.
            if (missing > 0) body->SetVelocity(body->Velocity() + out * missing);
        }
    }
}

// Leaves the renderers off, so a reused body stays unseen until the occludee reports it visible.
// The remains of the last fall are cleared by Simulate and Push.
void RagdollController::OnReturnToPool() {
    team = Team::None;
    playerId = 0;
    occludee->OnReturnToPool();
    lodGroup->SetMeshRenderesEnabled(false);
    GetObject().SetActive(false);
}

void RagdollController::Initialize(Team value, int id) {
    team = value;
    playerId = id;
}

void RagdollController::Simulate(const game::BipedMap& source, Vector3 velocity, const HitsMessage& hits,
                                 bool isLocalKill) {
    // Set before the occludee starts, whose answer may lead to CanReturnWhenHidden, which reads
    // it.
    killedByLocalPlayer = isLocalKill;
    GetObject().SetActive(true);
    fallen = 0;
    // The previous fall may have ended with the bodies held.
    Hold(false);
    CopyPose(source);
    StepOutOfWalls();
    // The occludee's answer may be that the fall is over already.
    occludee->Initialize(true);
    // Going on would push a body that is already back in the pool and start a return for it.
    if (!GetObject().IsActive()) return;

    // From 0 for somebody running the way the hits go to 1 for running straight against them;
    // running across them gives 0.5. The curve turns this into the share of the speed that is
    // kept.
    const float against = Vector3::Angle(velocity, hits.direction) / 180;
    for (const Ref<RigidBody>& body : bodies) {
        body->SetAngularVelocity({});
        body->SetVelocity(velocity * parameters->inertialVelocityDistribution(against));
    }
    Push(hits);
    // Without AutoReturn neither this delay nor going out of sight gives the body back.
    if (settings.AutoReturn) StartRoutine(ReturnAfter(settings.ReturnDelay));
}

// --- pushes ---

void RagdollController::Push(const HitsMessage& hits) {
    pendingImpulses.clear();
    impulseStepsLeft = impulseSteps;
    // Cleared before the direction is checked, so that hits without a usable direction leave
    // nothing of the last fall behind, and Topple adds nothing.
    fallDirection = {};
    // Hits come from other players.
    if (!hits.direction.IsFinite()) return;
    // Past the knees, not over them.
    const Vector3 level = Vector3{hits.direction.x, 0, hits.direction.z}.Normalized();
    // Turned 25 degrees to one side, by whether the id is odd: 7 gives 25, 8 gives -25. The same
    // id and direction give the same fall.
    fallDirection = Quaternion::AngleAxis(playerId % 2 ? 25 : -25, Vector3::Up) * level;
    // A NaN fails this comparison too, and so is left out along with impulses that are too large.
    const auto isSound = [](const HitInfoMessage& hit) { return std::abs(hit.Impulse) < maxImpulse; };
    float total = 0;
    int count = 0;
    for (const HitInfoMessage& hit : hits.hits) {
        if (!isSound(hit)) continue;
        total += hit.Impulse;
        ++count;
    }
    // Weak hits are raised evenly to the minimum. Impulses of 20 and 10 make 30, so each gets (50
    // - 30) / 2 = 10 more. If no hit counted, the division gives infinity, but the loop below then
    // has nothing to apply it to.
    const float bonus = total < minTotalImpulse ? (minTotalImpulse - total) / float(count) : 0;
    // A little upwards.
    const Vector3 way = (hits.direction.Normalized() * 3 + Vector3::Up).Normalized();
    // One part up to three along lifts a level hit by about 18 degrees.
    for (const HitInfoMessage& hit : hits.hits) {
        if (isSound(hit)) HitBone(MapHitBone(hit.Bone), way * (hit.Impulse + bonus));
    }
}

// Shares an impulse between the bone and its group in proportion to their multipliers. Dividing by
// the sum keeps the total: with 2 for the bone and 1 for each of two others, it gets half and they
// get a quarter each.
void RagdollController::HitBone(BoneId bone, Vector3 impulse) {
    const std::vector<RagdollParameters::BoneAffectGroup>& groups = parameters->boneAffectGroup;
    const auto group = std::ranges::find(groups, bone, &RagdollParameters::BoneAffectGroup::targetBone);
    float sum = 0;
    if (group != groups.end()) {
        sum = group->targetBoneImpulseMult;
        for (const auto& other : group->affectedBones) sum += other.impulseMult;
    }
    // Covers a bone without a group as well as multipliers that add up to zero. Past this line the
    // group exists and the division is sound.
    if (sum == 0) return AddImpulse(bone, impulse);
    for (const auto& other : group->affectedBones)
        AddImpulse(other.bone, impulse * (other.impulseMult / sum));
    AddImpulse(bone, impulse * (group->targetBoneImpulseMult / sum));
}

void RagdollController::AddImpulse(BoneId bone, Vector3 impulse) {
    const Ref<RigidBody> body = FindBody(bone);
    // The share of a bone without a body is dropped, not passed on to others.
    if (!body) return;
    body->AddImpulse(impulse / impulseSteps);
    pendingImpulses.push_back({body, impulse});
}

// Null if the model lacks the bone or the bone has no physics.
Ref<RigidBody> RagdollController::FindBody(BoneId bone) const {
    const Ref<Object>& at = bipedMap->GetBone(bone);
    return at ? at->Find<RigidBody>() : nullptr;
}

// Kinematic bodies ignore forces and joints, so a held body freezes in its pose until Simulate
// frees it.
void RagdollController::Hold(bool still) {
    for (const Ref<RigidBody>& body : bodies) body->SetKinematic(still);
}

// Pushes chest and head sideways while the chest is above the hip, so that the body can't stay
// balanced on its legs. The push shrinks with the height and ends below 8 centimetres.
void RagdollController::Topple() {
    const float upright = bipedMap->Spine2->Position().y - bipedMap->Hip->Position().y;
    if (upright < 0.08f) return;
    // Metres per second squared for each metre of height.
    constexpr float pull = 26;
    // With the chest 0.4 above the hip and steps of 0.02 seconds, this adds 0.4 * 26 * 0.02 =
    // 0.208 metres per second in each step.
    const Vector3 gained = fallDirection * (upright * pull * Time::PhysicsDelta());
    for (const Ref<Object>& bone : {bipedMap->Spine2, bipedMap->Head}) {
        const Ref<RigidBody> body = bone->Find<RigidBody>();
        body->SetVelocity(body->Velocity() + gained);
    }
}

void RagdollController::OnPhysicsStep() {
    // Who lies lies still: limbs whose joints are bent to their limits would go on creeping.
    constexpr float longestFall = 1.6f;
    fallen += Time::PhysicsDelta();
    // Checked again in each step, so a body that still slides or drops after 1.6 seconds is held
    // once its hip has slowed down.
    if (fallen > longestFall && bipedMap->Hip->Find<RigidBody>()->Velocity().Length() < 0.15f) Hold(true);
    // Hold switches all bodies together, so the first one speaks for the rest.
    if (bodies[0]->IsKinematic()) return;
    // Between a wall and a player nobody is held upright.
    if (fallen < 0.7f) SlideOffPlayers();
    Topple();
    if (impulseStepsLeft == 0) return;
    --impulseStepsLeft;
    for (const PendingImpulse& pending : pendingImpulses)
        pending.body->AddImpulse(pending.impulse / impulseSteps);
}

// Keeps the flat shade on the ground below the body, turned and stretched from the feet to the
// head.
void RagdollController::OnLateFrame() {
    if (!shade) return;
    const game::BipedMap& map = *bipedMap;
    const Vector3 feet = (map.LeftFoot->Position() + map.RightFoot->Position()) / 2;
    const Vector3 middle = (map.Hip->Position() + map.Spine2->Position() + feet) / 3;
    // The ray starts 0.3 above the middle of the body, so ground is found down to 1.7 below it.
    // Farther up, the shade is hidden.
    const std::optional<RayHit> ground =
        Physics::CastRay(middle + Vector3::Up * 0.3f, -Vector3::Up, 2, Layers::MaskOf(Layers::Default));
    shade->SetActive(ground.has_value());
    if (!ground) return;
    // Round below somebody who stands, long below who lies.
    Vector3 along = map.Head->Position() - feet;
    // Only the level part counts: it is near zero for somebody upright and about the body's length
    // for one lying flat.
    along.y = 0;
    shade->SetPosition(ground->point + Vector3::Up * 0.02f);
    // The shade faces down with its long side along the body. With head and feet almost in line
    // above each other there is no such direction, and a fixed one is used.
    shade->SetRotation(
        Quaternion::LookRotation(-Vector3::Up, along.Length() > 0.05f ? along : Vector3::Forward));
    // Upright the length is 0.9; with head and feet 1.6 apart it is 0.9 + 1.44 = 2.34.
    shade->SetLocalScale({1.1f, 0.9f + along.Length() * 0.9f, 1});
}

// --- the end ---

bool RagdollController::CanReturnWhenHidden() const {
    // The dead look back at their own body, which lies behind their eyes at first.
    const bool isOwn = playerId == RoomClient::Current().LocalPlayer().Number();
    // The player's own body waits for the delay even when hidden. So does one that the local
    // player killed, unless the settings allow its early return.
    return settings.AutoReturn && !isOwn && (settings.ReturnLocalKillsWhenHidden || !killedByLocalPlayer);
}

void RagdollController::OnOcclusionBecameVisible() {
    lodGroup->SetMeshRenderesEnabled(true);
}

// Can run inside Simulate, when the occludee finds the new body hidden at once; Simulate notices
// the return by the object being inactive.
void RagdollController::OnOcclusionBecameInvisible() {
    lodGroup->SetMeshRenderesEnabled(false);
    if (CanReturnWhenHidden()) RagdollManager::Instance()->ReturnToPool(Ref<RagdollController>(this));
}

Routine RagdollController::ReturnAfter(float seconds) {
    co_yield Wait::Seconds(seconds);
    RagdollManager::Instance()->ReturnToPool(Ref<RagdollController>(this));
}

}  // namespace game
