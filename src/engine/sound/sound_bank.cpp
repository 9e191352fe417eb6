#include "engine/sound/sound_bank.h"

namespace game {

REGISTER_CLASS(SoundBank);

int SoundEventData::Find(std::string_view parameter) const {
    for (size_t i = 0; i < _parameters.size(); ++i) {
        if (_parameters[i]._name == parameter) return int(i);
    }
    return -1;
}

void SoundBank::OnLoad() {
    std::erase(_events, nullptr);
    for (const auto& event : _events) {
        for (SoundLayer& layer : event->_layers) {
            for (SoundCondition& condition : layer._when)
                condition.parameter = event->Find(condition._parameter);
            for (SoundControl& control : layer._volumes) control.parameter = event->Find(control._parameter);
            for (SoundControl& control : layer._pitches) control.parameter = event->Find(control._parameter);
        }
    }
}

void SoundBank::VisitFields(FieldVisitor& visit) {
    visit(FIELD(_events));
}

void SoundEventData::VisitFields(FieldVisitor& visit) {
    visit(FIELD(_path));
    visit(FIELD(_parameters));
    visit(FIELD(_layers));
    visit(FIELD(_volume));
    visit(FIELD(_near));
    visit(FIELD(_far));
    visit(FIELD(_group));
    visit(FIELD(_echoes));
    visit(FIELD(_leads));
    visit(FIELD(_yields));
}

void SoundParameter::VisitFields(FieldVisitor& visit) {
    visit(FIELD(_name));
    visit(FIELD(_value));
}

void SoundCondition::VisitFields(FieldVisitor& visit) {
    visit(FIELD(_parameter));
    visit(FIELD(_from));
    visit(FIELD(_to));
}

void SoundControl::VisitFields(FieldVisitor& visit) {
    visit(FIELD(_parameter));
    visit(FIELD(_curve));
}

void SoundLayer::VisitFields(FieldVisitor& visit) {
    visit(FIELD(_clips));
    visit(FIELD(_loop));
    visit(FIELD(_volume));
    visit(FIELD(_pitch));
    visit(FIELD(_spread));
    visit(FIELD(_delay));
    visit(FIELD(_fade));
    visit(FIELD(_when));
    visit(FIELD(_volumes));
    visit(FIELD(_pitches));
    visit(FIELD(_distance));
}

}  // namespace game
