#include "match/seasonal/santa_radar_drawers.h"

#include "match/seasonal/santa_clause_manager.h"
#include "player/player_controller.h"

namespace game {

std::string SantaClausHatDrawer::Name() const {
    return SantaClauseManager::SantaClausHatName;
}

void SantaClausPlayerDrawer::VisitFields(FieldVisitor& visit) {
    visit(FIELD(_santaRadarBallon));
    visit(FIELD(_enemySantaRadarBallon));
    visit(FIELD(_ballon));
}

bool SantaClausPlayerDrawer::HasColor(PlayerController& player) {
    return player.GetTeam() == Team::Tr;
}

Ref<Sprite> SantaClausPlayerDrawer::GetSprite(PlayerController& player) {
    if (player.GetTeam() == Team::Ct) return _ballon;
    return player.IsMine() ? _santaRadarBallon : _enemySantaRadarBallon;
}

}  // namespace game
