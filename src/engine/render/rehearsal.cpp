#include "engine/render/rehearsal.h"

#include <chrono>

#include "engine/assets/assets.h"
#include "engine/graphics/device.h"
#include "engine/render/camera.h"
#include "engine/render/level_light.h"
#include "engine/render/level_mesh.h"
#include "engine/render/mesh_renderer.h"
#include "engine/render/scene_list.h"
#include "engine/render/scene_painter.h"

namespace game {

// How many things of a level are drawn between two looks at the clock.
static constexpr size_t partSize = 16;

// Materials of holes, burns and blasts belong to nothing until they are there.
static std::vector<Ref<Material>> LoadedClearMaterials() {
    std::vector<Ref<Material>> materials = Assets::Loaded<Material>();
    std::erase_if(materials, [](const Ref<Material>& material) { return !material || !material->IsClear(); });
    return materials;
}

static Routine DrawParts(Ref<Camera> camera, std::vector<std::vector<Ref<Renderer>>> parts) {
    using std::chrono::steady_clock;
    auto begin = steady_clock::now();
    for (std::vector<Ref<Renderer>>& part : parts) {
        if (!camera) co_return;
        std::erase_if(part, [](const Ref<Renderer>& renderer) { return !renderer; });
        ScenePainter::Get().Rehearse(*camera, part);
        if (steady_clock::now() - begin < std::chrono::milliseconds(8)) continue;
        co_yield nullptr;
        begin = steady_clock::now();
    }
}

void Rehearsal::ReadAhead() {
    if (!Device::IsPresent()) return;
    for (Renderer* renderer : SceneList::Get().renderers.Items()) {
        const MeshRenderer* const shown = dynamic_cast<MeshRenderer*>(renderer);
        const Ref<Mesh> mesh = shown ? shown->ShownMesh() : nullptr;
        const LevelMesh* const level = dynamic_cast<LevelMesh*>(mesh.OrNull());
        if (level && !level->LightFile().empty()) return LevelLight::ReadAhead(*level);
    }
}

Routine Rehearsal::Run() {
    if (!Device::IsPresent()) co_return;
    const Ref<Camera> camera = Object::MakeWith<Camera>("Rehearsal");
    // This camera draws only when it is told to.
    camera->SetEnabled(false);
    ScenePainter::Get().Rehearse(*camera, {}, LoadedClearMaterials());
    std::vector<std::vector<Ref<Renderer>>> parts;
    for (const Ref<Object>& object : Assets::Loaded<Object>()) {
        if (object) parts.push_back(object->FindAllInChildren<Renderer>(true));
    }
    co_yield DrawParts(camera, std::move(parts));
    if (!camera) co_return;
    // The level that is there, with its light, shadows and sky.
    const Ref<RenderTarget> target = RenderTarget::Take(1, 1, true);
    camera->SetTarget(target);
    camera->Render();
    target->GiveBack();
    co_yield nullptr;
    // What of it lies elsewhere comes into sight later.
    parts.clear();
    for (Renderer* renderer : SceneList::Get().renderers.Items()) {
        if (parts.empty() || parts.back().size() == partSize) parts.emplace_back();
        parts.back().push_back(Ref<Renderer>(renderer));
    }
    co_yield DrawParts(camera, std::move(parts));
    if (camera) Object::Destroy(Ref<Object>(&camera->GetObject()));
}

}  // namespace game
