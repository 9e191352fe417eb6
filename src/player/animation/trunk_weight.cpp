#include "player/animation/trunk_weight.h"

#include <utility>
#include <vector>

#include "engine/base/client.h"
#include "engine/maths/maths.h"
#include "engine/objects/loop.h"

namespace game {

REGISTER_CLASS(TrunkWeight);

namespace {

constexpr float chestRate = 10;
constexpr float gazeRate = 16;
// Degrees.
constexpr float widestTilt = 14;
constexpr float widestGaze = 32;
// Metres and degrees a second: whoever is faster was out of sight, or has been put there.
constexpr float fastestWay = 7;
constexpr float fastestTurn = 400;

// The upper bodies in the next picture of one client.
struct NextPicture {
    static inline ClientLocal<NextPicture> Instance;

    NextPicture() {
        Loop::Add(FramePhase::Layout, [this] { Each(&TrunkWeight::Turn); });
        Loop::Add(FramePhase::EndOfFrame, [this] {
            Each(&TrunkWeight::PutBack);
            bodies.clear();
        });
    }
    void Each(void (TrunkWeight::*operation)()) {
        for (const Ref<TrunkWeight>& body : bodies) {
            // Players may be taken away within the frame.
            if (body) (body.Get()->*operation)();
        }
    }
    std::vector<Ref<TrunkWeight>> bodies;
};

Vector3 Clamped(Vector3 value, float most) {
    return {Clamp(value.x, -most, most), Clamp(value.y, -most, most), Clamp(value.z, -most, most)};
}

}  // namespace

void TrunkWeight::OnInitialize(Team team) {
    Controller::OnInitialize(team);
    isPlaced = false;
    velocity = {};
    turning = 0;
    chest = {};
    gaze = {};
}

void TrunkWeight::OnAnimatorUpdated() {
    const float seconds = Time::Delta();
    if (IsFpsViewMode() || seconds <= 0) return;
    turned = GetBipedMap();
    const Object& body = turned->GetObject();
    const Vector3 before = std::exchange(position, body.Position());
    const float yawBefore = std::exchange(yaw, body.Angles().y);
    if (!std::exchange(isPlaced, true)) return;
    const Vector3 speed = Clamped((position - before) / seconds, fastestWay);
    const float turn = Clamp(DeltaAngle(yawBefore, yaw) / seconds, -fastestTurn, fastestTurn);

    // Whoever gets slower is thrown the way they went; whoever starts or runs a curve leans into it.
    const Vector3 thrown = Quaternion::AngleAxis(-yaw, Vector3::Up) * (velocity - speed);
    const float way = speed.Length() < velocity.Length() * 0.98f ? 1 : -1;
    velocity = speed;
    const float spun = std::exchange(turning, turn) - turn;
    chest.Push({way * thrown.z * 2.5f - thrown.y * 2, spun * 0.055f, way * thrown.x * -2.5f}, chestRate);
    chest.Swing({}, chestRate, seconds);
    gaze.Pull(Clamp(turn * 0.11f, -widestGaze, widestGaze), gazeRate, seconds);
    NextPicture::Instance->bodies.emplace_back(this);
}

void TrunkWeight::Turn() {
    Object &spine = *turned->Spine2, &head = *turned->Head;
    chestPosition = spine.LocalPosition();
    chestRotation = spine.LocalRotation();
    headRotation = head.LocalRotation();
    headPosition = head.LocalPosition();

    const Vector3 place = head.Position(), neck = turned->Neck->Position();
    const Quaternion look = head.Rotation();
    const Quaternion body = turned->GetObject().Rotation();
    spine.SetRotation(body * Quaternion::Euler(Clamped(chest.value, widestTilt)) * body.Inverse() *
                      spine.Rotation());
    // The chest swings below the neck.
    spine.SetPosition(spine.Position() + neck - turned->Neck->Position());
    head.SetPosition(place);
    head.SetRotation(Quaternion::AngleAxis(gaze.value, Vector3::Up) * look);
}

void TrunkWeight::PutBack() {
    turned->Spine2->SetLocalPosition(chestPosition);
    turned->Spine2->SetLocalRotation(chestRotation);
    turned->Head->SetLocalRotation(headRotation);
    turned->Head->SetLocalPosition(headPosition);
}

}  // namespace game
