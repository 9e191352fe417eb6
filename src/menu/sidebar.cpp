#include "menu/sidebar.h"

namespace game {

REGISTER_CLASS(Sidebar);

void Sidebar::VisitFields(FieldVisitor& visit) {
    TabBar::VisitFields(visit);
    visit(FIELD(_playButton));
    visit(FIELD(_profileButton));
    visit(FIELD(_inventoryButton));
    visit(FIELD(_clanButton));
    visit(FIELD(_friendsButton));
    visit(FIELD(_settingsButton));
    visit(FIELD(_messagesButton));
}

}  // namespace game
