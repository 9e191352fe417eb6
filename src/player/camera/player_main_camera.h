#pragma once

#include "core/world/scene_instance.h"
#include "engine/render/camera.h"

namespace game {

class CameraAnimationController;
class CameraScopeZoomer;
class PlayerController;
struct HitsMessage;

// The main camera, which shows the world as one player sees it, or nobody's. One in a scene. A spectator's
// view is this camera attached to somebody else.
class PlayerMainCamera : public SceneInstance<PlayerMainCamera> {
public:
    const Ref<game::Camera>& Camera() const { return camera; }
    // The player to whom the camera is attached; missing while it is free.
    const Ref<game::PlayerController>& PlayerController() const { return playerController; }
    bool IsAttached() const { return bool(playerController); }
    bool IsAttachedTo(int playerId) const;

    // Moves the camera under the holder, and away from the player before.
    void AttachToPlayer(const Ref<game::PlayerController>& player, const Ref<Object>& holder);
    // Frees the camera, which stays where it is in the world. Only while attached.
    void DetachFromPlayer();

    // The view is thrown to where the hit pushes it. Only while attached.
    void PlayHitShake(const HitsMessage& hits);
    // Shakes the view for a detonation. Nothing happens to a free camera.
    void PlayGrenadeShake();
    void PlayExplosionShake();

    void OnCreate() override;

private:
    Ref<game::Camera> camera;
    Ref<CameraScopeZoomer> zoomer;
    Ref<CameraAnimationController> cameraAnimation;
    Ref<game::PlayerController> playerController;
};

}  // namespace game
