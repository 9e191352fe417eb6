#include "match/seasonal/santa_clause_manager_settings.h"

#include "engine/render/particle_system.h"

namespace game {

REGISTER_CLASS(SantaClauseManagerSettings);

std::array<Vector3, SantaClauseManagerSettings::FingerCount> SantaClauseManagerSettings::FingerFixes() const {
    return {_finger0Fix, _finger1Fix, _finger2Fix, _finger3Fix, _finger4Fix};
}

void SantaClauseManagerSettings::VisitFields(FieldVisitor& visit) {
    Asset::VisitFields(visit);
    visit(FIELD(_headOffset));
    visit(FIELD(_headRotation));
    visit(FIELD(_hatModel));
    visit(FIELD(_hatParticleSystem));
    visit(FIELD(_dropForce));
    visit(FIELD(_takeDistance));
    visit(FIELD(_snowBallFix));
    visit(FIELD(_finger0Fix));
    visit(FIELD(_finger1Fix));
    visit(FIELD(_finger2Fix));
    visit(FIELD(_finger3Fix));
    visit(FIELD(_finger4Fix));
}

}  // namespace game
