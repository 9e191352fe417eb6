#include "match/flags/flag_parameters.h"

namespace game {

REGISTER_CLASS(FlagParameters);

void FlagParameters::VisitFields(FieldVisitor& visit) {
    Asset::VisitFields(visit);
    visit(FIELD(_poolSize));
    visit(FIELD(_ctDroppedFlag));
    visit(FIELD(_trDroppedFlag));
    visit(FIELD(_pickupDistance));
    visit(FIELD(_captureDistance));
    visit(FIELD(_flagMusicEvent));
}

}  // namespace game
