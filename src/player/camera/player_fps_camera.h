#pragma once

#include "core/records/transform_tr.h"
#include "engine/base/client.h"
#include "engine/render/camera.h"
#include "settings/game_settings.h"

namespace game {

class GunController;
class PlayerController;

// The camera that shows the arms and the weapon of the player through whose eyes the scene is seen. It
// follows the arms' animation, and goes up to a raised sight. One in a match.
class PlayerFPSCamera : public Component {
public:
    // Degrees.
    static constexpr int StandardFov = 45;
    static constexpr int ClassicFov = 36;

    // The one of the scene; "PlayerFPSCamera not found" when there is none.
    static const Ref<PlayerFPSCamera>& Instance();

    const Ref<game::Camera>& Camera() const { return camera; }
    const Ref<game::PlayerController>& PlayerController() const { return playerController; }
    // As the player has it in the settings.
    game::FieldOfViewType FieldOfViewType() const { return fieldOfViewType; }

    // Goes under the holder, and away from the player before. Arms that were hidden stay so.
    void AttachToPlayer(const Ref<game::PlayerController>& player, const Ref<Object>& holder);
    // Stays where it is in the world, and stands still. Only while attached.
    void DetachFromPlayer();

    // Shows the arms again, or hides them: behind a scope, and while weapons change.
    void EnableCamera();
    void DisableCamera();
};

}  // namespace game
