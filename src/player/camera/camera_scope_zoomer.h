#pragma once

#include "engine/render/camera.h"

namespace game {

class PlayerController;

// Scope zoom: narrows the world camera's field of view while the player whom it follows looks through a
// sight: a collimator draws near and goes back smoothly, a scope is left at once.
class CameraScopeZoomer : public Component {
public:
    // The field of view through a scope, in degrees.
    static constexpr float ZoomedFieldOfView = 20;

    // Follows that player's weapon; none leaves the normal view.
    void SetPlayerController(const Ref<PlayerController>& player);

    void OnCreate() override;
    void OnFrame() override;
    void VisitFields(FieldVisitor& visit) override;

private:
    void SetNotZoomed() { camera->SetFieldOfView(_fov); }
    // Goes towards a field of view: so much of the way in a second, and all of it in a long frame.
    void Approach(float degrees, float rate);

    // The field of view without a sight, in degrees.
    float _fov = 60;
    Ref<Camera> camera;
    Ref<PlayerController> playerController;
};

}  // namespace game
