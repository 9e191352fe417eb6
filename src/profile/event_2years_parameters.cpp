#include "profile/event_2years_parameters.h"

#include "engine/graphics/sprite.h"

namespace game {

REGISTER_CLASS(Event2YearsParameters);

void EventGiveItem::VisitFields(FieldVisitor& visit) {
    visit(FIELD(_giveItem));
    visit(FIELD(_receipt));
    visit(FIELD(_previewImage));
}

void Event2YearsParameters::VisitFields(FieldVisitor& visit) {
    Asset::VisitFields(visit);
    visit(FIELD(_avgScorePerMatch));
    visit(FIELD(_matchCount));
    visit(FIELD(_freePass));
    visit(FIELD(_goldPass));
}

}  // namespace game
