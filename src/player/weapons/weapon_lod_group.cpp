#include "player/weapons/weapon_lod_group.h"

#include "core/log/tagged_logger.h"
#include "core/world/component_extensions.h"
#include "engine/render/mesh_renderer.h"
#include "engine/render/quality.h"
#include "player/weapons/weapon_asset_names.h"

namespace game {

REGISTER_CLASS(WeaponLodGroup);

// What remains of the template's body until the end of the frame. Copies of the template have it as well.
static constexpr const char* LeftoverName = "TemplateDrop";

void WeaponLodGroup::Initialize(WeaponId id) {
    LoggerOf<WeaponLodGroup>().Info("Initialize " + ToText(id) + " LOD");
    weaponId = id;
    if (!_initialized) {
        Build();
        LoadLods();
        _initialized = true;
    }
    Object& root = GetObject();
    if (root.ChildCount() > 0 && root.Child(0)->Name() == LeftoverName) Object::Destroy(root.Child(0));
    ShowLayer();
}

void WeaponLodGroup::Build() {
    Object& root = GetObject();
    if (root.ChildCount() != 1) throw Exception("Invalid structure");
    const Ref<Object> body = root.Child(0);
    const Ref<MeshFilter> bodyMesh = GetRequiredComponent<MeshFilter>(*body);
    const Ref<Object> self(&root);
    root.SetLocalPosition(body->LocalPosition());
    root.SetLocalRotation(body->LocalRotation());

    _activeLod = root.Add<MeshFilter>();
    _activeLod->SetSharedMesh(bodyMesh->SharedMesh());
    _meshRenderers = {root.Add<MeshRenderer>()};
    _meshRenderers[0]->SetSharedMaterials(GetRequiredComponent<Renderer>(*body)->SharedMaterials());

    // Points first, then what can be seen.
    const std::vector<Ref<Object>> children = body->Children();
    for (const Ref<Object>& child : children) {
        if (!child->Find<MeshFilter>()) child->SetParent(self);
    }
    for (const Ref<Object>& part : children) {
        const Ref<MeshFilter> mesh = part->Find<MeshFilter>();
        if (!mesh) continue;
        _activeLodChildren.push_back(mesh);
        _meshRenderers.push_back(GetRequiredComponent<Renderer>(*part));
        part->SetParent(self);
    }
    body->SetName(LeftoverName);
}

void WeaponLodGroup::LoadLods() {
    std::vector<MeshLodLayerInfo> layers(2);
    for (int layer = 0; layer < int(layers.size()); ++layer) {
        int level = Quality::MaximumLod();
        while (!WeaponAssetNames::LoadWeaponLod(weaponId, layer, level, layers[layer].Lod)) {
            if (--level < 0) throw Exception(FormatText("No one load found {0} layer {1}", weaponId, layer));
        }
    }
    _weaponLayers = std::move(layers);
}

void WeaponLodGroup::ShowLayer() {
    const WeaponLod& lod = _weaponLayers[currentLayer].Lod;
    _activeLod->SetSharedMesh(lod.Mesh);
    for (size_t i = 0; i < _activeLodChildren.size() && i < lod.ChildMeshes.size(); ++i) {
        _activeLodChildren[i]->SetSharedMesh(lod.ChildMeshes[i]);
    }
}

void WeaponLodGroup::SetLayer(int layer) {
    RequireInitialized();
    if (layer < 0 || layer >= int(_weaponLayers.size())) {
        LoggerOf<WeaponLodGroup>().Error(
            FormatText("Can't change layer to {0}, exists only {1}", layer, int(_weaponLayers.size())),
            *this);
        return;
    }
    currentLayer = layer;
    ShowLayer();
}

void WeaponLodGroup::ReloadLods() {
    RequireInitialized();
    LoadLods();
    ShowLayer();
}

void WeaponLodGroup::SetMaterial(const Ref<Material>& material) {
    RequireInitialized();
    for (const Ref<Renderer>& renderer : _meshRenderers) {
        const Ref<Material>& current = renderer->SharedMaterial();
        // No skin covers the glass of a sight.
        if (current != material && !(current && current->IsClear())) renderer->SetSharedMaterial(material);
    }
}

void WeaponLodGroup::SetMeshRenderersEnabled(bool enabled) {
    RequireInitialized();
    for (const Ref<Renderer>& renderer : _meshRenderers) renderer->SetEnabled(enabled);
}

void WeaponLodGroup::RequireInitialized() const {
    if (_initialized) return;
    throw InvalidOperationException("MeshLodGroup " + GetObject().Name() + " is not intialized");
}

void WeaponLodGroup::VisitFields(FieldVisitor& visit) {
    visit(FIELD(_initialized));
    visit(FIELD(_weaponLayers));
    visit(FIELD(_activeLod));
    visit(FIELD(_activeLodChildren));
    visit(FIELD(_meshRenderers));
}

}  // namespace game
