#pragma once

#include "engine/assets/asset.h"

namespace game {

class PhysicsMaterial;

// What all dropped weapons have in common.
class WeaponDropParameters : public Asset {
public:
    const Ref<PhysicsMaterial>& Material() const { return _material; }
    // Paths of sounds: of a weapon that strikes something, and of one that a player takes.
    const std::string& DropCollisionEvent() const { return _dropCollisionEvent; }
    const std::string& TakeEvent() const { return _takeEvent; }

    void VisitFields(FieldVisitor& visit) override;

private:
    Ref<PhysicsMaterial> _material;
    std::string _dropCollisionEvent;
    std::string _takeEvent;
};

}  // namespace game
