#include "ui/hud.h"

#include "core/assets/blur_image.h"
#include "core/assets/resource_loader.h"
#include "core/world/main_camera.h"
#include "engine/render/camera.h"
#include "ui/canvas_utils.h"

namespace game {

void HudBase::Init() {
    Controller::Init();
    mainCamera = MainCamera::Instance();
    mainCanvasGroup = CanvasUtils::GetMainCanvas()->GetObject().FindOrAdd<CanvasGroup>();
    const Ref<BlurProfile> profile = ResourceLoader::Load<BlurProfile>("Settings/BlurHud");
    blurImage = Find<BlurImage>();
    if (!blurImage) return;
    blurImage->Init(mainCamera->Find<Camera>(), false, profile);
    // The screen's menus and dialogs go on a canvas of its own, since the main one is out of sight and of
    // reach meanwhile.
    GetObject().FindOrAdd<Canvas>();
}

void HudBase::Open() {
    if (blurImage && !IsOpen()) blurImage->Blur();
    Controller::Open();
}

void HudBase::SetActive(bool active) {
    Controller::SetActive(active);
    if (!blurImage) return;
    GetCanvasGroup()->SetIgnoresParentGroups(active);
    // Not quite nothing, so that what it shows goes on.
    mainCanvasGroup->SetAlpha(active ? 0.01f : 1);
    mainCanvasGroup->SetBlocksPointer(!active);
}

}  // namespace game
