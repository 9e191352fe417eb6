#include "player/sound/ambient_sound_parameters.h"

#include <algorithm>

namespace game {

REGISTER_CLASS(AmbientSoundParameters);

const AmbientSoundParameters::Parameter* AmbientSoundParameters::GetSoundEvent(AmbientType type) const {
    const auto found =
        std::find_if(_parameters.begin(), _parameters.end(),
                     [type](const Parameter& parameter) { return parameter.AmbientType() == type; });
    return found == _parameters.end() ? nullptr : &*found;
}

void AmbientSoundParameters::Parameter::VisitFields(FieldVisitor& visit) {
    visit(FIELD(_ambientType));
    visit(FIELD(_soundEvent));
    visit(FIELD(_exitByParameter));
}

void AmbientSoundParameters::VisitFields(FieldVisitor& visit) {
    visit(FIELD(_parameters));
}

}  // namespace game
