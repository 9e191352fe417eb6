/*
 * Stores a clip and reads the pose of its bones at any part of it. OnLoad turns the stored angles
 * into quaternions, one list per bone, so it has to run before Rotation and again after the angles
 * change. Rotation and Position blend the two entries around the part.
 */
#include "engine/animation/animation_clip.h"

#include <algorithm>

#include "engine/maths/maths.h"

namespace game {

REGISTER_CLASS(AnimationClip);

namespace {

// The two entries around a part of the clip, and how far it is from the first to the second.
struct Between {
    size_t from;
    size_t to;
    float t;

    // Needs at least one entry, as count - 1 would wrap around at 0. With 5 entries, part 0.6 is
    // place 2.4: from 2, to 3, t 0.4. Part 1 gives 4, 4 and 0.
    Between(size_t count, float part) {
        const float place = Clamp01(part) * float(count - 1);
        from = std::min(size_t(place), count - 1);
        to = std::min(from + 1, count - 1);
        t = place - float(from);
    }
};

}  // namespace

void AnimationClip::Bone::VisitFields(FieldVisitor& visit) {
    visit(FIELD(name));
    visit(FIELD(angles));
    visit(FIELD(positions));
}

void AnimationClip::Property::VisitFields(FieldVisitor& visit) {
    visit(FIELD(node));
    visit(FIELD(component));
    visit(FIELD(field));
    visit(FIELD(curve));
}

void AnimationClip::Parameter::VisitFields(FieldVisitor& visit) {
    visit(FIELD(name));
    visit(FIELD(curve));
}

void AnimationClip::Event::VisitFields(FieldVisitor& visit) {
    visit(FIELD(time));
    visit(FIELD(operation));
}

void AnimationClip::VisitFields(FieldVisitor& visit) {
    visit(FIELD(length));
    visit(FIELD(loops));
    visit(FIELD(bones));
    visit(FIELD(properties));
    visit(FIELD(parameters));
    visit(FIELD(events));
}

void AnimationClip::OnLoad() {
    // Written this way round, it catches NaN as well as 0 and negative lengths.
    if (!(length > 0)) length = 1;
    rotations.clear();
    for (const Bone& bone : bones) {
        // A bone without angles gets an empty list too, so that both lists share their indices.
        std::vector<Quaternion>& turns = rotations.emplace_back();
        for (const Vector3 angles : bone.angles) {
            Quaternion turn = Quaternion::Euler(angles);
            // Neighbours on the same side, so that blending them goes the short way.
            if (!turns.empty()) {
                const Quaternion& last = turns.back();
                // A quaternion and its negative are the same turn. A dot product below 0 means
                // that this one lies on the far side of the last, which may itself have been
                // flipped.
                if (turn.x * last.x + turn.y * last.y + turn.z * last.z + turn.w * last.w < 0) {
                    turn = {-turn.x, -turn.y, -turn.z, -turn.w};
                }
            }
            turns.push_back(turn);
        }
    }
}

// Blends each part linearly and doesn't normalise: half way between two turns 90 degrees apart the
// length is about 0.92.
Quaternion AnimationClip::Rotation(size_t bone, float part) const {
    const std::vector<Quaternion>& turns = rotations[bone];
    const Between at(turns.size(), part);
    const Quaternion& a = turns[at.from];
    const Quaternion& b = turns[at.to];
    const float s = 1 - at.t;
    return {a.x * s + b.x * at.t, a.y * s + b.y * at.t, a.z * s + b.z * at.t, a.w * s + b.w * at.t};
}

Vector3 AnimationClip::Position(size_t bone, float part) const {
    const std::vector<Vector3>& places = bones[bone].positions;
    const Between at(places.size(), part);
    return places[at.from] * (1 - at.t) + places[at.to] * at.t;
}

}  // namespace game
