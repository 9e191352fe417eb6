#include "hud/game_state_view.h"

namespace game {

REGISTER_CLASS(GameStateView);

void GameStateView::VisitFields(FieldVisitor& visit) {
    View::VisitFields(visit);
    visit(FIELD(_text));
}

}  // namespace game
