#include "engine/render/lens_flare.h"

#include "engine/render/camera.h"
#include "engine/render/flat_pictures.h"

namespace game {

REGISTER_CLASS(Flare);
REGISTER_CLASS(LensFlare);

void Flare::VisitFields(FieldVisitor& visit) {
    visit(FIELD(material));
    visit(FIELD(colour));
    visit(FIELD(size));
}

void LensFlare::SetFlare(const Ref<Flare>& value) {
    _flare = value;
    SetSharedMaterial(_flare ? _flare->material : nullptr);
}

void LensFlare::OnEnabled() {
    Renderer::OnEnabled();
    SetFlare(_flare);
}

Box LensFlare::Bounds() const {
    return {GetObject().Position(), {0.5f, 0.5f, 0.5f}};
}

void LensFlare::VisitFields(FieldVisitor& visit) {
    Renderer::VisitFields(visit);
    visit(FIELD(_flare));
    visit(FIELD(_brightness));
}

void LensFlare::AddPictures(const Camera& camera, FlatPictures& pictures) const {
    if (!_flare || _brightness <= 0) return;
    const Object& eye = camera.GetObject();
    const Vector3 place = GetObject().Position();
    const float distance = Vector3::Dot(place - eye.Position(), eye.Forward());
    const float half = _flare->size * distance * camera.HalfHeight() * _brightness;
    pictures.Add({SharedMaterial().OrNull()}, place, eye.Right() * half, eye.Up() * half,
                 _flare->colour * Colour{1, 1, 1, Clamp01(_brightness)});
}

}  // namespace game
