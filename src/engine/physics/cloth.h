#pragma once

#include <vector>

#include "engine/objects/component.h"

namespace game {

// Cloth simulation: lets the mesh of its object (a flag) hang and wave, held by a pole along the object's y
// axis. Accelerations are in the axes of the world, in metres per second squared.
class Cloth : public Component {
public:
    void SetExternalAcceleration(Vector3 value) { _externalAcceleration = value; }
    // Each step adds a random share of this acceleration, forward or back.
    void SetRandomAcceleration(Vector3 value) { _randomAcceleration = value; }

    // Starts with the cloth as the mesh was made.
    void OnEnabled() override;
    void OnPhysicsStep() override;
    void OnLateFrame() override;
    void VisitFields(FieldVisitor& visit) override;

private:
    struct Point {
        // A point in the mesh's space: where it started and where the pole holds it.
        Vector3 home;
        bool isHeld = false;
        // The point in the world, now and in the step before (Verlet integration).
        Vector3 place;
        Vector3 before;
    };
    struct Thread {
        int a;
        int b;
        float length;
    };

    void Weave();

    Vector3 _externalAcceleration;
    Vector3 _randomAcceleration;
    bool _gravity = true;
    // Vertices no further from the axis than this are held.
    float _poleRadius = 0.05f;
    // The share of its movement that air takes in a second.
    float _drag = 1;

    std::vector<Point> points;
    // Vertices in one place are one point.
    std::vector<int> pointOfVertex;
    std::vector<Thread> threads;
};

}  // namespace game
