#pragma once

#include <vector>

#include "engine/render/mesh.h"

namespace game {

// A mesh of four-cornered pictures that is laid out anew for each look at it.
class FlatPictures {
public:
    void Begin();
    // Reaches from the centre by both vectors to each side.
    void Add(Vector3 centre, Vector3 across, Vector3 up, const Colour& colour);
    // Any four corners in order around, clockwise, with the picture's lower left corner at the first.
    void Add(const Vector3 (&corners)[4], const Colour& from, const Colour& to);
    const Ref<Mesh>& End();

private:
    Ref<Mesh> mesh;
    std::vector<Vector3> vertices;
    std::vector<Vector2> coordinates;
    std::vector<Colour> colours;
    std::vector<int32_t> triangles;
};

}  // namespace game
