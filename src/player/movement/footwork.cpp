/*
 * Reworks the legs and hips after the animator has posed them. Each frame Lean turns changes of
 * velocity and yaw into hip offsets, Stand or Follow decides where the feet are shown, MoveHips
 * shifts the hip bone, and Reach bends each leg to its foot. The order matters: Stand needs the
 * braking state and the carried velocity from Lean, and Reach has to start from hips that have
 * already moved.
 */
#include "player/movement/footwork.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "core/world/component_extensions.h"
#include "engine/maths/maths.h"
#include "engine/objects/loop.h"
#include "player/movement/movement_controller.h"

namespace game {

REGISTER_CLASS(Footwork);

namespace {

// Metres: how far hips move out of their place, so that what can be hit stays within reach, and how high they
// are.
constexpr float widestLean = 0.085f;
constexpr float hipHeight = 0.95f;
constexpr float hipRate = 14;
// A foot that is so far from its place, in metres or degrees, takes a step.
constexpr float widestStance = 0.10f;
constexpr float widestTurn = 25;
constexpr float stepDuration = 0.2f;
constexpr float brakingStepDuration = 0.14f;
// How far ahead of its place that step goes: as far as the weight goes on in so many seconds.
constexpr float brakingStepAhead = 0.1f;
constexpr float stepHeight = 0.07f;
// Of an ankle over the ground.
constexpr float ankleHeight = 0.085f;
// Nobody steps further: they have been put somewhere else.
constexpr float longestStep = 0.9f;

}  // namespace

void Footwork::OnPreInitialize() {
    Controller::OnPreInitialize();
    movementController = GetRequiredComponent<MovementController>(*this);
}

void Footwork::OnInitialize(Team team) {
    Controller::OnInitialize(team);
    // Makes the next animator update put both feet where they are posed, instead of pulling them
    // over from an earlier place.
    isPlaced = false;
    carried = {};
    isBraking = false;
    hips = {};
    tilt = {};
    hipYaw = 0;
}

void Footwork::OnMovementLand(float fallDuration) {
    // Only the hips are pushed down; the knees bend because Reach still holds the feet. A fall of
    // 0.4 s gives 0.15, and from 0.6 s on it stays at 0.2.
    hips.Push(Vector3::Up * -std::min(0.05f + 0.25f * fallDuration, 0.2f), hipRate);
}

void Footwork::OnAnimatorUpdated() {
    if (IsFpsViewMode()) return;
    const BipedMap& map = *GetBipedMap();
    const Leg legs[] = {{map.LeftThigh, map.LeftCalf, map.LeftFoot},
                        {map.RightThigh, map.RightCalf, map.RightFoot}};
    // Read before MoveHips, which carries the legs along with the hip bone.
    Place posed[2];
    for (int i = 0; i < 2; ++i) posed[i] = {legs[i].foot->Position(), legs[i].foot->Rotation()};
    for (int i = 0; i < 2; ++i) {
        if (isPlaced && Vector3::Distance(feet[i].shown.position, posed[i].position) < longestStep) continue;
        feet[i] = {posed[i], posed[i], 1};
        lastPosed[i] = posed[i].position;
        // Whoever has been put elsewhere hasn't turned: without this, Lean would take the new yaw
        // for a very fast turn.
        lastYaw = map.GetObject().Angles().y;
    }
    isPlaced = true;

    const float seconds = Time::Delta();
    Lean(seconds);
    if (IsStanding()) {
        Stand(posed, seconds);
    } else {
        Follow(posed, seconds);
    }
    MoveHips();
    for (int i = 0; i < 2; ++i) {
        // The pose without the hip offset; Follow measures the next frame's lag from it.
        lastPosed[i] = posed[i].position;
        Reach(legs[i], feet[i].shown);
    }
}

void Footwork::Lean(float seconds) {
    Vector3 velocity = movementController->Velocity();
    velocity.y = 0;
    // Judged against the old carried velocity, before it catches up. With 4 m/s carried, slowing
    // to 2 gives 8 against a limit of 12 and counts as braking; 3.2 gives 12.8 and doesn't. Below
    // 1 m/s there is too little weight to brake.
    isBraking =
        carried.Length() > 1 && Vector3::Dot(velocity, carried) < 0.75f * Vector3::Dot(carried, carried);
    carried += (velocity - carried) * Clamp01(7 * seconds);
    Vector3 lean = (velocity - carried) * 0.045f;
    if (const float length = lean.Length(); length > widestLean) lean *= widestLean / length;
    // Braking hips stay behind and sink, and the trunk tips forward over them.
    tilt.Swing(lean * (isBraking ? -2.0f : 2.0f), hipRate, seconds);
    // Set after the tilt has had its lean, so that sinking doesn't tip the trunk. At the widest
    // lean the hips aim 0.051 m lower.
    if (isBraking) lean.y = -0.6f * lean.Length();
    hips.Swing(lean, hipRate, seconds);

    const float yaw = GetBipedMap()->GetObject().Angles().y;
    const float turned = DeltaAngle(lastYaw, yaw);
    lastYaw = yaw;
    if (seconds <= 0) return;
    // A turn of 200 degrees a second leads by 12 degrees; from about 267 on, the lead stays at 16.
    hipYaw += (Clamp(turned / seconds * 0.06f, -16, 16) - hipYaw) * Clamp01(10 * seconds);
}

// Braking counts as standing even at speed, so that Stand can plant a foot ahead while the body
// still slides.
bool Footwork::IsStanding() const {
    return movementController->CurrentStateEnum() != MovementStateId::Jump &&
           (isBraking || movementController->translationData.HorizontalSpeed() < 0.4f);
}

void Footwork::Follow(const Place (&posed)[2], float seconds) {
    const float rate = Clamp01(12 * seconds);
    for (int i = 0; i < 2; ++i) {
        Foot& foot = feet[i];
        // Measured from the last pose, so the foot goes along with the animation at once and only
        // its offset fades. At 0.016 s a frame, 0.1 m of offset becomes about 0.081.
        const Vector3 off = foot.shown.position - lastPosed[i];
        foot.shown.position = posed[i].position + off * (1 - rate);
        foot.shown.rotation = Quaternion::Lerp(foot.shown.rotation, posed[i].rotation, rate * 2);
        // Gives up a step that was under way; Stand then begins with both feet down.
        foot.step = 1;
    }
}

// Keeps each foot planted until it is too far from its pose, then moves it in an arc, one foot at
// a time. A need above 1 calls for a step: 0.05 m off counts 0.5, and 30 degrees off counts 1.2,
// and the larger of the two decides.
void Footwork::Stand(const Place (&posed)[2], float seconds) {
    const float lowest = GetObject().Position().y + ankleHeight;
    const Vector3 apart = feet[1].shown.position - feet[0].shown.position;
    // The foot further along the carried velocity is the one that catches the weight.
    const int ahead = Vector3::Dot(apart, carried) > 0 ? 1 : 0;
    // How badly each wants to step, to its place or, while braking, beyond it.
    float need[2];
    for (int i = 0; i < 2; ++i) {
        Foot& foot = feet[i];
        Vector3 goal = posed[i].position;
        // Whoever kneels stands on the toes of one foot.
        goal.y = std::max(goal.y, lowest);
        if (isBraking && i == ahead) goal += carried * brakingStepAhead;
        Vector3 off = goal - foot.shown.position;
        off.y = 0;
        need[i] = std::max(off.Length() / widestStance,
                           Quaternion::Angle(foot.shown.rotation, posed[i].rotation) / widestTurn);
        if (foot.step >= 1) {
            // A planted foot follows in height alone; moving it sideways or turning it would make
            // it slide.
            foot.shown.position.y += (goal.y - foot.shown.position.y) * Clamp01(18 * seconds);
            continue;
        }
        foot.step = std::min(foot.step + seconds / (isBraking ? brakingStepDuration : stepDuration), 1.0f);
        // Starts and ends gently: a quarter of the time covers about 0.16 of the way, half the
        // time half of it. The goal is taken anew each frame, so the foot lands where the pose is
        // by then.
        const float part = foot.step * foot.step * (3 - 2 * foot.step);
        foot.shown.position = Vector3::Lerp(foot.lifted.position, goal, part) +
                              Vector3::Up * (std::sin(foot.step * std::numbers::pi_v<float>) * stepHeight);
        foot.shown.rotation = Quaternion::Lerp(foot.lifted.rotation, posed[i].rotation, part);
    }
    // The other foot has to carry the body, so no step begins while one is under way.
    if (feet[0].step < 1 || feet[1].step < 1) return;
    const int next = need[0] > need[1] ? 0 : 1;
    if (need[next] <= 1) return;
    feet[next].lifted = feet[next].shown;
    feet[next].step = 0;
}

void Footwork::MoveHips() {
    Object& bone = *GetBipedMap()->Hip;
    // The lean as an arc at hip height: 0.17 m over 0.95 m is about 10 degrees.
    const float angle = tilt.value.Length() / hipHeight * RadiansToDegrees;
    const Quaternion turn =
        Quaternion::AngleAxis(angle, Vector3::Cross(Vector3::Up, tilt.value).Normalized()) *
        Quaternion::AngleAxis(hipYaw, Vector3::Up);
    bone.SetPosition(bone.Position() + hips.value);
    bone.SetRotation(turn * bone.Rotation());
}

void Footwork::Reach(const Leg& leg, const Place& goal) {
    const Vector3 hip = leg.thigh->Position(), knee = leg.calf->Position(), ankle = leg.foot->Position();
    const float upper = Vector3::Distance(hip, knee), lower = Vector3::Distance(knee, ankle);
    const Vector3 way = goal.position - hip;
    // Keeps the leg from stretching straight or folding up entirely, so the triangle exists and
    // the root below stays real. A goal out of reach leaves the ankle short of it on the same
    // line.
    const float distance = Clamp(way.Length(), std::abs(upper - lower) + 0.01f, (upper + lower) * 0.999f);
    const Vector3 along = way.Normalized();
    // The knee keeps to its side of the leg, wherever the foot goes.
    const Vector3 before = (ankle - hip).Normalized();
    const Vector3 bend = knee - hip - before * Vector3::Dot(knee - hip, before);
    const Vector3 side = Quaternion::FromTo(before, along) * bend.Normalized();
    // From the cosine rule.
    const float share = (upper * upper + distance * distance - lower * lower) / (2 * upper * distance);
    const Vector3 joint = hip + along * (upper * share) + side * (upper * std::sqrt(1 - share * share));
    leg.thigh->SetRotation(Quaternion::FromTo(knee - hip, joint - hip) * leg.thigh->Rotation());
    // The foot's position is read again because turning the thigh has moved it.
    leg.calf->SetRotation(Quaternion::FromTo(leg.foot->Position() - joint, hip + along * distance - joint) *
                          leg.calf->Rotation());
    // Last, since turning thigh and calf turns the foot with them.
    leg.foot->SetRotation(goal.rotation);
}

}  // namespace game
