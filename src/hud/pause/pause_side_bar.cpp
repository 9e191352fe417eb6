#include "hud/pause/pause_side_bar.h"

namespace game {

REGISTER_CLASS(PauseSideBar);

void PauseSideBar::VisitFields(FieldVisitor& visit) {
    TabBar::VisitFields(visit);
    visit(FIELD(_backToGameButton));
    visit(FIELD(_pauseTabButton));
    visit(FIELD(_changeTeamButton));
    visit(FIELD(_settingsTabButton));
    visit(FIELD(_chatTabButton));
    visit(FIELD(battlePassButton));
}

}  // namespace game
