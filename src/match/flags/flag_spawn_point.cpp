#include "match/flags/flag_spawn_point.h"

namespace game {

REGISTER_CLASS(FlagSpawnPoint);

void FlagSpawnPoint::VisitFields(FieldVisitor& visit) {
    Component::VisitFields(visit);
    visit(FIELD(_team));
    visit(FIELD(_stand));
}

}  // namespace game
