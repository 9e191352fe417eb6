/*
 * Hands the camera on the same object to OcclusionControl as soon as the component is created.
 */
#include "player/occlusion/occlusion_camera.h"

#include "core/world/component_extensions.h"
#include "player/occlusion/occlusion_control.h"

namespace game {

REGISTER_CLASS(OcclusionCamera);

void OcclusionCamera::OnCreate() {
    OcclusionControl::Instance()->Init(GetRequiredComponent<Camera>(*this));
}

}  // namespace game
