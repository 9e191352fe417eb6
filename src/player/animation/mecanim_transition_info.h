#pragma once

#include "core/records/record_stream.h"
#include "engine/animation/name_hash.h"
#include "engine/objects/fields.h"

namespace game {

// A change between two animations that the other clients show as well.
struct MecanimTransitionInfo {
    // The transition's name in the state machine.
    std::string name;
    // How long the blend takes, in seconds.
    float duration = 0;
    // Where the new animation begins, in loops.
    float offset = 0;
    // The hash of the name; 0 until it is worked out. Doesn't travel.
    int32_t nameHashed = 0;

    NameHash GetNameHash() {
        if (nameHashed == 0) nameHashed = NameHash(name).value;
        return nameHashed;
    }
    void Serialize(RecordStream& stream) {
        stream(name, duration, offset);
        if (stream.IsReading()) nameHashed = 0;
    }
    void VisitFields(FieldVisitor& visit) {
        visit(FIELD(name));
        visit(FIELD(duration));
        visit(FIELD(offset));
        visit(FIELD(nameHashed));
    }
};

// Several of them as one record. None travels today: every client has the same ones in its assets.
struct MecanimTransitionList {
    std::vector<MecanimTransitionInfo> transitions;

    void Serialize(RecordStream& stream) { stream(transitions); }
};

}  // namespace game
