#pragma once

#include <vector>

#include "engine/render/mesh.h"

namespace game {

// Flat pictures, each a part of the material's texture: marks on things, digits of counters. They are seen by
// who looks along their z axis. Four vertices each, in order: lower left, upper left, upper right, lower
// right.
class PictureMesh : public Mesh {
public:
    struct Picture {
        Vector3 position;
        Vector2 size{1, 1};
        // Texture coordinates of the lower left and the upper right corner.
        Vector2 from;
        Vector2 to{1, 1};

        void VisitFields(FieldVisitor& visit);
    };

    void VisitFields(FieldVisitor& visit) override;
    void OnLoad() override;

private:
    std::vector<Picture> _pictures;
};

}  // namespace game
