/*
 * Draws a blurred picture of the screen or of a camera's view into one small shared texture and
 * shows it in a raw image. Init takes a use of that texture and makes the material; Blur then
 * renders the camera at once or starts a routine that captures the screen when the frame ends.
 * Both ways meet in Show, which runs the passes. The shared texture is counted, so each image must
 * hold at most one use.
 */
#include "core/assets/blur_image.h"

#include <algorithm>

#include "core/coroutine_runner.h"
#include "engine/graphics/render_target.h"
#include "engine/graphics/screen.h"
#include "engine/render/camera.h"
#include "engine/render/material.h"
#include "engine/widgets/image.h"

namespace game {

REGISTER_CLASS(BlurProfile);
REGISTER_CLASS(BlurImage);

void BlurProfile::VisitFields(FieldVisitor& visit) {
    visit(FIELD(_blurShader));
    visit(FIELD(_downsample));
    visit(FIELD(_blurSize));
    visit(FIELD(_blurIterations));
    visit(FIELD(_blurType));
}

namespace {

struct SharedTexture {
    Ref<RenderTarget> texture;
    int uses = 0;
};
constinit ClientLocal<SharedTexture> shared;

}  // namespace

const Ref<RenderTarget>& SharedBlurTexture::Acquire() {
    if (!shared->texture) {
        // A screen of 1920 by 1080 gives 480 by 270. The lower limit of 1 keeps a tiny screen from
        // asking for a texture without size.
        shared->texture =
            RenderTarget::Take(std::max(Screen::Width() / 4, 1), std::max(Screen::Height() / 4, 1), false);
        // The count starts afresh with each new texture, whatever earlier calls left in it.
        shared->uses = 0;
    }
    ++shared->uses;
    return shared->texture;
}

void SharedBlurTexture::Release() {
    if (--shared->uses > 0 || !shared->texture) return;
    shared->texture->GiveBack();
    shared->texture = nullptr;
}

void BlurImage::Init(const Ref<Camera>& newCamera, bool blurNow, const Ref<BlurProfile>& profile) {
    camera = newCamera;
    if (!_blurProfile) {
        if (!profile) throw ArgumentNullException("blurProfile");
        _blurProfile = profile;
    }
    // A repeated Init keeps the use it has, so that a single Release balances them all.
    if (!texture) texture = SharedBlurTexture::Acquire();
    material = Material::Make(_blurProfile->BlurShader());
    rawImage = GetObject().FindOrAdd<RawImage>();
    if (blurNow) Blur();
}

void BlurImage::Blur() {
    // Before Init and after Release there is nothing to draw with or into, so the call does
    // nothing.
    if (!material || !texture) return;
    if (_blurUi) {
        // The last picture must not get into the new one.
        rawImage->SetEnabled(false);
        // The routine belongs to the runner, not to this image, and may outlast it; hence the
        // check after the wait.
        CoroutineRunner::Instance()->StartRoutine(WaitEndOfFrame());
    } else {
        RenderCameraBlur();
    }
}

Routine BlurImage::WaitEndOfFrame() {
    co_yield Wait::EndOfFrame();
    // The screen may have closed for good meanwhile.
    if (!IsMissing() && texture) CaptureScreenBlur();
}

void BlurImage::RenderCameraBlur() {
    const Ref<RenderTarget> picture = RenderTarget::Take(texture->Width(), texture->Height(), true);
    camera->SetTarget(picture);
    camera->Render();
    // The camera must let go of the target before it is given back below, or it would go on
    // drawing into it.
    camera->SetTarget(nullptr);
    Show(picture);
    picture->GiveBack();
}

void BlurImage::CaptureScreenBlur() {
    const Ref<Texture> screen = Screen::Capture();
    Show(screen);
    // The blurred copy is in the shared texture by now, so the capture is no longer needed.
    screen->Destroy();
}

void BlurImage::Show(const Ref<Texture>& picture) {
    BlurPasses(picture, texture);
    rawImage->SetTexture(texture);
    // Also undoes the hiding that Blur did before a capture of the screen.
    rawImage->SetEnabled(true);
}

void BlurImage::BlurPasses(const Ref<Texture>& source, const Ref<RenderTarget>& destination) const {
    const int shift = _blurProfile->Downsample();
    // With a downsample of 1, a destination of 480 by 270 is blurred at 240 by 135; no side falls
    // below 1.
    const int width = std::max(destination->Width() >> shift, 1),
              height = std::max(destination->Height() >> shift, 1);
    Ref<RenderTarget> from = RenderTarget::Take(width, height, false);
    Ref<RenderTarget> to = RenderTarget::Take(width, height, false);
    material->DrawPicture(source, from, 0);
    // Each round draws there and back, so the result ends up in "from", even with no rounds at
    // all.
    for (int i = 0; i < _blurProfile->BlurIterations(); ++i) {
        // The first time all samples fall on the same place.
        const float spread = _blurProfile->BlurSize() / float(1 << shift) * float(i);
        material->SetVector("_Parameter", {spread, spread, 0, 0});
        material->DrawPicture(from, to, 1);
        material->DrawPicture(to, from, 2);
    }
    material->DrawPicture(from, destination, 0);
    from->GiveBack();
    to->GiveBack();
}

void BlurImage::Release() {
    if (texture) SharedBlurTexture::Release();
    // Clearing the reference makes a second call harmless: OnRemoved after an explicit Release
    // gives no second use back.
    texture = nullptr;
}

void BlurImage::VisitFields(FieldVisitor& visit) {
    visit(FIELD(_blurProfile));
    visit(FIELD(_blurUi));
}

void BlurImage::OnRemoved() {
    Release();
}

}  // namespace game
