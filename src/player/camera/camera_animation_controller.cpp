#include "player/camera/camera_animation_controller.h"

#include "core/world/component_extensions.h"
#include "engine/maths/random.h"

namespace game {

void CameraAnimationController::OnCreate() {
    animator = GetRequiredComponent<Animator>(*this);
}

void CameraAnimationController::PlayHitShake(int direction) {
    // One of three, so that a burst doesn't look the same each time.
    animator->SetInteger("Type", Random::Range(0, 3));
    animator->SetInteger("Direction", direction);
    animator->SetTrigger("HitShake");
}

REGISTER_CLASS(CameraAnimationController);

}  // namespace game
