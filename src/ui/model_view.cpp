/*
 * Films a copy of a model on a stage of its own, which is built in OnEnabled and destroyed in
 * OnDisabled. Without a stage, Show only notes the template, and PlaceModel makes the copy later.
 * Afterwards OnFrame and OnDrag both change angle, and Turn hands it to the turntable.
 */
#include "ui/model_view.h"

#include <algorithm>
#include <cmath>

#include "core/world/transform_hierarchy_util.h"
#include "engine/base/client.h"
#include "engine/objects/loop.h"
#include "engine/physics/layers.h"
#include "engine/render/camera.h"
#include "engine/render/light.h"
#include "engine/render/model_bounds.h"

namespace game {

REGISTER_CLASS(ModelView);

// The height at which models stand: above all levels, and out of each other's sight.
static constexpr float height = 1000;
static constexpr float gap = 100;
static constexpr float fieldOfView = 20;
// Degrees for a unit of the canvas.
static constexpr float degreesPerUnit = 0.35f;

void ModelView::Show(const Ref<Object>& model) {
    _model = model;
    if (stage) PlaceModel();
}

void ModelView::OnEnabled() {
    static ClientLocal<int> stages;
    stage = Object::Make("ModelStage");
    // The count only grows, and its last digit chooses one of ten heights from 1000 to 1900; the
    // eleventh stage stands at 1000 again.
    stage->SetLocalPosition({0, height + gap * float(*stages % 10), 0});
    ++*stages;
    turntable = Object::Make("Turntable", stage);

    const Ref<Light> sun = Object::MakeWith<Light>("Sun", stage);
    sun->GetObject().SetLocalAngles({38, 150, 0});
    sun->kind = LightKind::Sun;
    sun->intensity = 1.9f;
    sun->layerMask = Layers::MaskOf(Layers::Inspect);
    const Ref<Camera> camera = Object::MakeWith<Camera>("Camera", stage);
    // Light and camera are limited to the layer onto which PlaceModel moves the copy, children
    // included.
    camera->SetLayerMask(Layers::MaskOf(Layers::Inspect));
    camera->SetBackground(CameraBackground::Colour);
    camera->SetFieldOfView(fieldOfView);
    SetCamera(camera);
    PlaceModel();
    CameraImage::OnEnabled();
}

void ModelView::OnDisabled() {
    CameraImage::OnDisabled();
    if (stage) Object::Destroy(stage);
}

void ModelView::PlaceModel() {
    // Held by value, because DestroyNow changes the turntable's children during the loop.
    const std::vector<Ref<Object>> old = turntable->Children();
    for (const Ref<Object>& each : old) Object::DestroyNow(each);
    if (!_model) return;
    const Ref<Object> model = _model->Clone(turntable);
    model->SetLocalAngles(_angles);
    TransformHierarchyUtil::SetLayerRecursively(*model, Layers::Inspect);
    for (const Ref<Renderer>& renderer : model->FindAllInChildren<Renderer>()) {
        renderer->SetCastsShadows(false);
    }
    angle = 0;
    speed = _speed;
    // Has to come before the bounds are taken: the shift below is worked out from positions in the
    // world but applied inside the turntable, and the two agree only while it is unturned.
    turntable->SetLocalRotation({});
    const Box bounds = BoundsOf(*model);
    model->SetLocalPosition(model->LocalPosition() - (bounds.centre - turntable->Position()));
    // The model stays in the picture while it turns.
    const float radius = std::max(std::hypot(bounds.halfSize.x, bounds.halfSize.z), bounds.halfSize.y);
    Object& eye = *stage->FindChild("Camera");
    // Half the field of view is 10 degrees, so a radius of 1 gives a distance of about 5.8, with 2
    // percent to spare.
    const float distance = radius * 1.02f / std::tan(fieldOfView / 2 * DegreesToRadians);
    eye.SetLocalPosition({0, distance * 0.12f, distance});
    eye.LookAt(stage->Position());
}

void ModelView::OnFrame() {
    // What a swipe has given it wears off.
    speed += (_speed - speed) * Clamp01(2 * Time::Delta());
    angle += speed * Time::Delta();
    Turn();
}

void ModelView::OnDrag(const PointerEvent& event) {
    // A move to the left is negative and so raises the angle: -100 units give 35 degrees.
    const float moved = -event.movement.x * degreesPerUnit;
    angle += moved;
    // A frame without duration would divide by zero; the speed then stays as it was.
    if (Time::Delta() > 0) speed = Clamp(moved / Time::Delta(), -360, 360);
    Turn();
}

void ModelView::Turn() {
    turntable->SetLocalAngles({0, angle, 0});
}

void ModelView::VisitFields(FieldVisitor& visit) {
    CameraImage::VisitFields(visit);
    visit(FIELD(_model));
    visit(FIELD(_speed));
    visit(FIELD(_angles));
}

}  // namespace game
