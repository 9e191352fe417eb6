#pragma once

#include "weapons/weapon_parameters.h"

namespace game {

// What the bomb is defused with.
class DefuseKitParameters : public WeaponParameters {
public:
    // Metres.
    float DefuseDistance() const { return _defuseDistance; }
    // Seconds.
    float DefuseDuration() const { return _defuseDuration; }

    void VisitFields(FieldVisitor& visit) override;

private:
    float _defuseDistance = 0;
    float _defuseDuration = 0;
};

}  // namespace game
