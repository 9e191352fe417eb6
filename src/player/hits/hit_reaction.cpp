#include "player/hits/hit_reaction.h"

#include "engine/maths/maths.h"
#include "engine/objects/loop.h"

namespace game {

REGISTER_CLASS(HitReaction);

static constexpr float rate = 13;

void HitReaction::OnInitialize(Team team) {
    Controller::OnInitialize(team);
    struck = nullptr;
    turn = {};
}

void HitReaction::OnPlayerHit(const HitEventArgs& hit) {
    if (IsFpsViewMode()) return;
    const BipedMap& map = *GetBipedMap();
    const HitInfoMessage& first = hit.HitsMessage.FirstHit();
    // Hips carry all the rest.
    const bool isTrunk = BipedMap::IsTorso(first.Bone) || first.Bone == BoneId::Hip;
    const Ref<Object> bone = first.Bone == BoneId::Hip ? map.Spine1 : map.GetBone(first.Bone);
    if (!bone) return;
    // Explosions don't say where.
    const bool hasPoint = first.Point.Length() > 1e-5f;
    const Vector3 lever = hasPoint ? first.Point - bone->Position() : Vector3::Up;
    const Vector3 axis = Vector3::Cross(lever, hit.HitsMessage.direction).Normalized();
    if (bone != struck) turn = {};
    struck = bone;
    turn.Push(axis * Clamp(float(hit.Damage) * 0.4f, 8, isTrunk ? 12 : 22), rate);
}

void HitReaction::OnAnimatorUpdated() {
    if (!struck || IsFpsViewMode()) return;
    turn.Pull({}, rate, Time::Delta());
    // Too little to be seen, and no more to come.
    if (turn.value.Length() < 0.01f && turn.speed.Length() < 0.1f) {
        struck = nullptr;
        return;
    }
    struck->SetRotation(Quaternion::AngleAxis(turn.value.Length(), turn.value.Normalized()) *
                        struck->Rotation());
}

}  // namespace game
