#pragma once

#include "player/weapons/weapon_sound_parameters.h"

namespace game {

// What is heard of the bomb.
class BombSoundParameters : public WeaponSoundParameters {
public:
    const std::string& BeepSoundEvent() const { return _beepSoundEvent; }
    const std::string& DefusedEvent() const { return _defusedEvent; }
    const std::string& DetonatedEvent() const { return _detonatedEvent; }
    // Which of its elements the beep ends with.
    int FinalElementIndex = 0;

    void VisitFields(FieldVisitor& visit) override;

private:
    std::string _beepSoundEvent;
    std::string _defusedEvent;
    std::string _detonatedEvent;
};

}  // namespace game
