#pragma once

#include "weapons/weapon_parameters.h"

namespace game {

// The settings of the defuse kit.
class DefuseKitParameters : public WeaponParameters {
public:
    // How near to the bomb, in metres.
    float DefuseDistance() const { return _defuseDistance; }
    // How long defusing takes, in seconds.
    float DefuseDuration() const { return _defuseDuration; }

    void VisitFields(FieldVisitor& visit) override;

private:
    float _defuseDistance = 0;
    float _defuseDuration = 0;
};

}  // namespace game
