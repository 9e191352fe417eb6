/*
 * Lists the bomb's settings for field visitors; a new member has to be added here too, or they
 * won't see it.
 */
#include "player/bomb/bomb_extended_parameters.h"

#include "engine/render/lens_flare.h"
#include "engine/render/particle_system.h"

namespace game {

void BombBeepStep::VisitFields(FieldVisitor& visit) {
    visit(FIELD(_time));
    visit(FIELD(_interval));
}

REGISTER_CLASS(BombExtendedParameters);

void BombExtendedParameters::VisitFields(FieldVisitor& visit) {
    visit(FIELD(_explosionParticle));
    visit(FIELD(_bombRotation));
    visit(FIELD(_bombOffset));
    visit(FIELD(_explosionParticleOffset));
    // Nothing here sorts the steps, so the data itself has to hold them by falling time.
    visit(FIELD(_beepSteps));
    visit(FIELD(_finalClipTime));
    visit(FIELD(_plantedIndicatorBrightness));
    visit(FIELD(_plantedIndicatorFlare));
    visit(FIELD(_detonatedIndicatorFlare));
    visit(FIELD(_indicatorBrigthnes));
    visit(FIELD(_indicatorSignalInterval));
}

}  // namespace game
