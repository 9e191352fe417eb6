#pragma once

#include <vector>

#include "engine/objects/fields.h"
#include "engine/render/mesh.h"

namespace game {

// The meshes of a weapon at one level of detail.
struct WeaponLod {
    Ref<Mesh> Mesh;
    // The meshes of its parts, in the order of the children.
    std::vector<Ref<game::Mesh>> ChildMeshes;
    // All meshes in one; its name ends in "_C".
    Ref<game::Mesh> CombinedMesh;

    void VisitFields(FieldVisitor& visit) {
        visit(FIELD(Mesh));
        visit(FIELD(ChildMeshes));
        visit(FIELD(CombinedMesh));
    }
};

// What one layer of a weapon shows.
struct MeshLodLayerInfo {
    WeaponLod Lod;
    void VisitFields(FieldVisitor& visit) { visit(FIELD(Lod)); }
};

}  // namespace game
