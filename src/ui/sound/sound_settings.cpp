/*
 * Registers the settings asset and hands its fields to a visitor. The interface's events come from
 * the same macro lists that declare the fields and their readers, so an entry added to a list is
 * visited without a change here.
 */
#include "ui/sound/sound_settings.h"

namespace game {

REGISTER_CLASS(SoundSettings);

void FinalRankSoundEvents::VisitFields(FieldVisitor& visit) {
    visit(FIELD(_openTeamMmrEvent));
    visit(FIELD(_openPositiveRoundEvent));
    visit(FIELD(_openNegativeRoundEvent));
    visit(FIELD(_openZeroRoundEvent));
    visit(FIELD(_openPositiveNegativeRoundsEvent));
    visit(FIELD(_openRoundsTotalMmr));
    visit(FIELD(_openTotalRankEvent));
    visit(FIELD(_progressBarEvent));
}

void SoundSettings::VisitFields(FieldVisitor& visit) {
    visit(FIELD(_commonBanks));
    visit(FIELD(_menuBanks));
    visit(FIELD(_gamePlayBanks));
// Uses only the field; the other two arguments serve the readers and the SoundManager.
#define VISIT_EVENT(field, Name, Operation) visit(FIELD(field));
    INTERFACE_SOUNDS(VISIT_EVENT)
    INTERFACE_MUSIC(VISIT_EVENT)
#undef VISIT_EVENT
    visit(FIELD(_openCaseCommonEvent));
    visit(FIELD(_finalRankSoundEvent));
}

}  // namespace game
