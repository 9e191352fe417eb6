/*
 * Lists the stored fields of a skeleton and finds bones by a linear scan, so the first of two
 * bones with equal names wins.
 */
#include "engine/animation/rig.h"

namespace game {

REGISTER_CLASS(Rig);

void Rig::Bone::VisitFields(FieldVisitor& visit) {
    visit(FIELD(name));
    visit(FIELD(parent));
    visit(FIELD(position));
    visit(FIELD(angles));
}

void Rig::VisitFields(FieldVisitor& visit) {
    visit(FIELD(bones));
}

int Rig::Find(std::string_view name) const {
    for (size_t i = 0; i < bones.size(); ++i) {
        if (bones[i].name == name) return int(i);
    }
    return -1;
}

}  // namespace game
