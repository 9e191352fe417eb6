#include "player/weapons/hit_sound.h"

namespace game {

void HitSound::VisitFields(FieldVisitor& visit) {
    visit(FIELD(_bodyEvent));
    visit(FIELD(_headshotEvent));
}

}  // namespace game
