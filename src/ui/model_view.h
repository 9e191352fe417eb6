#pragma once

#include "engine/objects/object.h"
#include "engine/widgets/pointer.h"
#include "ui/camera_image.h"

namespace game {

// Shows a 3D model between the widgets of a screen, under a light of its own. It turns slowly, or with the
// finger; UI/Parts/ModelView has all that it needs.
//
//     view->Show(Assets::Load<Object>(path));
class ModelView : public CameraImage, public DragHandler {
public:
    // Shows a copy of the template, as large as fits. None shows nothing.
    void Show(const Ref<Object>& model);

    void OnEnabled() override;
    void OnFrame() override;
    void OnDisabled() override;
    void OnDrag(const PointerEvent& event) override;
    void VisitFields(FieldVisitor& visit) override;

private:
    void PlaceModel();
    void Turn();

    Ref<Object> _model;
    // Degrees in a second.
    float _speed = 24;
    // How the model stands at first, in degrees.
    Vector3 _angles{0, 90, 0};

    // Far from everything else: the camera, the light, and the model's place.
    Ref<Object> stage;
    Ref<Object> turntable;
    float angle = 0;
    float speed = 0;
};

}  // namespace game
