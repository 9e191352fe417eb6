#pragma once

#include <memory>
#include <vector>

class btCollisionShape;

namespace game {

struct ColliderShape;

// A collider's form as Bullet has it, scale included. It lies round the collider's frame.
class SolidShape {
public:
    // Moving bodies are convex: those that are not give their hull.
    SolidShape(const ColliderShape& shape, bool convex);
    ~SolidShape();

    btCollisionShape* Get() const { return shape.get(); }
    float Volume() const { return volume; }

private:
    void BuildPieces(const ColliderShape& shape);

    // The triangles of a mesh that isn't convex, each as a slab that reaches below its surface.
    std::vector<std::unique_ptr<btCollisionShape>> pieces;
    std::unique_ptr<btCollisionShape> shape;
    float volume = 0;
};

}  // namespace game
