#include "engine/render/rehearsal.h"

#include <chrono>

#include "engine/assets/assets.h"
#include "engine/graphics/device.h"
#include "engine/render/camera.h"
#include "engine/render/scene_painter.h"

namespace game {

Routine Rehearsal::Run() {
    if (!Device::IsPresent()) co_return;
    using std::chrono::steady_clock;
    auto begin = steady_clock::now();
    const Ref<Camera> camera = Object::MakeWith<Camera>("Rehearsal");
    // It draws only when it is told to.
    camera->SetEnabled(false);
    for (const Ref<Object>& object : Assets::Loaded<Object>()) {
        if (!camera) co_return;
        if (object) ScenePainter::Get().Rehearse(*camera, object->FindAllInChildren<Renderer>(true));
        if (steady_clock::now() - begin < std::chrono::milliseconds(8)) continue;
        co_yield nullptr;
        begin = steady_clock::now();
    }
    if (!camera) co_return;
    // The level that is there, with its light, shadows and sky.
    const Ref<RenderTarget> target = RenderTarget::Take(1, 1, true);
    camera->SetTarget(target);
    camera->Render();
    target->GiveBack();
    Object::Destroy(Ref<Object>(&camera->GetObject()));
}

}  // namespace game
