#pragma once

#include "engine/maths/curve.h"
#include "player/weapons/weapon_sound_parameters.h"

namespace game {

// What a near detonation does to the ears.
enum class EarRingingType : int32_t { None, EarRinging, DurableEarRinging };
ENUM_NAMES(EarRingingType, {"None", EarRingingType::None}, {"EarRinging", EarRingingType::EarRinging},
           {"DurableEarRinging", EarRingingType::DurableEarRinging});

// What is heard of a grenade.
class GrenadeSoundParameters : public WeaponSoundParameters {
public:
    const std::string& ExplosionSoundEvent() const { return _explosionSoundEvent; }
    const std::string& FpsDropSoundEvent() const { return _fpsDropSoundEvent; }
    const std::string& TpsDropSoundEvent() const { return _tpsDropSoundEvent; }
    const std::string& FpsRollingSoundEvent() const { return _fpsRollingSoundEvent; }
    const std::string& TpsRollingSoundEvent() const { return _tpsRollingSoundEvent; }
    game::EarRingingType EarRingingType() const { return _earRingingType; }
    // How near a detonation must be, in metres.
    float EarRingingDistance() const { return _earRingingDistance; }
    // How many seconds the ears ring, by the part of that distance.
    const Curve& EarRingingDurationCurve() const { return _earRingingDurationCurve; }

    void VisitFields(FieldVisitor& visit) override;

private:
    std::string _explosionSoundEvent;
    std::string _fpsDropSoundEvent;
    std::string _tpsDropSoundEvent;
    std::string _fpsRollingSoundEvent;
    std::string _tpsRollingSoundEvent;
    game::EarRingingType _earRingingType{};
    float _earRingingDistance = 0;
    Curve _earRingingDurationCurve;
};

}  // namespace game
