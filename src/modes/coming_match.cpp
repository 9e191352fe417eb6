#include "modes/coming_match.h"

namespace game {

REGISTER_CLASS(ComingMatch);

void ComingMatch::VisitFields(FieldVisitor& visit) {
    visit(FIELD(_maxPlayers));
}

}  // namespace game
