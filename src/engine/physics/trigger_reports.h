#pragma once

#include <vector>

namespace game {

class Collider;
class ColliderTree;

// Tells what enters, stays in and leaves trigger colliders, after each physics step.
class TriggerReports {
public:
    explicit TriggerReports(ColliderTree& colliders) : colliders(colliders) {}

    void Add(Collider& trigger);
    // Reports that everything has left the trigger, inside the call.
    void Remove(Collider& trigger);
    void Run();

private:
    void Run(Collider& trigger);

    ColliderTree& colliders;
    std::vector<Collider*> triggers;
};

}  // namespace game
