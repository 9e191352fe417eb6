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
    constexpr std::chrono::milliseconds mostInAFrame{8};
    const Ref<Camera> camera = Object::MakeWith<Camera>("Rehearsal");
    // It draws only when it is told to.
    camera->SetEnabled(false);
    auto begin = steady_clock::now();
    for (const Ref<Object>& each : Assets::Loaded<Object>()) {
        if (!each) continue;
        ScenePainter::Get().Rehearse(*camera, each->FindAllInChildren<Renderer>(true));
        if (steady_clock::now() - begin < mostInAFrame) continue;
        co_yield nullptr;
        begin = steady_clock::now();
    }
    // The level that is there, with its light, shadows and sky.
    const Ref<RenderTarget> target = RenderTarget::Take(1, 1, true);
    camera->SetTarget(target);
    camera->Render();
    target->GiveBack();
    Object::Destroy(Ref<Object>(&camera->GetObject()));
}

}  // namespace game
