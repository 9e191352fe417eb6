#pragma once

#include <array>
#include <cstdint>
#include <memory>
#include <vector>

#include "engine/assets/asset.h"
#include "engine/assets/mesh_surface.h"
#include "engine/maths/maths.h"

namespace game {

class MeshBuffers;

// A mesh: triangles with what they need to be drawn. Plain data that code reads and writes on the main
// thread; what has changed goes to the device when the mesh is drawn next. The front of a triangle is
// clockwise.
//
// Arrays may have any length: triangles that refer to vertices which aren't there are not drawn, and what a
// vertex has no entry for is 0 (white for colours).
class Mesh : public Asset, public MeshSurface {
public:
    // Skinning weights: up to four bones that carry a vertex, with their shares of 255.
    struct Carriers {
        std::array<uint8_t, 4> bones{};
        std::array<uint8_t, 4> shares{255, 0, 0, 0};
    };

    const std::vector<Vector3>& Vertices() const override { return Made().vertices; }
    const std::vector<int32_t>& Triangles() const override { return Made().triangles; }
    const std::vector<Vector3>& Normals() const { return Made().normals; }
    const std::vector<Vector2>& Coordinates() const { return Made().coordinates; }
    // The vertices' places in a lightmap. In a mesh without one they say how metallic and how polished the
    // surface is.
    const std::vector<Vector2>& LightCoordinates() const { return Made().lightCoordinates; }
    const std::vector<Colour>& Colours() const { return Made().colours; }
    const std::vector<Carriers>& CarriedBy() const { return Made().carriers; }

    void SetVertices(std::vector<Vector3> values);
    void SetTriangles(std::vector<int32_t> values);
    void SetNormals(std::vector<Vector3> values);
    // Whether it has ambient occlusion: less light reaches its corners and gaps. Worked out when the mesh is
    // first drawn. Off by default.
    void SetAmbientOcclusion(bool value);
    void SetCoordinates(std::vector<Vector2> values);
    void SetLightCoordinates(std::vector<Vector2> values);
    // What the texture is multiplied with. Alpha says how much of the texture shows.
    void SetColours(std::vector<Colour> values);
    void SetCarriers(std::vector<Carriers> values);
    // Empties it; the bounds stay.
    void Clear();

    // The box around all vertices, in the mesh's own space. Writing vertices doesn't change it.
    const Box& Bounds() const { return Made().bounds; }
    void SetBounds(const Box& value) { bounds = value; }
    void RecalculateBounds();
    // Works out normals from the triangles, as smooth as the vertices are shared.
    void RecalculateNormals();

    Ref<Mesh> Copy() const;
    // What is drawn for its shadow: itself, or something leaner with the same outline and bones.
    virtual Mesh& ShadowCaster() { return *this; }

protected:
    // Has Make fill it when somebody first looks at it: what nobody sees is never made.
    void MakeLater() { isUnmade = true; }
    virtual void Make() {}

private:
    friend class MeshBuffers;

    const Mesh& Made() const {
        if (isUnmade) {
            isUnmade = false;
            const_cast<Mesh*>(this)->Make();
        }
        return *this;
    }

    mutable bool isUnmade = false;

    std::vector<Vector3> vertices;
    std::vector<int32_t> triangles;
    std::vector<Vector3> normals;
    std::vector<Vector2> coordinates;
    std::vector<Vector2> lightCoordinates;
    std::vector<Colour> colours;
    std::vector<Carriers> carriers;
    bool hasAmbientOcclusion = false;
    Box bounds;
    // Raised by each change, to tell whether the device has the newest.
    int version = 1;
    std::shared_ptr<MeshBuffers> buffers;
};

}  // namespace game
