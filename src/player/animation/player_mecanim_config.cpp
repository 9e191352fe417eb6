#include "player/animation/player_mecanim_config.h"

namespace game {

REGISTER_CLASS(PlayerMecanimConfig);

void PlayerMecanimConfig::VisitFields(FieldVisitor& visit) {
    Asset::VisitFields(visit);
    visit(FIELD(animatorController));
    visit(FIELD(avatar));
    visit(FIELD(transitionList));
    visit(FIELD(nonSyncParatetres));
    visit(FIELD(StateRemaper));
    visit(FIELD(ExcludedStates));
}

void PlayerMecanimConfig::StatePair::VisitFields(FieldVisitor& visit) {
    visit(FIELD(SourceStateHash));
    visit(FIELD(TargetStateHash));
}

}  // namespace game
