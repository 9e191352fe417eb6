/*
 * Simulates a mesh as points joined by threads and writes the result back as vertices. The first
 * physics step that finds a mesh merges its vertices into points and builds the threads. Each step
 * then moves the points by Verlet integration and pulls the threads towards their lengths. The
 * late frame turns the points' places back into the object's space for the mesh holder. Points
 * live in the world, so a moving object drags its held points and the threads pass that on.
 */
#include "engine/physics/cloth.h"

#include <algorithm>
#include <cmath>
#include <set>

#include "engine/maths/random.h"
#include "engine/objects/loop.h"
#include "engine/physics/held_mesh.h"
#include "engine/physics/physics.h"

namespace game {

REGISTER_CLASS(Cloth);

// Takes the mesh apart into points and the threads between them.
void Cloth::Weave() {
    const Ref<MeshSurface> mesh = HeldMesh(GetObject());
    if (!mesh) return;
    pointOfVertex.clear();
    threads.clear();
    for (const Vector3& vertex : mesh->Vertices()) {
        // Vertices that share a place must become one point, or the cloth would come apart along
        // its seams. The search is linear, so weaving costs about the square of the vertex count.
        auto known = std::find_if(points.begin(), points.end(), [&](const Point& point) {
            return Vector3::Distance(point.home, vertex) < 1e-4f;
        });
        if (known == points.end()) {
            const Vector3 place = GetObject().PointToWorld(vertex);
            const bool isHeld = std::hypot(vertex.x, vertex.z) <= _poleRadius;
            // Equal places now and before mean that the point starts at rest.
            known = points.insert(known, {vertex, isHeld, place, place});
        }
        pointOfVertex.push_back(int(known - points.begin()));
    }
    std::set<std::pair<int, int>> seen;
    const std::vector<int32_t>& triangles = mesh->Triangles();
    for (size_t i = 0; i + 2 < triangles.size(); i += 3) {
        for (int side = 0; side < 3; ++side) {
            const size_t from = size_t(triangles[i + side]);
            const size_t to = size_t(triangles[i + (side + 1) % 3]);
            if (from >= pointOfVertex.size() || to >= pointOfVertex.size()) continue;
            // Ordering the ends makes a shared edge one thread: triangles 0 1 2 and 2 1 3 both
            // give (1, 2), and the second is dropped.
            const std::pair ends = std::minmax(pointOfVertex[from], pointOfVertex[to]);
            const std::pair<int, int> thread(ends.first, ends.second);
            if (thread.first == thread.second || !seen.insert(thread).second) continue;
            const float length = Vector3::Distance(points[thread.first].place, points[thread.second].place);
            threads.push_back({thread.first, thread.second, length});
        }
    }
}

void Cloth::OnEnabled() {
    // Does nothing before the first weave, which places the points itself.
    for (Point& point : points) point.place = point.before = GetObject().PointToWorld(point.home);
}

void Cloth::OnPhysicsStep() {
    if (points.empty()) Weave();
    const float step = Time::PhysicsDelta();
    // A drag of 1 and a step of 0.02 keep 0.98 of the movement. Without the clamp, a large drag
    // would turn it round.
    const float keep = std::max(0.0f, 1 - _drag * step);
    const Vector3 steady = _externalAcceleration + (_gravity ? Physics::Gravity() : Vector3());
    const Vector3 gust = _randomAcceleration * Random::Range(-1.0f, 1.0f);
    for (Point& point : points) {
        const Vector3 way = (point.place - point.before) * keep + (steady + gust) * (step * step);
        point.before = point.place;
        point.place = point.isHeld ? GetObject().PointToWorld(point.home) : point.place + way;
    }
    // Each pass pulls every thread back to its length; a few are enough for cloth.
    for (int pass = 0; pass < 8; ++pass) {
        for (const Thread& thread : threads) {
            Point& a = points[thread.a];
            Point& b = points[thread.b];
            const Vector3 between = b.place - a.place;
            const float length = between.Length();
            if (length < 1e-6f || (a.isHeld && b.isHeld)) continue;
            // A thread of length 1 stretched to 1.2 moves two free ends by 0.1 each, or a single
            // free end by 0.2.
            const Vector3 pull =
                between * ((length - thread.length) / length * (a.isHeld || b.isHeld ? 1 : 0.5f));
            if (!a.isHeld) a.place += pull;
            if (!b.isHeld) b.place -= pull;
        }
    }
}

void Cloth::OnLateFrame() {
    const Ref<MeshHolder> holder = GetObject().Find<MeshHolder>();
    if (!holder || points.empty()) return;
    std::vector<Vector3> vertices;
    vertices.reserve(pointOfVertex.size());
    for (const int point : pointOfVertex) vertices.push_back(GetObject().PointToLocal(points[point].place));
    holder->Reshape(std::move(vertices));
}

void Cloth::VisitFields(FieldVisitor& visit) {
    Component::VisitFields(visit);
    visit(FIELD(_externalAcceleration));
    visit(FIELD(_randomAcceleration));
    visit(FIELD(_gravity));
    visit(FIELD(_poleRadius));
    visit(FIELD(_drag));
}

}  // namespace game
