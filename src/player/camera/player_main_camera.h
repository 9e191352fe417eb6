#pragma once

#include "core/world/scene_instance.h"
#include "engine/render/camera.h"

namespace game {

class CameraAnimationController;
class CameraScopeZoomer;
class PlayerController;
struct HitsMessage;

// The camera that shows the world as one player sees it, or nobody's. One in a scene.
class PlayerMainCamera : public SceneInstance<PlayerMainCamera> {
public:
    const Ref<game::Camera>& Camera() const { return camera; }
    // Whom it is bound to; missing while it is free.
    const Ref<game::PlayerController>& PlayerController() const { return playerController; }
    bool IsAttached() const { return bool(playerController); }
    bool IsAttachedTo(int playerId) const;

    // Goes under the holder, and away from the player before.
    void AttachToPlayer(const Ref<game::PlayerController>& player, const Ref<Object>& holder);
    // Stays where it is in the world. Only while attached.
    void DetachFromPlayer();

    // The view is thrown to where the hit pushes it. Only while attached.
    void PlayHitShake(const HitsMessage& hits);
    // Nothing happens to a free camera.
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
