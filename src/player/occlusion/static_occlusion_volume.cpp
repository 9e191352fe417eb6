#include "player/occlusion/static_occlusion_volume.h"

#include <algorithm>

#include "engine/render/mesh_renderer.h"

namespace game {

REGISTER_CLASS(StaticOcclusionAreaBox);
REGISTER_CLASS(StaticOcclusionPortalBox);
REGISTER_CLASS(StaticOcclusionArea);
REGISTER_CLASS(StaticOcclusionPortal);

void StaticOcclusionBox::Init() {
    bounds = {GetObject().Position(), GetObject().LocalScale() * 0.5f};
}

// --- what they have in common ---

void StaticOcclusionVolume::VisitFields(FieldVisitor& visit) {
    Component::VisitFields(visit);
    visit(FIELD(_meshRenderers));
}

void StaticOcclusionVolume::Init(std::vector<Ref<StaticOcclusionBox>> found) {
    _boxes = std::move(found);
    for (const Ref<StaticOcclusionBox>& box : _boxes) box->Init();
    std::erase_if(_meshRenderers, [](const Ref<MeshRenderer>& renderer) { return !renderer; });
}

bool StaticOcclusionVolume::Contains(Vector3 position, int boxIndex) const {
    return boxIndex >= 0 && boxIndex < int(_boxes.size()) && _boxes[boxIndex]->Bounds().Contains(position);
}

bool StaticOcclusionVolume::Contains(Vector3 position, int* boxIndex) const {
    const auto found = std::ranges::find_if(
        _boxes, [&](const Ref<StaticOcclusionBox>& box) { return box->Bounds().Contains(position); });
    *boxIndex = found == _boxes.end() ? -1 : int(found - _boxes.begin());
    return found != _boxes.end();
}

// --- areas and portals ---

void StaticOcclusionArea::Init(const std::vector<Ref<StaticOcclusionPortal>>& allPortals) {
    const bool hasList = !_meshRenderers.empty();
    InitWith<StaticOcclusionAreaBox>();
    if (!hasList) _meshRenderers = GetObject().FindAllInChildren<MeshRenderer>();
    for (const Ref<MeshRenderer>& renderer : _meshRenderers) renderer->SetEnabled(true);
    portals = allPortals;
    std::erase_if(portals, [this](const Ref<StaticOcclusionPortal>& portal) {
        return std::ranges::find(portal->Areas(), this) == portal->Areas().end();
    });
}

void StaticOcclusionPortal::VisitFields(FieldVisitor& visit) {
    StaticOcclusionVolume::VisitFields(visit);
    visit(FIELD(_areas));
}

}  // namespace game
