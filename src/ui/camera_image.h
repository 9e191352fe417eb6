#pragma once

#include "engine/objects/component.h"

namespace game {

class Camera;
class RawImage;
class RenderTarget;

// Shows what a camera sees in the RawImage beside it, so that a scene can stand between widgets. The camera
// draws nowhere else. Where it sees nothing, what lies below the image shows through if its background is
// clear.
class CameraImage : public Component {
public:
    void SetCamera(const Ref<Camera>& value) { _camera = value; }

    void OnEnabled() override;
    void OnLateFrame() override;
    void OnDisabled() override;
    void VisitFields(FieldVisitor& visit) override;

private:
    Ref<Camera> _camera;
    // Pixels drawn for one that is shown, in each direction: more of them give smooth edges.
    float _oversize = 1.5f;

    Ref<RawImage> image;
    Ref<RenderTarget> target;
};

}  // namespace game
