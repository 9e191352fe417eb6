#pragma once

#include "core/records/record_stream.h"
#include "engine/objects/fields.h"
#include "engine/objects/object.h"

namespace game {

// A pose: position, and rotation as angles in degrees.
struct TransformTR {
    Vector3 pos;
    Vector3 rot;

    bool operator==(const TransformTR&) const = default;
    void Serialize(RecordStream& stream) { stream(pos, rot); }
    void VisitFields(FieldVisitor& visit) {
        visit(FIELD(pos));
        visit(FIELD(rot));
    }
};

// A pose with a scale; a new one has scale 0.
struct TransformTRS {
    Vector3 pos;
    Vector3 rot;
    Vector3 scale;

    bool operator==(const TransformTRS&) const = default;
    void Serialize(RecordStream& stream) { stream(pos, rot, scale); }
    void VisitFields(FieldVisitor& visit) {
        visit(FIELD(pos));
        visit(FIELD(rot));
        visit(FIELD(scale));
    }
    // Position and angles in the world, scale in the parent.
    static TransformTRS FromTransform(const Object& object) {
        return {object.Position(), object.Angles(), object.LocalScale()};
    }
};

}  // namespace game
