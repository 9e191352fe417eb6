#include "player/bomb/bomb_site.h"

namespace game {

REGISTER_CLASS(BombSite);

void BombSite::VisitFields(FieldVisitor& visit) {
    BaseZone::VisitFields(visit);
    visit(FIELD(_type));
}

}  // namespace game
