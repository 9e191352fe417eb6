#pragma once

#include "core/world/component_extensions.h"
#include "player/camera/camera_animation_controller.h"

namespace game {

// The base of effects that move the main camera, on whose object they stand, and may play one of its animations.
class CameraEffect : public Component {
public:
    void OnCreate() override { animationController = GetRequiredComponent<CameraAnimationController>(*this); }
    virtual void PlayCameraAnimation() {}

protected:
    Ref<CameraAnimationController> animationController;
};

}  // namespace game
