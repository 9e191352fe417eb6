#include "engine/render/renderer.h"

#include "engine/render/scene_list.h"

namespace game {

const Ref<Material>& Renderer::OwnMaterial() {
    static const Ref<Material> none;
    if (_materials.empty()) return none;
    if (!hasOwnMaterial && _materials[0]) {
        _materials[0] = _materials[0]->Copy();
        hasOwnMaterial = true;
    }
    return _materials[0];
}

void Renderer::SetSharedMaterials(std::vector<Ref<Material>> values) {
    _materials = std::move(values);
    hasOwnMaterial = false;
}

void Renderer::OnEnabled() {
    SceneList::Get().renderers.Add(*this, place);
    ++SceneList::Get().changes;
}

void Renderer::OnDisabled() {
    SceneList::Get().renderers.Remove(place);
    ++SceneList::Get().changes;
}

void Renderer::VisitFields(FieldVisitor& visit) {
    visit(FIELD(_materials));
    visit(FIELD(_castsShadows));
    visit(FIELD(_receivesShadows));
}

}  // namespace game
