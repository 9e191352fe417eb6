#include "engine/render/picture_mesh.h"

namespace game {

REGISTER_CLASS(PictureMesh);

void PictureMesh::Picture::VisitFields(FieldVisitor& visit) {
    visit(FIELD(position));
    visit(FIELD(size));
    visit(FIELD(from));
    visit(FIELD(to));
}

void PictureMesh::VisitFields(FieldVisitor& visit) {
    visit("pictures", _pictures);
}

void PictureMesh::OnLoad() {
    std::vector<Vector3> vertices;
    std::vector<Vector2> coordinates;
    std::vector<int32_t> triangles;
    for (const Picture& picture : _pictures) {
        const int32_t first = int32_t(vertices.size());
        for (const Vector2 corner : {Vector2{0, 0}, Vector2{0, 1}, Vector2{1, 1}, Vector2{1, 0}}) {
            const Vector2 place = (corner - Vector2{0.5f, 0.5f}) * picture.size;
            vertices.push_back(picture.position + Vector3{place.x, place.y, 0});
            coordinates.push_back(picture.from + (picture.to - picture.from) * corner);
        }
        for (const int32_t corner : {0, 1, 2, 0, 2, 3}) triangles.push_back(first + corner);
    }
    SetNormals(std::vector<Vector3>(vertices.size(), -Vector3::Forward));
    SetVertices(std::move(vertices));
    SetTriangles(std::move(triangles));
    SetCoordinates(std::move(coordinates));
    RecalculateBounds();
}

}  // namespace game
