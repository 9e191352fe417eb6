#pragma once

#include "engine/base/client.h"
#include "engine/render/camera.h"

namespace game {

class CameraAnimationController;
class CameraScopeZoomer;
class PlayerController;
struct HitsMessage;

// The camera that shows the world as one player sees it, or nobody's. One in a scene.
class PlayerMainCamera : public Component {
public:
    // The one of the scene; "PlayerMainCamera not found" when there is none.
    static const Ref<PlayerMainCamera>& Instance();

    Object& Transform() const { return GetObject(); }
    const Ref<game::Camera>& Camera() const { return camera; }
    // Whom it is bound to; missing while it is free.
    const Ref<game::PlayerController>& PlayerController() const { return playerController; }
    bool IsAttached() const { return bool(playerController); }
    bool IsAttachedTo(int playerId) const;

    // Goes under the holder, and away from the player before.
    void AttachToPlayer(const Ref<game::PlayerController>& player, const Ref<Object>& holder);
    // Stays where it is in the world. Only while attached.
    void DetachFromPlayer();

    // The view is thrown away from where the hit came from. Only while attached.
    void PlayHitShake(const HitsMessage& hits);
    // Nothing happens to a free camera.
    void PlayGrenadeShake();
    void PlayExplosionShake();

    void OnCreate() override;
    void OnRemoved() override;

private:
    static inline ClientLocal<Ref<PlayerMainCamera>> instance;

    Ref<game::Camera> camera;
    Ref<CameraScopeZoomer> zoomer;
    Ref<CameraAnimationController> animation;
    Ref<game::PlayerController> playerController;
};

}  // namespace game
