#pragma once

#include <array>
#include <vector>

#include "core/world/weapon_lod.h"
#include "engine/objects/component.h"
#include "weapons/weapon_id.h"

namespace game {

class Material;
class MeshFilter;
class Renderer;

// The model of a weapon at the level of detail that the video settings allow, in two layers: 0 for the eyes
// of its holder, 1 for all others.
//
// A template has the model's body as its only child, and the parts below that. The first Initialize puts all
// of them directly below this object, which becomes the body; copies come as they are then.
class WeaponLodGroup : public Component {
public:
    // Loads the model. Exception when the template is built otherwise, or there is no level for it.
    void Initialize(WeaponId id);

    // Everything below fails before Initialize.

    void SetLayer(int layer);
    int CurrentLayerIndex() const { return currentLayer; }
    // Called after the video settings have changed.
    void ReloadLods();
    void SetMaterial(const Ref<Material>& material);
    // Shows or hides the weapon.
    void SetMeshRenderersEnabled(bool enabled);
    // Tell whether any part moves. While none does, the weapon could be drawn in one piece
    // (WeaponLod::CombinedMesh); it always shows its parts today.
    void CombineMesh() {}
    void SplitMesh() { RequireInitialized(); }
    bool Combined() const { return false; }
    // The renderers: the body's first, then those of its parts.
    const std::vector<Ref<Renderer>>& MeshRenderers() const { return _meshRenderers; }

    void VisitFields(FieldVisitor& visit) override;

private:
    void RequireInitialized() const;
    void Build();
    void LoadLods();
    void ShowLayer();

    WeaponId weaponId{};
    int currentLayer = 0;
    bool _initialized = false;
    std::vector<MeshLodLayerInfo> _weaponLayers;
    Ref<MeshFilter> _activeLod;
    std::vector<Ref<MeshFilter>> _activeLodChildren;
    std::vector<Ref<Renderer>> _meshRenderers;
};

}  // namespace game
