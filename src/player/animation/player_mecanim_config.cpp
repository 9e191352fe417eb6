#include "player/animation/player_mecanim_config.h"

namespace game {

REGISTER_CLASS(PlayerMecanimConfig);

void PlayerMecanimConfig::VisitFields(FieldVisitor& visit) {
    Asset::VisitFields(visit);
    visit(FIELD(transitionList));
    visit(FIELD(maxTransitionNormalizedTimeDeviation));
    visit(FIELD(maxStateNormalizedTimeDeviation));
    visit(FIELD(nonSyncParatetres));
    visit(FIELD(StateRemaper));
    visit(FIELD(BufferedFloatParams));
    visit(FIELD(ExcludedStates));
    visit(FIELD(animatorController));
    visit(FIELD(avatar));
}

void PlayerMecanimConfig::StatePair::VisitFields(FieldVisitor& visit) {
    visit(FIELD(WeaponName));
    visit(FIELD(Transitional));
    visit(FIELD(SourceStateName));
    visit(FIELD(TargetStateName));
    visit(FIELD(SourceStateHash));
    visit(FIELD(TargetStateHash));
}

void PlayerMecanimConfig::BufferedFloatParameters::VisitFields(FieldVisitor& visit) {
    visit(FIELD(LayerId));
    visit(FIELD(Name));
    visit(FIELD(Hash));
}

void PlayerMecanimConfig::StateHashToStringPair::VisitFields(FieldVisitor& visit) {
    visit(FIELD(Name));
    visit(FIELD(NameHash));
}

}  // namespace game
