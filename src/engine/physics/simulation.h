#pragma once

#include <algorithm>
#include <functional>
#include <memory>
#include <unordered_map>
#include <unordered_set>
#include <vector>

#include "engine/base/place_list.h"
#include "engine/base/ref.h"
#include "engine/maths/vector.h"
#include "engine/physics/contact.h"

class btBroadphaseInterface;
class btCollisionConfiguration;
class btCollisionDispatcher;
class btCollisionObject;
class btConstraintSolver;
class btDiscreteDynamicsWorld;
struct btOverlapFilterCallback;

namespace game {

class CharacterJoint;
class Collider;
class RigidBody;

// The physics simulation: moves the rigid bodies, step by step. What the game has changed since the last step
// is taken over at the start of the next one, in the order in which it was changed, so that equal games stay
// equal.
class Simulation {
public:
    Simulation();
    ~Simulation();
    Simulation(const Simulation&) = delete;

    void Step(float seconds);

    void Add(RigidBody& body);
    void Remove(RigidBody& body);
    void Add(CharacterJoint& joint);
    void Remove(CharacterJoint& joint);
    // A solid collider has come, gone, moved or changed.
    void MarkChanged(Collider& collider, bool reshaped);
    void Forget(Collider& collider);

    Vector3 InertiaOf(RigidBody& body);
    // Whether the places of bodies are being written into their objects.
    bool IsWriting() const { return writing != Writing::Nothing; }

    // Interpolates between steps, which are longer than the frames of many displays: what moves is seen on
    // its way between its last two steps, so up to one step late. Steps and queries go on from where it truly
    // is.
    void ShowBetweenSteps(float part);
    void ShowLastStep();
    // Whether ShowBetweenSteps is writing: nothing has moved then.
    bool IsShowing() const { return writing == Writing::Show; }
    // Whether the last step has moved nothing.
    bool IsAtRest() const { return moving.empty(); }

    Vector3 gravity{0, -9.81f, 0};

private:
    // Two colliders, whichever is named first.
    struct ColliderPair {
        ColliderPair(const Collider* a, const Collider* b) : first(std::min(a, b)), second(std::max(a, b)) {}
        bool operator==(const ColliderPair&) const = default;
        struct Hash {
            size_t operator()(const ColliderPair& pair) const {
                return std::hash<const void*>()(pair.first) * 31 + std::hash<const void*>()(pair.second);
            }
        };
        const Collider* first;
        const Collider* second;
    };

    void TakeChanges();
    void Take(Collider& collider);
    void Take(RigidBody& body);
    void Take(CharacterJoint& joint);
    // Finds the colliders that make up a body, and its centre of mass.
    void TakeParts(RigidBody& body);
    void Build(RigidBody& body);
    void Enter(RigidBody& body);
    void Leave(RigidBody& body);
    // The collider is no longer a part of the body that has it.
    static void LeaveBody(Collider& collider);
    void RemoveFixed(Collider& collider);
    void Release(CharacterJoint& joint);
    // Bodies may have gone to sleep on what is moving away.
    void WakeNear(const btCollisionObject& object);
    void Push(RigidBody& body, float seconds);
    // Moves a body back into its joint, if it has left it too far.
    static void Project(const CharacterJoint& joint);
    void WriteBack();
    // Places the objects of what moves on the way that the last step took them.
    void PlaceObjects(float part);
    // Two colliders that are near each other or touch.
    struct NearPair;
    using PairPlaces = std::unordered_map<ColliderPair, size_t, ColliderPair::Hash>;
    // Finds them in the order in which Bullet has them, which is the same each time.
    std::vector<NearPair> FindPairs(PairPlaces& places) const;
    // Tells the contact listeners who has begun to touch whom.
    void ReportContacts();

    std::unique_ptr<btCollisionConfiguration> configuration;
    std::unique_ptr<btCollisionDispatcher> dispatcher;
    std::unique_ptr<btBroadphaseInterface> broadphase;
    std::unique_ptr<btConstraintSolver> solver;
    std::unique_ptr<btOverlapFilterCallback> filter;
    std::unique_ptr<btDiscreteDynamicsWorld> world;

    std::vector<Collider*> changed;
    PlaceList<RigidBody> bodies;
    PlaceList<CharacterJoint> joints;
    // The pairs of colliders whose contact has been reported and still lasts.
    std::unordered_set<ColliderPair, ColliderPair::Hash> touching;
    // What the last step has moved, parents first.
    std::vector<RigidBody*> moving;
    enum class Writing { Nothing, Places, Show } writing = Writing::Nothing;
    // The gravity of the last step.
    Vector3 lastGravity = gravity;
};

}  // namespace game
