#pragma once

#include <vector>

#include "engine/assets/asset.h"

namespace game {

// A skeleton: the bones of a body and how they stand at rest (the bind pose). The same asset makes the
// objects of a model, tells a skinned mesh where its bones were, and gives animators the pose of every bone
// that no clip moves.
class Rig : public Asset {
public:
    struct Bone {
        std::string name;
        // The parent's name; empty for the first bone. Parents come before their children.
        std::string parent;
        // Relative to the parent.
        Vector3 position;
        Vector3 angles;

        void VisitFields(FieldVisitor& visit);
    };

    std::vector<Bone> bones;

    void VisitFields(FieldVisitor& visit) override;
    // -1 when there is none.
    int Find(std::string_view name) const;
};

}  // namespace game
