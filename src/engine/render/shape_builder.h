#pragma once

#include "engine/render/shaped_mesh.h"

namespace game {

// Makes the triangles of solids, one after the other.
class ShapeBuilder {
public:
    // Bones are those of the rig; there may be none.
    ShapeBuilder(const Rig* rig, int level) : rig(rig), level(level) {}

    void Add(const ShapePart& part);
    void Finish(Mesh& mesh);

private:
    void AddBlock(const ShapePart& part);
    void AddPlate(const ShapePart& part);
    void AddTube(const ShapePart& part);
    struct Section;
    // Adds the flat side at one end of a tube.
    void CloseTube(const ShapePart::Ring& ring, const Section& section, bool isLast);
    // Has light run smoothly over the vertices from the start on, and lays the texture by their normals.
    void Smooth(int32_t start, size_t firstTriangle);
    // In flesh_builder.cpp.
    void AddFlesh(const ShapePart& part);

    // Adds a vertex in the part's own space; returns its index.
    int32_t Vertex(Vector3 place, Vector3 normal);
    void Triangle(int32_t a, int32_t b, int32_t c);
    // The corners in order around.
    void Quad(int32_t a, int32_t b, int32_t c, int32_t d);
    // Fills a polygon of vertices that lie in a plane facing along x; the outline gives their places in it.
    void Fill(const std::vector<Vector2>& outline, const std::vector<int32_t>& corners, bool reversed);
    // The place in the texture of one in the part that the present solid shows once, both from 0 to 1.
    Vector2 ShownOnce(float u, float v) const;
    // Lays the part of the texture over a solid whose vertices begin there.
    void LayOver(size_t start);
    // Lays the texture around a tube, as cloth lies around limbs.
    void LayAround(const std::vector<ShapePart::Ring>& rings, int sides, int32_t start);
    // Lays the texture around a round part as it lies on flat sides, from both of them to its top and its bottom.
    void Wrap(const std::vector<ShapePart::Ring>& rings, const std::vector<Vector2>& section, int32_t start);
    Mesh::Carriers CarriedBy(const std::string& bone, const std::string& other, float share) const;

    const Rig* rig;
    const int level;
    const ShapePart* part = nullptr;
    Quaternion turn;
    Mesh::Carriers carrier;

    std::vector<Vector3> vertices;
    std::vector<Vector3> normals;
    std::vector<Vector2> coordinates;
    std::vector<Colour> colours;
    std::vector<Vector2> finishes;
    std::vector<Mesh::Carriers> carriers;
    std::vector<int32_t> triangles;
};

}  // namespace game
