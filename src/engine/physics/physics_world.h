#pragma once

#include "engine/physics/collider_tree.h"
#include "engine/physics/pieces.h"
#include "engine/physics/simulation.h"
#include "engine/physics/trigger_reports.h"

namespace game {

// The physics of one client. Made with its first collider or body, and stepped by the loop from then on.
struct PhysicsWorld {
    PhysicsWorld();
    static PhysicsWorld& Get();

    ColliderTree colliders;
    Simulation simulation;
    TriggerReports triggers{colliders};
    // What the character that moves right now could meet. A field only to keep its memory.
    std::vector<Piece> pieces;
};

}  // namespace game
