/*
 * Renders a camera into a RenderTarget on each late frame and shows that in the RawImage beside
 * it. The target is kept while the wanted size stays the same, exchanged when it changes, and
 * given back when the component is disabled. Without a camera nothing is drawn.
 */
#include "ui/camera_image.h"

#include <algorithm>

#include "core/world/component_extensions.h"
#include "engine/graphics/render_target.h"
#include "engine/render/camera.h"
#include "engine/widgets/canvas.h"
#include "engine/widgets/image.h"

namespace game {

REGISTER_CLASS(CameraImage);

void CameraImage::OnEnabled() {
    image = GetRequiredComponent<RawImage>(*this);
    // Nothing, until there is a picture.
    image->SetEnabled(false);
}

void CameraImage::OnLateFrame() {
    if (!_camera) return;
    const Ref<Canvas> canvas = Canvas::Of(GetObject());
    const float scale = (canvas ? canvas->UnitsToPixels() : 1) * _oversize;
    const Vector2 size = RectPlacement::Of(*this).Size() * scale;
    // A rectangle 100 units wide at 2 pixels a unit and oversize 1.5 gives 300; the clamp keeps an
    // empty one at 1 pixel.
    const int width = std::clamp(int(size.x), 1, 4096), height = std::clamp(int(size.y), 1, 4096);
    if (!target || target->Width() != width || target->Height() != height) {
        if (target) target->GiveBack();
        target = RenderTarget::Take(width, height, true);
        _camera->SetTarget(target);
    }
    // Somebody may have given it another picture.
    if (image->GetTexture() != target) image->SetTexture(target);
    _camera->Render();
    image->SetEnabled(true);
}

void CameraImage::OnDisabled() {
    // Image and camera let go of the target before it is given back.
    if (image) image->SetTexture(nullptr);
    if (_camera) _camera->SetTarget(nullptr);
    if (target) target->GiveBack();
    target = nullptr;
}

void CameraImage::VisitFields(FieldVisitor& visit) {
    visit(FIELD(_camera));
    visit(FIELD(_oversize));
}

}  // namespace game
