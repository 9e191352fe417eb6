#include "hud/camera_character_follower.h"

#include "engine/maths/maths.h"
#include "engine/physics/physics.h"
#include "hud/player_controls.h"
#include "player/player_inputs.h"

namespace game {

namespace {

// Metres: how high above the target's foot the camera looks, how far away it is, and how far before a wall.
constexpr float Height = 1.5f;
constexpr float Distance = 3;
constexpr float WallDistance = 0.3f;

Vector2 GetAimDelta() {
    const Ref<PlayerControls>& controls = PlayerControls::Instance();
    if (!controls) return {};
    return controls->SourceType() == InputSourceType::TouchScreen ? controls->GetTouchInputs().AimDelta
                                                                  : controls->GetKeyboardInputs().AimDelta;
}

}  // namespace

void CameraCharacterFollower::Follow(const Ref<Object>& value) {
    target = value;
    GetObject().SetRotation(target->Rotation());
}

void CameraCharacterFollower::OnFrame() {
    if (!target) return;
    Object& camera = GetObject();
    const Vector2 input = GetAimDelta();
    const Vector3 angles = camera.Angles();
    const float elevation = Clamp(input.x - DeltaAngle(0, angles.x), -60, 60);
    camera.SetAngles({-elevation, angles.y + input.y, 0});

    const Vector3 centre = target->Position() + Vector3::Up * Height;
    const Vector3 ahead = camera.Forward();
    const std::optional<RayHit> wall =
        Physics::CastRay(centre, -ahead, Distance, Layers::MaskOf(Layers::Default));
    camera.SetPosition(wall ? wall->point + ahead * WallDistance : centre - ahead * Distance);
}

REGISTER_CLASS(CameraCharacterFollower);

}  // namespace game
