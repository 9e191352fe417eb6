#pragma once

#include <vector>

#include "engine/graphics/sprite.h"
#include "engine/render/mesh.h"

namespace game {

// Decals: flat pictures on surfaces, in one mesh that stands in the world as it is. It has room for so many;
// then the next one takes the place of the oldest.
class DecalMesh {
public:
    // Removes all decals and makes room for so many.
    void Resize(int count);
    void Clear() { Resize(capacity); }

    // Adds a decal, with its width and height in metres. Seen after the next Update.
    void Add(Vector3 point, Vector3 normal, Vector2 size, const Sprite& sprite);
    // Writes the decals that have been added since the last time into the mesh.
    void Update();

    const Ref<Mesh>& GetMesh() const { return mesh; }

private:
    const Ref<Mesh> mesh = MakeRef<Mesh>();
    std::vector<Vector3> vertices;
    std::vector<Vector3> normals;
    std::vector<Vector2> coordinates;
    std::vector<int32_t> triangles;
    int capacity = 0;
    // The place of the next decal.
    int next = 0;
    bool isChanged = false;
};

}  // namespace game
