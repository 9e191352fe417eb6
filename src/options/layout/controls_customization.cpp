#include "options/layout/controls_customization.h"

#include "engine/widgets/image.h"

namespace game {

REGISTER_CLASS(ControlsCustomization);

void ControlsCustomization::OnCreate() {
    _graphics = GetObject().FindAllInChildren<Graphic>();
    Ref<Graphic> own = Find<Graphic>();
    if (!own) {
        // Only for the finger: it stays invisible whatever the alpha is.
        own = GetObject().Add<Image>();
        own->SetColour(Colour{0, 0, 0, 0});
    }
    own->SetPointerTarget(true);
}

void ControlsCustomization::SetAlpha(float alpha) {
    for (const Ref<Graphic>& graphic : _graphics) graphic->SetColour(graphic->GetColour().WithAlpha(alpha));
}

float ControlsCustomization::GetAlpha() const {
    return _graphics.empty() ? 1 : _graphics.front()->GetColour().a;
}

void ControlsCustomization::OnDragBegin(const PointerEvent& event) {
    const Vector3 position = GetObject().Position();
    _dragOffset = Vector2{position.x, position.y} - event.position;
}

void ControlsCustomization::OnDrag(const PointerEvent& event) {
    Vector2 local;
    if (!Placement().ScreenToLocal(event.position, local)) return;
    const Vector3 finger = GetObject().PointToWorld({local.x, local.y, 0});
    GetObject().SetPosition({PosXValidator(*this, finger.x + _dragOffset.x),
                             PosYValidator(*this, finger.y + _dragOffset.y), finger.z});
    DragHandler(*this);
}

}  // namespace game
