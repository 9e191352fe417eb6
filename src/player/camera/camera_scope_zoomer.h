#pragma once

#include "engine/render/camera.h"

namespace game {

class PlayerController;

// Narrows the world camera's view while the player whom it follows looks through a sight: a collimator draws
// near and goes back smoothly, a scope is left at once.
class CameraScopeZoomer : public Component {
public:
    // Degrees.
    static constexpr float ZoomedFieldOfView = 20;

    // Whose weapon counts; none leaves the normal view.
    void SetPlayerController(const Ref<PlayerController>& player);

    void OnCreate() override;
    void OnFrame() override;
    void VisitFields(FieldVisitor& visit) override;

private:
    void SetNotZoomed() { camera->SetFieldOfView(_fov); }
    // So much of the way in a second, and all of it in a long frame.
    void Approach(float degrees, float rate);

    // Without a sight.
    float _fov = 60;
    Ref<Camera> camera;
    Ref<PlayerController> playerController;
};

}  // namespace game
