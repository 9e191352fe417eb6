#pragma once

#include <vector>

#include "engine/assets/asset.h"
#include "engine/maths/curve.h"

namespace game {

// An animation clip: how bones and other nodes, stored fields of components, and parameters of the animator
// that plays it change over time.
class AnimationClip : public Asset {
public:
    // The turns and places of one node, relative to its parent, spread evenly over the clip: the first at its
    // start, the last at its end. An empty list leaves that part alone.
    struct Bone {
        std::string name;
        std::vector<Vector3> angles;
        std::vector<Vector3> positions;

        void VisitFields(FieldVisitor& visit);
    };

    // A stored field of a component. Without a component it is one of the node itself: "active", "position",
    // "rotation" or "scale". ".x" to ".z" and ".r" to ".a" name a part of it: "_colour.a".
    // The component's OnValidate is called after a change.
    struct Property {
        // A name or a path below the animator's object; empty for that object itself.
        std::string node;
        std::string component;
        std::string field;
        Curve curve;

        void VisitFields(FieldVisitor& visit);
    };

    // A float parameter of the animator that follows this clip.
    struct Parameter {
        std::string name;
        Curve curve;

        void VisitFields(FieldVisitor& visit);
    };

    // An animation event: calls an operation (Component::Invoke) of the components on the animator's object.
    struct Event {
        float time = 0;
        std::string operation;

        void VisitFields(FieldVisitor& visit);
    };

    // Seconds, above 0. All times of the clip count from 0 to here.
    float length = 1;
    bool loops = false;
    std::vector<Bone> bones;
    std::vector<Property> properties;
    std::vector<Parameter> parameters;
    std::vector<Event> events;

    void VisitFields(FieldVisitor& visit) override;
    void OnLoad() override;

    // A bone's turn at a part of the clip, 0 to 1; its length is only about 1. The bone has angles, or
    // positions.
    Quaternion Rotation(size_t bone, float part) const;
    Vector3 Position(size_t bone, float part) const;

private:
    // The angles of each bone as rotations.
    std::vector<std::vector<Quaternion>> rotations;
};

}  // namespace game
