#include "engine/render/shaped_mesh.h"

#include "engine/render/shape_builder.h"

namespace game {

REGISTER_CLASS(ShapedMesh);

void ShapePart::Ring::VisitFields(FieldVisitor& visit) {
    visit(FIELD(centre));
    visit(FIELD(half));
    visit(FIELD(bone));
    visit(FIELD(other));
    visit(FIELD(share));
    visit(FIELD(angles));
    visit(FIELD(points));
    visit(FIELD(colours));
    visit(FIELD(gather));
}

void ShapePart::Rod::VisitFields(FieldVisitor& visit) {
    visit(FIELD(from));
    visit(FIELD(to));
    visit(FIELD(radius));
    visit(FIELD(bone));
    visit(FIELD(group));
    visit(FIELD(colour));
    visit(FIELD(pattern));
    visit(FIELD(polish));
}

void ShapePart::VisitFields(FieldVisitor& visit) {
    visit(FIELD(form));
    visit(FIELD(position));
    visit(FIELD(angles));
    visit(FIELD(colour));
    visit(FIELD(pattern));
    visit(FIELD(partAt));
    visit(FIELD(partSize));
    visit(FIELD(metal));
    visit(FIELD(polish));
    visit(FIELD(bone));
    visit(FIELD(lastLevel));
    visit(FIELD(size));
    visit(FIELD(bevel));
    visit(FIELD(outline));
    visit(FIELD(rings));
    visit(FIELD(sides));
    visit(FIELD(square));
    visit(FIELD(capped));
    visit(FIELD(rods));
}

void ShapedMesh::Piece::VisitFields(FieldVisitor& visit) {
    visit(FIELD(mesh));
    visit(FIELD(position));
}

void ShapedMesh::VisitFields(FieldVisitor& visit) {
    visit("pieces", _pieces);
    visit("parts", _parts);
    visit("rig", _rig);
    visit("level", _level);
}

void ShapedMesh::OnLoad() {
    MakeLater();
}

void ShapedMesh::Make() {
    Build(*this, _level);
    SetAmbientOcclusion(true);
}

Mesh& ShapedMesh::ShadowCaster() {
    constexpr int leanest = 3;
    if (_level >= leanest) return *this;
    if (!shadowCaster) {
        shadowCaster = MakeRef<Mesh>();
        Build(*shadowCaster, leanest);
    }
    return *shadowCaster;
}

void ShapedMesh::Build(Mesh& mesh, int level) const {
    ShapeBuilder builder(_rig.OrNull(), level);
    for (const Piece& piece : _pieces) {
        if (!piece.mesh) continue;
        for (ShapePart part : piece.mesh->_parts) {
            part.position += piece.position;
            builder.Add(part);
        }
    }
    for (const ShapePart& part : _parts) builder.Add(part);
    builder.Finish(mesh);
}

}  // namespace game
