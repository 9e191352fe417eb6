#include "matchdata/spawn_zone.h"

namespace game {

REGISTER_CLASS(SpawnZone);

void SpawnZone::VisitFields(FieldVisitor& visit) {
    BaseZone::VisitFields(visit);
    visit(FIELD(_team));
}

}  // namespace game
