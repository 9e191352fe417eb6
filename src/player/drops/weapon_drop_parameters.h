#pragma once

#include "engine/assets/asset.h"

namespace game {

class PhysicsMaterial;

// What all weapons that lie in the level have in common.
class WeaponDropParameters : public Asset {
public:
    const Ref<PhysicsMaterial>& Material() const { return _material; }
    // Paths of sounds: it strikes something, and a player takes it.
    const std::string& DropCollisionEvent() const { return _dropCollisionEvent; }
    const std::string& TakeEvent() const { return _takeEvent; }

    void VisitFields(FieldVisitor& visit) override;

private:
    Ref<PhysicsMaterial> _material;
    std::string _dropCollisionEvent;
    std::string _takeEvent;
};

}  // namespace game
