#include "ui/sound/sound_settings.h"

namespace game {

REGISTER_CLASS(SoundSettings);

void SoundSettings::VisitFields(FieldVisitor& visit) {
    visit(FIELD(_commonBanks));
    visit(FIELD(_menuBanks));
    visit(FIELD(_gamePlayBanks));
#define VISIT_EVENT(field, Name, Operation) visit(FIELD(field));
    INTERFACE_SOUNDS(VISIT_EVENT)
    INTERFACE_MUSIC(VISIT_EVENT)
#undef VISIT_EVENT
}

}  // namespace game
