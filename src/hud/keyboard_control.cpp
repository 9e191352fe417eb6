#include "hud/keyboard_control.h"

#include "engine/widgets/input.h"
#include "player/player_inputs.h"
#include "weapons/weapon_id.h"

namespace game {

namespace {

constexpr float slowWalk = 0.45f;
constexpr float lookSpeed = 5;

}  // namespace

PlayerInputs KeyboardControl::GetPlayerInputs() const {
    PlayerInputs inputs;
    for (int slot = 1; slot <= WeaponSlot::Last; ++slot) {
        if (Input::WentDown(Key(int(Key::Digit0) + slot))) inputs.Slot = slot;
    }
    inputs.Reload = Input::WentDown(Key::R);
    // A click that is over before the frame begins is a shot as well.
    inputs.Fire = Input::IsHeld(Key::MouseLeft) || Input::WentDown(Key::MouseLeft);
    inputs.Aim = Input::WentDown(Key::MouseRight);

    Vector2 move{Input::Axis("Horizontal"), Input::Axis("Vertical")};
    if (move.LengthSquared() > 1) move = move.Normalized();
    if (Input::IsHeld(Key::LeftShift)) move *= slowWalk;
    inputs.Horizontal = move.x;
    inputs.Vertical = move.y;

    inputs.Crouch = Input::IsHeld(Key::LeftControl);
    inputs.Jump = Input::WentDown(Key::Space);
    inputs.Drop = Input::WentDown(Key::G);
    inputs.Action = inputs.Pickup = Input::IsHeld(Key::E);
    inputs.Inspect = Input::WentDown(Key::F);
    inputs.AimDelta = Vector2{Input::Axis("Mouse Y"), Input::Axis("Mouse X")} * lookSpeed;
    return inputs;
}

}  // namespace game
